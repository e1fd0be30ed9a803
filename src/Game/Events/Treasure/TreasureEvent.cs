using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Treasure;

/// <summary>
/// Five chests a day, each filled by one kind of block. Its lists: the day's end; the chests' kinds; what each has got today; the chests opened today.
/// </summary>
public sealed class TreasureEvent() : LiveEvent(LimitedEvent.TREASURE, 1, MostBoxes, MostBoxes, 0)
{
    public const int Kinds = 1, Collected = 2, Opened = 3;

    private const int MostBoxes = 5;

    public static List<EventTreasureTable> Boxes => [.. GameTableManager.Instance.FindTable<EventTreasureTable>()?.Take(MostBoxes) ?? []];

    public static int GachaGroup => GameTableManager.Instance.ContentsConf?.eTreasureGacha ?? 0;

    public override bool Daily => true;

    public static long ProgressOf(EventApiData? record, EventTreasureTable box) => record.ValueByKey(Kinds, Collected, box.index);

    public static BoxState StateOf(EventApiData? record, EventTreasureTable box)
    {
        if (record.GetEventFirstArryValueList(Opened).Contains(box.index))
            return BoxState.REWARDED;
        return ProgressOf(record, box) < box.require ? BoxState.PROGRESS : BoxState.COMPLETE;
    }

    public override void Begin(EventApiData record, EventMasterData row) => record.SetEventDataValue(0, 0, TimeManager.Instance.DayExprieLong);

    /// <summary>Names the kind of every chest that has none.</summary>
    public override void Mend(EventApiData record)
    {
        foreach (var (place, box) in Boxes.Index())
            if (record.GetEventValue(Kinds, place) == 0)
                record.SetEventDataValue(Kinds, place, box.index);
    }

    public override void NewDay(EventApiData record, EventMasterData row)
    {
        record.SetEventFirstArryValueList(Collected, 0);
        record.ClearEventFirstArryValueList(Opened);
    }

    public override bool Badge(EventApiData record, EventMasterData row) => Boxes.Exists(box => StateOf(record, box) == BoxState.COMPLETE);

    public override void StageEnd(EventApiData record, bool won)
    {
        if (!won)
            return;
        foreach (var (place, box) in Boxes.Index())
            record.Raise(Collected, place, QuestManager.Instance.GetBlockData(box.index));
    }

    public override void Open() => EventWindows.CreateEventUI<UIEventTreasurePopup>(LimitedEvent.TREASURE);
}

public enum BoxState { NONE, PROGRESS, COMPLETE, REWARDED }
