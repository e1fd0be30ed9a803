using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Stages;

/// <summary>
/// Looks for a match that could be there before the first move. A board is dealt row by row, and a random colour never completes a match
/// with the pieces before it. Written and mixed pieces are not drawn to fit, so they can.
/// </summary>
internal sealed class OpeningMatch(Level level)
{
    /// <summary>The cells of each match, seen from the one that is dealt last.</summary>
    private static readonly (int X, int Y)[][] Shapes =
    [
        [(0, 0), (-1, 0), (-2, 0)],
        [(0, 0), (0, -1), (0, -2)],
        [(0, 0), (-1, 0), (0, -1), (-1, -1)],
    ];

    /// <summary>The last cell of such a match.</summary>
    public (int X, int Y)? Find()
    {
        for (int y = 0; y < level.height; y++)
            for (int x = 0; x < level.width; x++)
                if (!IsDrawnToFit(x, y) && Shapes.Any(shape => CanMatch(x, y, shape)))
                    return (x, y);
        return null;
    }

    private static BlockData? Block(int index) => GameTableManager.Instance.GetBlockData(index);

    private bool CanMatch(int x, int y, (int X, int Y)[] shape) =>
        shape.Select(cell => ColorsAt(x + cell.X, y + cell.Y)).Aggregate(static (common, colors) => common.Intersect(colors)).Any();

    private bool IsDrawnToFit(int x, int y) =>
        MixAt(x, y) is null && level.GetTile(TileLayer.Center, x, y) is { } tile && HasRandomColor(tile);

    private static bool HasRandomColor(LevelTile tile) => tile.IsRandomTileColor() || Block(tile.index)?.sub == BlockSubType.ColorChange;

    private RandomLevelSpawner? MixAt(int x, int y) =>
        level.spawners.OfType<RandomLevelSpawner>().FirstOrDefault(mix => level.spawnerGroups[mix.groupID].Contains(level.GetCoord(x, y)));

    /// <summary>The colours that can match in a cell.</summary>
    private IEnumerable<BlockColor> ColorsAt(int x, int y)
    {
        if (level.GetTile(TileLayer.Upper, x, y) is { } cover && Block(cover.index) is { matchCheck: 0 })
            return [];
        if (MixAt(x, y) is { } mix)
            return mix.subBlockIDs.Append(mix.mainBlockID).SelectMany(ColorOf);

        return level.GetTile(TileLayer.Center, x, y) switch
        {
            null => [],
            var tile when HasRandomColor(tile) => level.availableColors,
            var tile => ColorOf(tile.index),
        };
    }

    private static IEnumerable<BlockColor> ColorOf(int block) => Block(block) is { color: not BlockColor.None and var color } ? [color] : [];
}
