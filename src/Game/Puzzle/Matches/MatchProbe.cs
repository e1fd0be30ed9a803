using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Matches;

/// <summary>Tells whether a piece would match where it stands on a grid, and how much that is worth by the match rules.</summary>
public sealed class MatchProbe(MatchGrid grid)
{
    private const int Shortest = RunMatchDetector.Shortest, Longest = RunMatchDetector.Longest;

    private readonly int[] rows = [.. Enumerable.Range(0, Longest + 1).Select(static count => Priority(BlockMatchType.Horizontal, count, 0))];
    private readonly int[] columns = [.. Enumerable.Range(0, Longest + 1).Select(static count => Priority(BlockMatchType.Vertical, 0, count))];
    private readonly int t = Priority(BlockMatchType.TShape, 3, 3), l = Priority(BlockMatchType.LShape, 3, 3), square = Priority(BlockMatchType.Square, 2, 2);

    /// <param name="priority">The priority of the best shape.</param>
    /// <param name="cells">Gets the cells that it would match with.</param>
    public bool HasMatch(int x, int y, out int priority, List<int>? cells = null)
    {
        priority = 0;
        var color = grid.MatchColor(x, y);
        if (color == BlockColor.None)
            return false;

        bool across = HasRun(color, x, y, 1, 0, rows, ref priority, cells);
        // The match rules rank five in a row first, so no other shape could be worth more.
        if (across && priority == rows[Longest])
            return true;

        bool found = HasRun(color, x, y, 0, 1, columns, ref priority, cells) || across;
        if (found && priority == columns[Longest])
            return true;

        // Every T and L holds a run across its anchor.
        if (across && (HasShape(MatchShape.T, t, color, x, y, ref priority, cells) || HasShape(MatchShape.L, l, color, x, y, ref priority, cells)))
            return true;
        if (priority >= square)
            return found;
        return HasSquare(color, x, y, ref priority, cells) || found;
    }

    private static int Priority(BlockMatchType type, int row, int column) =>
        GameTableManager.Instance.GetMatchData(type, [row, column])?.priority ?? 0;

    private bool HasRun(BlockColor color, int x, int y, int dx, int dy, int[] priorities, ref int priority, List<int>? cells)
    {
        int before = Count(-dx, -dy, Longest - 1);
        int after = Count(dx, dy, Longest - 1 - before);
        int count = before + 1 + after;
        if (count < Shortest)
            return false;

        priority = Math.Max(priority, priorities[count]);
        cells?.Clear();
        for (int i = -before; i <= after && cells is not null; i++)
            if (i != 0)
                cells.Add(Index(x + i * dx, y + i * dy));
        return true;

        int Count(int stepX, int stepY, int most)
        {
            int same = 0;
            while (same < most && grid.MatchColor(x + (same + 1) * stepX, y + (same + 1) * stepY) == color)
                same++;
            return same;
        }
    }

    /// <summary>Whether one of the shapes fits. Adds the cells of all that do.</summary>
    private bool HasShape(MatchShape[] shapes, int worth, BlockColor color, int x, int y, ref int priority, List<int>? cells)
    {
        bool found = false;
        foreach (var shape in shapes)
        {
            if (!shape.Fits(grid, color, x, y))
                continue;

            if (!found)
                cells?.Clear();
            found = true;
            Add(shape, x, y, cells);
        }

        if (found)
            priority = Math.Max(priority, worth);
        return found;
    }

    /// <summary>Whether a square fits. Adds the cells of the first that does.</summary>
    private bool HasSquare(BlockColor color, int x, int y, ref int priority, List<int>? cells)
    {
        foreach (var shape in MatchShape.Squares)
        {
            if (!shape.Fits(grid, color, x, y))
                continue;

            cells?.Clear();
            Add(shape, x, y, cells);
            priority = Math.Max(priority, square);
            return true;
        }

        return false;
    }

    private void Add(MatchShape shape, int x, int y, List<int>? cells)
    {
        if (cells is null)
            return;
        foreach (var (dx, dy) in shape.Cells)
            cells.AddIfNotContains(Index(x + dx, y + dy));
    }

    private int Index(int x, int y) => x + y * grid.Width;
}
