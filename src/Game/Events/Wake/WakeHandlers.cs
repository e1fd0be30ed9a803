/*
 * Books wake claims on the event's record and pays them. Neither method asks whether the claim is
 * due; the popup's widgets decide that before a message is sent. Without a record nothing is
 * booked or paid.
 */
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Events.Wake;

/// <summary>Books what the wake popup has drawn or claimed, and tells the player.</summary>
public static class WakeHandlers
{
    private static EventProgress Events => CachingManager.Instance.Events;

    public static void OnEventWakeMessage(EventWakeMsg msg)
    {
        if (Events.Record(msg.eventId) is not { } record)
            return;

        // The popup puts the special mission's id in stageId.
        record.AddEventDataValue(WakeEvent.Drawn, msg.stageId);
        Events.Pay(msg.eventId, msg.table.itemId, msg.table.count, analytics: false);
        Events.Keep(record);
        UIEventBasePopup.Reward(msg.table.itemId, msg.table.count);
    }

    public static void OnEventWakeRewardMessage(EventWakeRewardMsg msg)
    {
        if (Events.Record(msg.eventId) is not { } record)
            return;

        // A step is booked by what it asks for, the value that the popup and the badge look up in
        // Received.
        record.AddEventDataValue(WakeEvent.Received, msg.table.requireCount);
        Events.Pay(msg.eventId, msg.table.rewardId, msg.table.rewardCount, analytics: false);
        Events.Keep(record);
        UIWindowToast.Show(TextId.RewardCollected);
    }
}
