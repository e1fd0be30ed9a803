/*
 * Books one drawn capsule in the event's record and pays its reward, ending in Keep so that the
 * counter, the taken key and the payment are written together.
 */
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Events.Capsule;

/// <summary>Books a capsule that the popup has drawn.</summary>
public static class CapsuleHandler
{
    public static void OnEventCapsuleMessage(EventCapsuleMsg msg)
    {
        var events = CachingManager.Instance.Events;
        if (events.Record(msg.eventId) is not { } record)
            return;

        // Any type other than ByAd counts as a mission opening.
        record.Raise(CapsuleEvent.Counters, msg.type == CapsuleEvent.ByAd ? CapsuleEvent.AdOpenings : CapsuleEvent.MissionOpenings, 1);
        record.AddEventDataValue(CapsuleEvent.Taken, msg.picked);
        events.Pay(msg.eventId, msg.reward.itemId, msg.reward.quantity);
        events.Keep(record);
        UIEvent.Invoke<EventGoodsChange>();
    }
}
