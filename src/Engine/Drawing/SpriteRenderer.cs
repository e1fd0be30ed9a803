using System.Numerics;

namespace Brambello.Engine.Drawing;

/// <summary>Shows a sprite in its own size, or tiled over any other.</summary>
public sealed class SpriteRenderer : Renderer
{
    public Sprite? Sprite { get; set; }

    /// <summary>The sprite by its name; an unknown one shows nothing.</summary>
    public string SpriteName
    {
        get => Sprite?.Name ?? "";
        set => Sprite = SceneWorld.Assets.Sprite(value);
    }

    public bool FlipX { get; set; }
    public bool FlipY { get; set; }

    /// <summary>Fills <see cref="Size"/> with as many copies as it takes, from the bottom left.</summary>
    public bool Tiled { get; set; }

    /// <summary>The point of the sprite that lies on the object, as a fraction from the bottom left.</summary>
    public Vector2 Pivot { get; set; } = new(0.5f, 0.5f);

    /// <summary>Units that it covers. Setting it changes only a tiled sprite.</summary>
    public Vector2 Size
    {
        get => Tiled && field != default ? field : Sprite?.Size ?? default;
        set;
    }

    public Bounds WorldBounds => Bounds.Of(Box, Node.ToWorld);

    private Vector4 Box
    {
        get
        {
            var size = Size;
            var corner = -Pivot * size;
            return new(corner, corner.X + size.X, corner.Y + size.Y);
        }
    }

    protected override void Draw(Canvas canvas, Color color, Look look)
    {
        if (Sprite is not { } sprite)
            return;

        var toScreen = canvas.ToScreen(Node.ToWorld);
        var (box, cell, uv) = (Box, sprite.Size, sprite.Uv);
        if (FlipX)
            toScreen = Matrix3x2.CreateScale(-1, 1, new Vector2((box.X + box.Z) / 2, 0)) * toScreen;
        if (FlipY)
            toScreen = Matrix3x2.CreateScale(1, -1, new Vector2(0, (box.Y + box.W) / 2)) * toScreen;

        var shift = SharedMaterial.TextureOffset;
        var start = new Vector2(box.X, box.Y) - cell * (shift - new Vector2(MathF.Floor(shift.X), MathF.Floor(shift.Y)));
        var rim = new Vector2(sprite.Padding.Left, sprite.Padding.Bottom) * sprite.PixelSize;
        var part = new Vector2(sprite.Width, sprite.Height) * sprite.PixelSize;
        uint packed = color.Packed;
        const float hair = 0.01f;
        for (float y = start.Y; y < box.W - hair; y += cell.Y)
            for (float x = start.X; x < box.Z - hair; x += cell.X)
            {
                var whole = new Vector4(x + rim.X, y + rim.Y, x + rim.X + part.X, y + rim.Y + part.Y);
                var seen = new Vector4(Math.Max(whole.X, box.X), Math.Max(whole.Y, box.Y), Math.Min(whole.Z, box.Z), Math.Min(whole.W, box.W));
                if (seen.Z <= seen.X || seen.W <= seen.Y)
                    continue;

                var perUnit = new Vector2(uv.Z - uv.X, uv.W - uv.Y) / part;
                canvas.Quad(sprite.Texture, toScreen, seen, new(
                    uv.X + (seen.X - whole.X) * perUnit.X, uv.Y + (whole.W - seen.W) * perUnit.Y,
                    uv.Z - (whole.Z - seen.Z) * perUnit.X, uv.W - (seen.Y - whole.Y) * perUnit.Y), packed, look);
            }
    }
}
