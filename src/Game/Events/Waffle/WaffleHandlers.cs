/*
 * Books waffle draws and milestone claims on the event's record. Both methods check first, then
 * change the record, pay the prize and hand the record to Keep. Their answer goes back through
 * GameSceneManager.OnMessage to the sender.
 */
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Waffle;

/// <summary>Checks and books draws and milestones. False means that nothing has changed.</summary>
public static class WaffleHandlers
{
    private static EventProgress Events => CachingManager.Instance.Events;

    public static bool OnEventWaffleGachaMessage(EventWaffleGachaMsg msg)
    {
        if (Events.RunningRecord(msg.eventId) is not { } record || !WaffleEvent.CanDraw(record, msg.table))
            return false;
        // The prize is picked before anything is charged, so a group that yields none costs no
        // waffles.
        if (GameTableManager.Instance.GetRandomGacha(msg.table.index) is not { } prize)
            return false;

        // With 37 waffles and a price of 10, 27 remain, and the next line turns 12 draws into 13.
        record.Raise(WaffleEvent.Waffles, 0, -msg.table.gachaPrice);
        record.Raise(WaffleEvent.Draws, 0, 1);
        Events.Pay(msg.eventId, prize.itemId, prize.count, analytics: false);
        Events.Keep(record);
        (msg.popup as UIEventWafflePopup)?.PlayGachaRewardAni(prize.itemId, prize.count);
        return true;
    }

    public static bool OnEventWaffleRewardMessage(EventWaffleRewardMsg msg)
    {
        if (Events.RunningRecord(msg.eventId) is not { } record || !WaffleEvent.CanClaim(record, msg.table))
            return false;

        // Once the index is in the list, CanClaim refuses the same milestone.
        record.AddEventDataValue(WaffleEvent.Claimed, msg.table.index);
        Events.Pay(msg.eventId, msg.table.rewardId, msg.table.rewardCount, analytics: false);
        Events.Keep(record);
        UIEventBasePopup.Reward(msg.table.rewardId, msg.table.rewardCount);
        return true;
    }
}
