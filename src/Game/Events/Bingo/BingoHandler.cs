/*
 * Books a claimed bingo reward: the record is checked and marked first, and only then is the
 * reward paid, the record kept and the change of goods announced.
 */
using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;
using static Brambello.Game.Events.Bingo.BingoEvent;

namespace Brambello.Game.Events.Bingo;

public static class BingoHandler
{
    /// <summary>Pays a reward of today's card, once.</summary>
    public static void OnEventBingoMessage(EventBingoMsg msg)
    {
        var events = CachingManager.Instance.Events;
        if (events.Record(msg.eventId) is not { } record || !SetBingoReward(record, msg.table))
            return;

        events.Pay(msg.eventId, msg.table.rewardId, msg.table.rewardCount);
        events.Keep(record);
        if (msg.isFirstReward)
            AttributionManager.Instance.SendEvent("srabbingo_bonus", once: false);
        UIEvent.Invoke<EventGoodsChange>();
    }

    /// <summary>
    /// Marking and checking go together, so the same reward sent twice is refused the second time.
    /// A reward of another group is refused too, because NewDay moves the record on to the new
    /// day's group.
    /// </summary>
    private static bool SetBingoReward(EventApiData record, EventBingoRewardTable reward)
    {
        if (reward.group != record.GetEventValue(Day, Group) || IsReceived(record, reward))
            return false;
        record.AddEventDataValue(Received, reward.index);
        return true;
    }
}
