using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Grid;

/// <summary>Walls between cells: the Column entry of a cell is the wall at its right, the Row entry the one below it.</summary>
public sealed partial class PuzzleTileGrid
{
    public bool IsPartitionTile(TileLayer layer, int x, int y) => GetTile(layer, x, y) is not null;

    /// <summary>
    /// Whether a wall stands on this side of the cell, or both walls at a corner. For any other combination of sides the first one here decides.
    /// </summary>
    public bool IsWallTile(BlockAnchor anchor, int x, int y) => anchor switch
    {
        BlockAnchor.TopLeft => IsWallTile(BlockAnchor.Left, x, y) && IsWallTile(BlockAnchor.Top, x, y),
        BlockAnchor.TopRight => IsWallTile(BlockAnchor.Right, x, y) && IsWallTile(BlockAnchor.Top, x, y),
        BlockAnchor.BottomLeft => IsWallTile(BlockAnchor.Left, x, y) && IsWallTile(BlockAnchor.Bottom, x, y),
        BlockAnchor.BottomRight => IsWallTile(BlockAnchor.Right, x, y) && IsWallTile(BlockAnchor.Bottom, x, y),
        _ when anchor.HasFlag(BlockAnchor.Right) => IsPartitionTile(TileLayer.Column, x, y),
        _ when anchor.HasFlag(BlockAnchor.Left) => IsPartitionTile(TileLayer.Column, x - 1, y),
        _ when anchor.HasFlag(BlockAnchor.Top) => IsPartitionTile(TileLayer.Row, x, y - 1),
        _ when anchor.HasFlag(BlockAnchor.Bottom) => IsPartitionTile(TileLayer.Row, x, y),
        _ => false,
    };

    /// <summary>Lists the walls that an explosion meets when it enters the cell in this direction.</summary>
    public List<Tile>? GetGeneralExplodePartition(int x, int y, BlockAnchor direction)
    {
        if (direction == BlockAnchor.Center || currentLevel?.Contains(x, y) != true)
            return null;

        var walls = new List<Tile>();
        if (direction.HasFlag(BlockAnchor.Left))
            Add(TileLayer.Column, x, y);
        else if (direction.HasFlag(BlockAnchor.Right))
            Add(TileLayer.Column, x - 1, y);
        if (direction.HasFlag(BlockAnchor.Top))
            Add(TileLayer.Row, x, y);
        else if (direction.HasFlag(BlockAnchor.Bottom))
            Add(TileLayer.Row, x, y - 1);
        return walls;

        void Add(TileLayer layer, int wallX, int wallY)
        {
            if (GetTile(layer, wallX, wallY).GetAvailableTile() is { } wall && wall.HasFlag(TileFlags.Destructable) && wall.IsGeneralExplode())
                walls.AddIfNotContains(wall);
        }
    }
}
