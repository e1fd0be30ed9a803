using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Events.Fortune;

/// <summary>Books an opened cookie and orders the next.</summary>
public static class FortuneHandler
{
    public static void OnEventFortuneMessage(EventFortuneMsg msg)
    {
        var events = CachingManager.Instance.Events;
        if (events.Record(msg.eventId) is not { } record)
            return;

        int key = FortuneEvent.KeyBase + msg.level;
        if (GameTableManager.IsContainsData<EventFortuneTable>(key))
            record.last = key;
        int wait = events.GetEventMasterData(msg.eventId)?.param1 ?? 0;
        record.SetEventDataValue(FortuneEvent.NextCookie, 0, TimeManager.Instance.GetRealServerTimeLongNotCheckLoggedIn + wait);
        events.Pay(msg.eventId, msg.table.itemId, msg.table.count);
        events.Keep(record);
        UIEvent.Invoke<EventGoodsChange>();
        AttributionManager.Instance.SendEvent("daily_giftbox_ad", once: false);
    }
}
