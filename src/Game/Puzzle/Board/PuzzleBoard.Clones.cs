using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>For pieces that turn others into something else.</summary>
public sealed partial class PuzzleBoard
{
    /// <summary>Colour blocks of the centre layer, in a colour of the level, that nothing covers.</summary>
    public List<Tile> CollectOpenColorBlocks() =>
        Collect(CenterLayer, tile => tile is ColorBlock block && IsAvailableColor(block.color) && !tile.IsExistUpperTile(false));

    /// <summary>Puts a block into a cell, in place of what lies on its layer there: that goes without an explosion.</summary>
    public Tile? ReplaceTile(int x, int y, int block)
    {
        if (GameTableManager.Instance.GetBlockData(block) is not { layer: var layer }) return null;
        GetTile(layer, x, y).GetAvailableTile()?.Destroy(false, false);
        return CreateTileFromIndex(x, y, block, group: 0, usePool: true, playSpawn: true);
    }
}
