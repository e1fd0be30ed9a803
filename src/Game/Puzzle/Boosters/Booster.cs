using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Boosters;

/// <summary>
/// What an item does to the board, made for one use: it chooses its pieces with <c>SetResolveData</c>, the caller shows them, and <c>Resolve</c> lets
/// it act. Without a piece it only calls back.
/// </summary>
public abstract class Booster
{
    /// <summary>Seconds from the call to the first effect.</summary>
    protected const float ActionDelay = 0.1f;

    /// <summary>Finds what can be hit in these cells.</summary>
    protected static List<Tile> FindInCells(PuzzleBoard board, int[]? cells)
    {
        var found = new List<Tile>();
        foreach (int cell in cells ?? [])
            if (board.CurrentLevel?.GetCoordToXY(cell) is var (x, y))
                found.AddIfNotContains(board.GetSpecialExplodeTile(x, y, ExplodeType.General).GetAvailableTile());
        return found;
    }

    /// <summary>Finds the pieces of these blocks and of their families.</summary>
    protected static IEnumerable<Tile> FindBlocks(PuzzleBoard board, int[]? blocks) =>
        (blocks ?? []).SelectMany(block => board.CollectTilesByID(block, byBase: true));

    /// <summary>Adds random candidates until so many are chosen, or none is left.</summary>
    protected static void Fill(List<Tile> chosen, IEnumerable<Tile> candidates, int count)
    {
        if (chosen.Count >= count)
            return;

        var left = candidates.Except(chosen).ToList();
        while (chosen.Count < count && left.Count > 0)
        {
            var drawn = left.GetRandomItem()!;
            left.Remove(drawn);
            chosen.Add(drawn);
        }
    }
}
