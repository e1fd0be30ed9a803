using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.Ui.Events;
using static Brambello.Game.Events.Roulette.RouletteEvent;

namespace Brambello.Game.Events.Roulette;

/// <summary>Books what the wheel's popup has drawn or claimed. The popup has checked that it is due.</summary>
public static class RouletteHandlers
{
    private static EventProgress Events => CachingManager.Instance.Events;

    public static void OnEventRoulettMessage(EventRouletteMsg msg)
    {
        if (Events.Record(msg.eventId) is not { } record)
            return;

        record.SetEventDataValue(Counters, SpinsLeft, Math.Max(0, record.GetEventValue(Counters, SpinsLeft) - 1));
        record.Raise(Counters, SpinsMade, 1);
        Events.Pay(msg.eventId, msg.table.itemId, msg.table.count);
        Events.Keep(record);
        AttributionManager.Instance.SendEvent("roulette_bonus", once: false);
    }

    public static void OnEventRoulettRewardMessage(EventRouletteRewardMsg msg)
    {
        if (Events.Record(msg.eventId) is not { } record)
            return;

        record.AddEventDataValue(Received, msg.count);
        Events.Pay(msg.eventId, msg.table.rewardId, msg.table.rewardCount);
        Events.Keep(record);
        UIEvent.Invoke<EventGoodsChange>();
    }

    /// <summary>A ticket gives one spin, whatever it shows.</summary>
    public static void OnEventRoulettAddMessage()
    {
        if (Events.GetEventMasterData(LimitedEvent.ROULETTE) is not { } row || Events.Record(row.id) is not { } record)
            return;

        record.Raise(Counters, TicketsTaken, 1);
        record.SetEventDataValue(Counters, SpinsLeft, Math.Max(0, record.GetEventValue(Counters, SpinsLeft)) + 1);
        Events.Keep(record);
    }
}
