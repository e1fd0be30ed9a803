using System.Numerics;
using Brambello.Engine.Drawing;

namespace Brambello.Game.Puzzle.Grid;

/// <summary>A tile of a sheet, turned by so many quarters.</summary>
public readonly record struct GroundTile(int Column, int Row, int Turn);

/// <summary>A texture with equal tiles in columns and rows, and the choice among them. This class always chooses the first tile.</summary>
/// <param name="margin">Pixels around each tile, so that it shows nothing of its neighbours when it is drawn small.</param>
public class Tileset(Texture texture, int across, int down, int margin)
{
    private readonly Vector2 picture = new(texture.Width, texture.Height);

    public Texture Texture => texture;

    /// <summary>The tile of a cell of the board.</summary>
    public virtual GroundTile GetSolid(int x, int row) => default;

    /// <summary>The tile of an empty cell, null when nothing of the board touches it.</summary>
    /// <param name="isSolid">Whether the board lies at an offset from the cell.</param>
    public virtual GroundTile? GetEmpty(Func<int, int, bool> isSolid) => default(GroundTile);

    /// <summary>Returns where in the texture a corner of the tile lies. The corners count clockwise from the top left.</summary>
    public Vector2 Corner(GroundTile tile, int corner)
    {
        var step = picture / new Vector2(across, down);
        var place = new Vector2(tile.Column, tile.Row) * step + new Vector2(margin);
        var size = step - new Vector2(2 * margin);
        if (corner is 1 or 2)
            place.X += size.X;
        if (corner is 2 or 3)
            place.Y += size.Y;
        return new(place.X / picture.X, 1 - place.Y / picture.Y);
    }
}
