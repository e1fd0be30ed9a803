using System.Numerics;

namespace Brambello.Engine.Drawing;

/// <summary>Widths on the four sides of a sprite, in its pixels.</summary>
public readonly record struct Sides(int Left, int Right, int Top, int Bottom)
{
    public bool IsEmpty => this == default;
}

/// <summary>
/// An image on an atlas page. <c>Padding</c> is what was trimmed from its transparent rim,
/// <c>Border</c> the part that does not stretch when it is drawn sliced, <c>PixelSize</c> the units one of its pixels covers.
/// </summary>
public sealed record Sprite(string Name, Texture Texture, int X, int Y, int Width, int Height)
{
    public Sides Border { get; init; }
    public Sides Padding { get; init; }
    public float PixelSize { get; init; } = 1;

    /// <summary>The point that lies on the object that shows it: a fraction of the size with the transparent rim, from the bottom left.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>Where it lies on its texture: left, top, right, bottom, from 0 to 1.</summary>
    public Vector4 Uv => new((float)X / Texture.Width, (float)Y / Texture.Height, (float)(X + Width) / Texture.Width, (float)(Y + Height) / Texture.Height);

    /// <summary>Units that it covers in its own size, with the transparent rim.</summary>
    public Vector2 Size => new Vector2(Padding.Left + Width + Padding.Right, Padding.Top + Height + Padding.Bottom) * PixelSize;
}
