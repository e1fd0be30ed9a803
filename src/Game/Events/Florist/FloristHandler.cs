using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Events.Florist;

/// <summary>Books a purchase. The popup has checked its price and its limit.</summary>
public static class FloristHandler
{
    public static void OnFloristBuyMessage(EventFloristMsg msg)
    {
        var events = CachingManager.Instance.Events;
        if (events.Record(msg.eventId) is not { } record)
            return;

        CountPurchase(record, msg.table.index);
        record.Raise(FloristEvent.Flowers, 0, -msg.table.price);
        events.Pay(msg.eventId, msg.table.itemId, msg.table.itemCount);
        events.Keep(record);
        UIEvent.Invoke<EventGoodsChange>();
        AttributionManager.Instance.SendEvent("freemarket", once: false);
    }

    private static void CountPurchase(EventApiData record, int index)
    {
        if (!record.GetEventFirstArryValueList(FloristEvent.BoughtRows).Contains(index))
            record.AddEventDataValue(FloristEvent.BoughtRows, index);
        int place = record.GetEventFirstArryValueList(FloristEvent.BoughtRows).IndexOf(index);
        for (int held = record.GetEventFirstArrayCount(FloristEvent.BoughtCounts); held <= place; held++)
            record.AddEventDataValue(FloristEvent.BoughtCounts, 0);
        record.Raise(FloristEvent.BoughtCounts, place, 1);
    }
}
