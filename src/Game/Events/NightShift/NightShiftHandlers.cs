/*
 * Each handler applies the claim rule that also lights the popup's button, marks the claim in the
 * record and leaves paying, keeping and showing the reward to Grant, so a repeated message finds
 * the mark and returns false.
 */
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.State.Records;

namespace Brambello.Game.Events.NightShift;

/// <summary>Checks and books the night shift's claims. False means that nothing has changed.</summary>
public static class NightShiftHandlers
{
    private static EventProgress Events => CachingManager.Instance.Events;

    public static bool OnEventNightShiftQuestRewardMessage(EventNightShiftQuestRewardMsg msg)
    {
        if (Events.RunningRecord(msg.eventId) is not { } record || msg.table.index != record.last)
            return false;
        if (NightQuest.Of(record, msg.table, msg.index) is not { CanClaim: true } quest)
            return false;

        // The total rises only here, with the claim: a quest that is complete but unclaimed
        // doesn't count towards the event's rewards.
        NightShiftEvent.CountQuest(record);
        record.AddEventDataValue(NightShiftEvent.ClaimedQuests, quest.Target);
        Grant(record, quest.RewardId, quest.RewardCount);
        return true;
    }

    public static bool OnEventNightShiftRewardMessage(EventNightShiftRewardMsg msg)
    {
        if (Events.RunningRecord(msg.eventId) is not { } record || !NightShiftEvent.CanClaim(record, msg.table))
            return false;

        // The mark goes in before Grant, which hands the record to Keep.
        record.AddEventDataValue(NightShiftEvent.ClaimedRewards, msg.table.index);
        Grant(record, msg.table.rewardId, msg.table.rewardCount);
        return true;
    }

    private static void Grant(EventApiData record, int itemId, int count)
    {
        Events.Pay(record.eventId, itemId, count, analytics: false);
        Events.Keep(record);
        UIEventBasePopup.Reward(itemId, count);
    }
}
