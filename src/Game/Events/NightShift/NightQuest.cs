using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.NightShift;

/// <summary>One quest of a day, and how far the player is with it.</summary>
public readonly record struct NightQuest(int Target, int Require, int RewardId, int RewardCount, long Progress, bool IsClaimed)
{
    public bool CanClaim => Progress >= Require && !IsClaimed;

    /// <summary>Null when one of the row's arrays has no such place.</summary>
    public static NightQuest? Of(EventApiData? record, EventNightShiftQuestTable row, int place)
    {
        if (At(row.target) is not { } target || At(row.require) is not { } require)
            return null;
        if (At(row.rewardId) is not { } rewardId || At(row.rewardCount) is not { } rewardCount)
            return null;

        bool isClaimed = record.GetEventFirstArryValueList(NightShiftEvent.ClaimedQuests).Contains(target);
        return new(target, require, rewardId, rewardCount, record.GetEventValue(NightShiftEvent.Collected, place), isClaimed);

        int? At(int[]? values) => place >= 0 && place < values?.Length ? values[place] : null;
    }
}
