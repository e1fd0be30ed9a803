using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Levels;

namespace Brambello.Game.Puzzle.Grid;

/// <summary>Draws the shape of a board: a tile for each cell, and a shore around them. A cell is one unit, and the lowest left one begins at 0.</summary>
public sealed class TileGridMesh : Component
{
    private const int BelowPieces = -2;

    /// <param name="borderH">Whether the shore goes on at the left and right of the level, where it has no cells.</param>
    /// <param name="borderV">The same above and below it.</param>
    public void Initialize(Tileset tiles, Level level, bool borderH, bool borderV)
    {
        var renderer = Node.GetOrAdd<MeshRenderer>();
        (renderer.Texture, renderer.SortingOrder) = (tiles.Texture, BelowPieces);
        renderer.Mesh = SetupTiles(tiles, level, borderH ? 1 : 0, borderV ? 1 : 0);
    }

    private static Mesh SetupTiles(Tileset tiles, Level level, int besides, int above)
    {
        List<Vector2> corners = [], uv = [];
        for (int row = -above; row < level.height + above; row++)
            for (int x = -besides; x < level.width + besides; x++)
                if (Choose(tiles, level, x, row) is { } tile)
                    SetupTile(x, row, tile);
        return new([.. corners], [.. uv]);

        void SetupTile(int x, int row, GroundTile tile)
        {
            corners.AddRange([new(x, row), new(x + 1, row), new(x + 1, row + 1), new(x, row + 1)]);
            for (int corner = 0; corner < 4; corner++)
                uv.Add(tiles.Corner(tile, (corner + 4 - tile.Turn) % 4));
        }
    }

    private static GroundTile? Choose(Tileset tiles, Level level, int x, int row)
    {
        return IsSolid(0, 0) ? tiles.GetSolid(x, row) : tiles.GetEmpty(IsSolid);

        bool IsSolid(int dx, int dy) => !level.IsHole(x + dx, level.height - 1 - row - dy);
    }
}
