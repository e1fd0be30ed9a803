using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Levels;

namespace Brambello.Game.Puzzle.Grid;

/// <summary>Draws the shape of a board: a tile for each cell, and a shore around them. A cell is one unit, and the lowest left one begins at 0.</summary>
public sealed class TileGridMesh : Component
{
    private const int BelowPieces = -2;

    /// <summary>The picture with the tiles.</summary>
    public string sheet = "";

    public void Initialize(Level level)
    {
        if (SceneWorld.Assets.Picture(sheet) is not { Texture: var texture })
        {
            Log.Error($"cant find tileset texture: {sheet}");
            return;
        }
        var renderer = Node.GetOrAdd<MeshRenderer>();
        (renderer.Texture, renderer.SortingOrder, renderer.Mesh) = (texture, BelowPieces, Lay(level, texture));
    }

    private static Mesh Lay(Level level, Texture texture)
    {
        List<Vector2> corners = [], uv = [];
        for (int row = -1; row <= level.height; row++)
            for (int x = -1; x <= level.width; x++)
                if (Choose(level, x, row) is { } tile) Add(x, row, tile);
        return new([.. corners], [.. uv]);

        void Add(int x, int row, GroundTile tile)
        {
            corners.AddRange([new(x, row), new(x + 1, row), new(x + 1, row + 1), new(x, row + 1)]);
            for (int corner = 0; corner < 4; corner++) uv.Add(Corner(texture, tile, (corner + 4 - tile.Turn) % 4));
        }
    }

    private static GroundTile? Choose(Level level, int x, int row)
    {
        return IsSolid(0, 0) ? SimpleTileset.GetSolid(x, row) : SimpleTileset.GetEmpty(IsSolid);

        bool IsSolid(int dx, int dy) => !level.IsHole(x + dx, level.height - 1 - row - dy);
    }

    /// <summary>Where on the sheet a corner of the tile lies: top left, top right, bottom right, bottom left.</summary>
    private static Vector2 Corner(Texture texture, GroundTile tile, int corner)
    {
        var step = new Vector2(texture.Width, texture.Height) / SimpleTileset.Across;
        var place = new Vector2(tile.Column, tile.Row) * step + new Vector2(SimpleTileset.Margin);
        var size = step - new Vector2(2 * SimpleTileset.Margin);
        if (corner is 1 or 2) place.X += size.X;
        if (corner is 2 or 3) place.Y += size.Y;
        return new(place.X / texture.Width, 1 - place.Y / texture.Height);
    }
}
