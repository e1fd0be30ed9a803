using System.Numerics;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;

namespace Brambello.Game.Puzzle.Spawners;

/// <summary>Marks the cells where colours come in, unless a player expects them there anyway.</summary>
public static class Springs
{
    private const float MarkAbove = 0.74f;

    /// <summary>When colours fall into every column from its top, those cells are no springs; else all that they come from are.</summary>
    public static IEnumerable<int> Find(Level level)
    {
        int[] tops = [.. Enumerable.Range(0, level.width).Where(x => level.GetFirstColumn(x) >= 0).Select(x => level.GetCoord(x, level.GetFirstColumn(x)))];
        var sources = Enumerable.Range(0, level.GetTileCount()).Where(level.IsColorSpawner);
        return tops.All(level.IsColorSpawner) ? sources.Except(tops) : sources;
    }

    /// <summary>The marks return to their pool with all else when the level is closed.</summary>
    public static void Mark(Level level, PuzzleTileGrid grid, TilePools pools, float cellHeight)
    {
        foreach (int cell in Find(level))
        {
            if (grid.GetTilePos(cell) is not { } position || pools.GetPoolOrAddObject(TilePools.SpringResource) is not { } mark)
                continue;
            mark.Position = position + new Vector3(0, MarkAbove * cellHeight, 0);
        }
    }
}
