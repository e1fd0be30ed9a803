using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Marble;

/// <summary>The ring of cells, and where a walk on it ends. Positions are indices into the list of cells, 0 for the start.</summary>
public static class MarbleBoard
{
    /// <summary>The key of the start cell; the others follow it without a gap.</summary>
    public const int StartIndex = 1001;

    public static List<EventMarbleBoard> Cells() => GameTableManager.Instance.FindTable<EventMarbleBoard>()?.OrderBy(static cell => cell.index).ToList() ?? [];

    /// <summary>Whether the cell sends the piece on or back.</summary>
    public static bool IsMove(this EventMarbleBoard cell) => cell.cellType is MarbleBoardCellType.FORWARD or MarbleBoardCellType.BACK;

    /// <summary>Wraps a position into the ring. Passing the start counts laps into the record; going back over it takes none away.</summary>
    public static int GetCellPos(EventApiData? record, int position, int cellCount)
    {
        if (position >= cellCount)
            record?.last += position / cellCount;
        return (position % cellCount + cellCount) % cellCount;
    }

    /// <summary>Follows the move cells from a position on. Where they lead in a circle, it gives up on one of them.</summary>
    public static EventMarbleBoard GetEventMarbleBoard(EventApiData? record, IReadOnlyList<EventMarbleBoard> cells, int position)
    {
        position = GetCellPos(record, position, cells.Count);
        for (int hops = 0; hops < cells.Count && cells[position].IsMove(); hops++)
            position = GetCellPos(record, position + cells[position].parameter, cells.Count);
        return cells[position];
    }

    /// <summary>A move cell that leads back to itself; null on a sound board.</summary>
    public static EventMarbleBoard? FindCircle(IReadOnlyList<EventMarbleBoard> cells)
    {
        for (int position = 0; position < cells.Count; position++)
        {
            var landing = GetEventMarbleBoard(record: null, cells, position);
            if (landing.IsMove())
                return landing;
        }

        return null;
    }
}
