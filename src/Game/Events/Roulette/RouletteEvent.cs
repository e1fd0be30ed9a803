using Brambello.Game.Events.Tickets;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Roulette;

/// <summary>
/// A prize wheel with one free spin a day, and more for stages played. Its lists: the day's end; the four counters; the gauge steps received.
/// </summary>
public sealed class RouletteEvent() : LiveEvent(LimitedEvent.ROULETTE, 1, 4, 0)
{
    public const int Counters = 1, Received = 2;

    /// <summary>Positions among the counters. Only the spins made outlast the day.</summary>
    public const int HeartsUsed = 0, TicketsTaken = 1, SpinsLeft = 2, SpinsMade = 3;

    public const int GachaGroup = 1900;

    public override bool Daily => true;

    public static List<EventRouletteTable> Steps() => EventSteps.Of<EventRouletteTable>();

    public static DailyTickets TicketsOf(EventApiData? record)
    {
        var contents = GameTableManager.Instance.ContentsConf;
        return new(record.GetEventValue(Counters, HeartsUsed), record.GetEventValue(Counters, TicketsTaken),
            contents?.eRouletteRequire ?? [], contents?.eRouletteProvision ?? []);
    }

    public static bool ShowRouletteChangeHeartBadge(EventApiData? record) => TicketsOf(record).HasBadge;

    public override void Begin(EventApiData record, EventMasterData row) => NewDay(record, row);

    public override void NewDay(EventApiData record, EventMasterData row)
    {
        record.SetEventDataValue(Counters, HeartsUsed, 0);
        record.SetEventDataValue(Counters, TicketsTaken, 0);
        record.SetEventDataValue(Counters, SpinsLeft, 1);
    }

    public override bool Badge(EventApiData record, EventMasterData row) =>
        record.GetEventValue(Counters, SpinsLeft) > 0
        || EventSteps.AnyOpen(Steps(), record.GetEventValue(Counters, SpinsMade), record.GetEventFirstArryValueList(Received), static step => step.requireCount)
        || ShowRouletteChangeHeartBadge(record);

    public override void StageEnd(EventApiData record, bool won) => record.Raise(Counters, HeartsUsed, 1);

    public override void Open() => EventWindows.CreateEventUI<UIEventRoulettePopup>(LimitedEvent.ROULETTE);
}
