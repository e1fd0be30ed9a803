using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>
/// The cells of a piece that covers several. It stands in the entry of each on its layer, so that it is found and hit there;
/// its own cell, by which it is saved and counted, stays the one it was created in.
/// </summary>
public sealed class Footprint(Tile tile)
{
    private readonly List<int> cells = [];

    /// <summary>The indices of all its cells, its own one included.</summary>
    public IReadOnlyList<int> Cells => cells;

    /// <summary>Returns the columns and rows of a large block, 2 at least.</summary>
    public static (int Width, int Height) SizeOf(in BlockData block) =>
        block.size is [int width, int height, ..] ? (Math.Max(2, width), Math.Max(2, height)) : (2, 2);

    /// <summary>Takes the corners of its rectangle, whose top left cell is its own: for 2 x 2 all of it. Call it when all layers are there.</summary>
    public void TakeCorners()
    {
        var (width, height) = SizeOf(tile.TileData);
        int right = tile.mX + width - 1, bottom = tile.mY + height - 1;
        Take([(tile.mX, tile.mY), (right, tile.mY), (tile.mX, bottom), (right, bottom)]);
    }

    /// <summary>Takes these cells, where they are free.</summary>
    public void Take(params ReadOnlySpan<(int X, int Y)> wanted)
    {
        cells.Clear();
        foreach (var (x, y) in wanted)
        {
            int cell = tile.Board.CurrentLevel?.GetCoord(x, y) ?? -1;
            if (cell < 0)
                continue;

            cells.Add(cell);
            if (!tile.EqualCoord(x, y) && tile.Board.GetTile(tile.LayerType, x, y) is null)
                tile.Board.SetTile(tile.LayerType, tile, x, y, coordinate: false);
        }
    }

    public bool Contains(int x, int y) => tile.Board.CurrentLevel?.GetCoord(x, y) is >= 0 and var cell && cells.Contains(cell);

    /// <summary>Leaves all cells but its own; false when it had none. Call it before the base destroys or resets the piece.</summary>
    public bool Free()
    {
        if (cells.Count == 0)
            return false;

        foreach (int cell in cells)
            if (tile.Board.CurrentLevel?.GetCoordToXY(cell) is var (x, y) && !tile.EqualCoord(x, y) && tile.Board.GetTile(tile.LayerType, x, y) == tile)
                tile.Board.SetTile(tile.LayerType, tile: null, x, y, coordinate: false);
        cells.Clear();
        return true;
    }
}
