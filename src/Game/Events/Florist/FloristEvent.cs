/*
 * Keeps the flower shop's state in the event's record. Won stages add flowers, and CanBuy compares
 * them with a price and the purchases with a limit; the badge asks the same of the goods.
 */
using Brambello.Game.Daily.Quests;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Florist;

/// <summary>
/// A shop that takes the flowers collected on the board. Its lists: the day's end; the flowers held; the rows ever bought; how often each of those.
/// </summary>
public sealed class FloristEvent() : LiveEvent(LimitedEvent.FLORIST, 1, 1, 0, 0)
{
    /// <summary>
    /// BoughtRows and BoughtCounts share positions, so a change to one must keep the other in step.
    /// </summary>
    public const int Flowers = 1, BoughtRows = 2, BoughtCounts = 3;

    public static List<EventFloristTable> Goods => GameTableManager.Instance.FindTable<EventFloristTable>()?.ToList() ?? [];

    public override bool Daily => true;

    public static long FlowersOf(EventApiData? record) => record.GetEventValue(Flowers, 0);

    /// <summary>
    /// A row never bought is not found, and position -1 reads as 0.
    /// </summary>
    public static long Bought(EventApiData? record, EventFloristTable goods) => record.ValueByKey(BoughtRows, BoughtCounts, goods.index);

    public static bool CanBuy(EventApiData? record, EventFloristTable goods) => Bought(record, goods) < goods.limitCount && FlowersOf(record) >= goods.price;

    public override void NewDay(EventApiData record, EventMasterData row)
    {
        // Rows [3, 7] with counts [2, 1], where only 3 is daily, become counts [0, 1]. The rows
        // and the flowers stay. ToList reads the old counts before the list is replaced.
        var counts = record.GetEventFirstArryValueList(BoughtRows).Select((index, place) => IsDaily(index) ? 0 : record.GetEventValue(BoughtCounts, place));
        record.SetEventFirstArryValueList(BoughtCounts, counts.ToList());
    }

    public override bool Badge(EventApiData record, EventMasterData row) => Goods.Exists(goods => CanBuy(record, goods));

    public override void StageEnd(EventApiData record, bool won)
    {
        if (won)
            record.Raise(Flowers, 0, QuestManager.Instance.GetFloristCount());
    }

    public override void Open() => EventWindows.CreateEventUI<UIEventFloristPopup>(LimitedEvent.FLORIST);

    /// <summary>
    /// An index without a table row is not daily, so its count is kept.
    /// </summary>
    private static bool IsDaily(long index) => GameTableManager.GetNullableData<EventFloristTable>((int)index)?.limitType == LimitDayType.Day;
}
