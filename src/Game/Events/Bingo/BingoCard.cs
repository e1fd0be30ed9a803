using Brambello.Game.State;
using Brambello.Game.State.Records;
using static Brambello.Game.Events.Bingo.BingoEvent;

namespace Brambello.Game.Events.Bingo;

/// <summary>Writes the quests' progress into the running bingo's record. Quests of another day's group are ignored.</summary>
public static class BingoCard
{
    /// <summary>A quest's key is its group times this number, plus its place on the card from 1 on.</summary>
    public const int GroupSize = 1000;

    public static void SetBingoQuestUpdateCondition(int quest, long count) => CardWith(quest)?.SetEventDataValue(Counts, quest % GroupSize - 1, count);

    public static void SetBingoQuestComplete(int quest)
    {
        if (CardWith(quest) is { } record && !record.GetEventFirstArryValueList(Done).Contains(quest))
            record.AddEventDataValue(Done, quest);
    }

    private static EventApiData? CardWith(int quest)
    {
        var record = CachingManager.Instance.Events.RunningRecord(LimitedEvent.BINGO);
        return record.GetEventValue(Day, Group) == quest / GroupSize ? record : null;
    }
}
