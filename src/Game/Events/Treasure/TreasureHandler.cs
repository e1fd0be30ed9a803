using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;

namespace Brambello.Game.Events.Treasure;

/// <summary>Books an opened chest. The popup has checked that it was full and shut.</summary>
public static class TreasureHandler
{
    public static void OnEventTreasureMessage(EventTreasureMsg msg)
    {
        var events = CachingManager.Instance.Events;
        if (events.Record(msg.eventId) is not { } record)
            return;

        record.AddEventDataValue(TreasureEvent.Opened, msg.type);
        events.Pay(msg.eventId, msg.reward.itemId, msg.reward.quantity);
        events.Keep(record);
        AttributionManager.Instance.SendEvent("Mushroom_bonus", once: false);
    }
}
