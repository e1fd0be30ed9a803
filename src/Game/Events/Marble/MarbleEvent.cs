using Brambello.Game.Daily.Quests;
using Brambello.Game.Events.Tickets;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Marble;

/// <summary>
/// A board game with one free die a day, and more for column blasts. Its lists: the day's end; the five counters; the lap rewards received.
/// The record's <c>last</c> counts the laps.
/// </summary>
public sealed class MarbleEvent() : LiveEvent(LimitedEvent.MARBLE, 1, 5, 0)
{
    public const int Counters = 1, Received = 2;

    /// <summary>Positions among the counters. The piece's cell and the dice thrown outlast the day.</summary>
    public const int Cell = 0, Blasts = 1, TicketsTaken = 2, DiceLeft = 3, DiceThrown = 4;

    private const int ColumnBlast = 5120;

    public override bool Daily => true;

    public static List<EventMarble> Steps() => EventSteps.Of<EventMarble>();

    public static DailyTickets TicketsOf(EventApiData? record)
    {
        var contents = GameTableManager.Instance.ContentsConf;
        return new(record.GetEventValue(Counters, Blasts), record.GetEventValue(Counters, TicketsTaken),
            contents?.eMarbleRequire ?? [], contents?.eMarbleProvision ?? []);
    }

    /// <summary>Where the piece stands; before the first throw that is the start.</summary>
    public static int PositionOf(EventApiData? record) => (int)Math.Max(0, record.GetEventValue(Counters, Cell) - MarbleBoard.StartIndex);

    public static bool MarbleRemainDiceCount(EventApiData? record) => record.GetEventValue(Counters, DiceLeft) > 0;

    public static bool MarbleBuyDice(EventApiData? record) => TicketsOf(record).HasBadge;

    public static bool MarbleRewardItem(EventApiData record) =>
        EventSteps.AnyOpen(Steps(), record.last, record.GetEventFirstArryValueList(Received), static step => step.requireCount);

    public override void Begin(EventApiData record, EventMasterData row) => NewDay(record, row);

    public override void NewDay(EventApiData record, EventMasterData row)
    {
        record.SetEventDataValue(Counters, Blasts, 0);
        record.SetEventDataValue(Counters, TicketsTaken, 0);
        record.SetEventDataValue(Counters, DiceLeft, 1);
    }

    public override bool Badge(EventApiData record, EventMasterData row) => MarbleRemainDiceCount(record) || MarbleRewardItem(record) || MarbleBuyDice(record);

    public override void StageEnd(EventApiData record, bool won) => record.Raise(Counters, Blasts, QuestManager.Instance.GetBlockData(ColumnBlast));

    public override void Open() => EventWindows.CreateEventUI<UIEventMarblePopup>(LimitedEvent.MARBLE);
}
