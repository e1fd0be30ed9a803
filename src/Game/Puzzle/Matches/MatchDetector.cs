using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Matches;

/// <summary>Finds the matches of one shape. They share no piece, but those of two detectors may.</summary>
public abstract class MatchDetector
{
    /// <param name="grid">The board's centre layer as it is now.</param>
    public abstract List<Match> DetectMatches(PuzzleBoard board, MatchGrid grid);
}

public sealed class TshapedSpecialMatchDetector() : ShapeMatchDetector(BlockMatchType.TShape, 3, MatchShape.T);

public sealed class LshapedSpecialMatchDetector() : ShapeMatchDetector(BlockMatchType.LShape, 3, MatchShape.L);

/// <summary>A plus of five, which counts as a T.</summary>
public sealed class CrossSpecialMatchDetector() : ShapeMatchDetector(BlockMatchType.TShape, 3, MatchShape.Cross);

public sealed class SquareSpecialMatchDetector() : ShapeMatchDetector(BlockMatchType.Square, 2, MatchShape.Square);

public sealed class VerticalSpecialMatchDetector() : RunMatchDetector(BlockMatchType.Vertical);

public sealed class HorizontalSpecialMatchDetector() : RunMatchDetector(BlockMatchType.Horizontal);

/// <summary>Finds runs in columns as a whole, however long, and sets no flag on their pieces. The game doesn't use it yet.</summary>
public sealed class VerticalRegenMatchDetector() : RunMatchDetector(BlockMatchType.Vertical, longest: int.MaxValue)
{
    protected override void Complete(Match match) => match.LookUpRule();
}

/// <summary>Does the same along rows, in the level's own colours only. The game doesn't use it yet.</summary>
public sealed class HorizontalRegenMatchDetector() : RunMatchDetector(BlockMatchType.Horizontal, longest: int.MaxValue)
{
    public override List<Match> DetectMatches(PuzzleBoard board, MatchGrid grid) =>
        base.DetectMatches(board, grid).FindAll(match => board.IsAvailableColor(match.tileObjects[0]));

    protected override void Complete(Match match) => match.LookUpRule();
}

/// <summary>Finds neighbouring specials that the swap rule turns into another one. The game doesn't use it yet.</summary>
public sealed class SwapSpecialMatchDetector : MatchDetector
{
    public override List<Match> DetectMatches(PuzzleBoard board, MatchGrid grid)
    {
        var found = new List<Match>();
        if (GameTableManager.Instance.GetSwapMatchData() is not { } rule)
            return found;

        for (int y = 0; y < grid.Height; y++)
            for (int x = 0; x < grid.Width; x++)
            {
                found.AddMatch(Pair(rule, board.GetCenterTile(x, y), board.GetCenterTile(x + 1, y)));
                found.AddMatch(Pair(rule, board.GetCenterTile(x, y), board.GetCenterTile(x, y + 1)));
            }

        return found;
    }

    private static Match? Pair(BlockMatchData rule, Tile? first, Tile? second)
    {
        if (!first.IsAvailableSpecialBlock() || !second.IsAvailableSpecialBlock())
            return null;

        var match = new Match(BlockMatchType.Swap) { priority = rule.priority, matchIndex = rule.index, centerX = first!.mX, centerY = first.mY };
        match.AddTile(first);
        match.AddTile(second);
        match.matchBlock = GameTableManager.Instance.GetMatchBlockData(rule.index, match.tileIndies)?.index ?? 0;
        return match.IsMatchCompleted() ? match : null;
    }
}

/// <summary>Looks for fixed shapes around every cell, row by row.</summary>
/// <param name="size">How many cells the shape measures along the row, and along the column.</param>
public abstract class ShapeMatchDetector(BlockMatchType type, int size, MatchShape[] shapes) : MatchDetector
{
    public sealed override List<Match> DetectMatches(PuzzleBoard board, MatchGrid grid)
    {
        var found = new List<Match>();
        for (int y = 0; y < grid.Height; y++)
            for (int x = 0; x < grid.Width; x++)
            {
                var color = grid.MatchColor(x, y);
                if (color == BlockColor.None || IsTaken(found, x, y))
                    continue;

                // One anchor may be the corner of two shapes.
                foreach (var shape in shapes)
                    if (shape.Fits(grid, color, x, y) && !IsTaken(found, shape, x, y))
                        found.Add(Take(board, shape, x, y));
            }

        return found;
    }

    private static bool IsTaken(List<Match> found, MatchShape shape, int x, int y)
    {
        foreach (var (dx, dy) in shape.Cells)
            if (IsTaken(found, x + dx, y + dy))
                return true;
        return false;
    }

    private static bool IsTaken(List<Match> found, int x, int y)
    {
        foreach (var match in found)
            if (match.IsMatchExistCoord(x, y))
                return true;
        return false;
    }

    private Match Take(PuzzleBoard board, MatchShape shape, int x, int y)
    {
        var match = new Match(type);
        match.AddTile(board.GetCenterTile(x, y));
        foreach (var (dx, dy) in shape.Cells)
            match.AddTile(board.GetCenterTile(x + dx, y + dy));
        match.SetPosition(board.GetCenterTile(x + shape.Center.X, y + shape.Center.Y));
        match.SetMatchCounts([size, size]);
        match.EnsureMatchBlock();
        return match;
    }
}

/// <summary>Looks for three to five in a row or column; what is longer goes on as the next run.</summary>
public abstract class RunMatchDetector(BlockMatchType type, int longest = RunMatchDetector.Longest) : MatchDetector
{
    public const int Shortest = 3, Longest = 5;

    private readonly bool down = type == BlockMatchType.Vertical;

    public override List<Match> DetectMatches(PuzzleBoard board, MatchGrid grid)
    {
        var found = new List<Match>();
        var (lines, length) = down ? (grid.Width, grid.Height) : (grid.Height, grid.Width);
        for (int line = 0; line < lines; line++)
            for (int start = 0, count; start < length; start += count)
            {
                count = Count(grid, line, start);
                if (count >= Shortest)
                    found.Add(Take(board, line, start, count));
            }

        return found;
    }

    protected virtual void Complete(Match match) => match.EnsureMatchBlock();

    private int Count(MatchGrid grid, int line, int start)
    {
        var color = Color(start);
        int count = 1;
        if (color != BlockColor.None)
            while (count < longest && Color(start + count) == color)
                count++;
        return count;

        BlockColor Color(int i) => down ? grid.MatchColor(line, i) : grid.MatchColor(i, line);
    }

    private Match Take(PuzzleBoard board, int line, int start, int count)
    {
        var match = new Match(type);
        for (int i = start; i < start + count; i++)
            if (down)
                match.AddColumTile(board.GetCenterTile(line, i));
            else
                match.AddRowTile(board.GetCenterTile(i, line));
        match.SetPosition(match.tileObjects[count / 2]);
        Complete(match);
        return match;
    }
}
