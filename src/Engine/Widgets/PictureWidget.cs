using System.Numerics;
using Brambello.Engine.Drawing;

namespace Brambello.Engine.Widgets;

public enum Filling { Simple, Sliced, Tiled, Filled, Advanced }

public enum FillWay { Horizontal, Vertical, Radial }

[Flags]
public enum Flip { Nothing, Horizontally, Vertically, Both }

/// <summary>Shows a sprite in one of several ways. Derived classes say which sprite.</summary>
public abstract class PictureWidget : Widget
{
    private Vector4 region = new(0, 0, 1, 1);
    private bool fixedAspect;

    public Filling Type { get; set => Set(ref field, value); }
    public Flip Flip { get; set => Set(ref field, value); }

    /// <summary>How much of a filled sprite shows, 0 to 1.</summary>
    public float FillAmount { get; set => field = Math.Clamp(float.IsNaN(value) ? 0 : value, 0, 1); } = 1;

    public FillWay FillWay { get; set; }

    /// <summary>Fills from the right, from the top, or against the clock.</summary>
    public bool FillInverted { get; set; }

    /// <summary>Whether a sliced sprite shows its middle.</summary>
    public bool FillCentre { get; set; } = true;

    /// <summary>Keeps the sprite's aspect ratio inside the widget.</summary>
    public bool FixedAspect
    {
        get => fixedAspect;
        set
        {
            if (fixedAspect == value)
                return;
            fixedAspect = value;
            region = new(0, 0, 1, 1);
        }
    }

    /// <summary>The part of the widget that the sprite covers: left, bottom, right, top from 0 to 1.</summary>
    public Vector4 DrawRegion
    {
        get => fixedAspect ? AspectRegion() : region;
        set => region = value;
    }

    /// <summary>Colours that tint it from top to bottom, when set.</summary>
    public (Color Top, Color Bottom)? Gradient { get; set; }

    /// <summary>The sprite that it shows now, if any.</summary>
    public abstract Sprite? ShownSprite { get; }

    public override Texture? MainTexture => ShownSprite?.Texture;

    protected bool IsSliced => Type is Filling.Sliced or Filling.Advanced;

    public override float MinWidth => MinSize(static s => s.Border.Left + s.Border.Right, static s => s.Padding.Left + s.Padding.Right);

    public override float MinHeight => MinSize(static s => s.Border.Top + s.Border.Bottom, static s => s.Padding.Top + s.Padding.Bottom);

    private float MinSize(Func<Sprite, int> border, Func<Sprite, int> padding)
    {
        if (!IsSliced || ShownSprite is not { } sprite)
            return 2;
        float size = MathF.Round(border(sprite) * sprite.PixelSize) + MathF.Round(padding(sprite) * sprite.PixelSize);
        return Math.Max(2, size % 2 != 0 ? size + 1 : size);
    }

    public override Vector4 DrawingBox
    {
        get
        {
            var box = Box;
            if (ShownSprite is not { } sprite)
                return box;

            var p = Padding(sprite);
            float scaleX = 1, scaleY = 1;
            if (Type is Filling.Simple or Filling.Filled)
            {
                float wide = p.Left + p.Right + sprite.Width, high = p.Top + p.Bottom + sprite.Height;
                if (wide > 0 && high > 0)
                {
                    if (wide % 2 != 0)
                        p = p with { Right = p.Right + 1 };
                    if (high % 2 != 0)
                        p = p with { Top = p.Top + 1 };
                    (scaleX, scaleY) = (Width / wide, Height / high);
                }
            }

            if ((Flip & Flip.Horizontally) != 0)
                p = p with { Left = p.Right, Right = p.Left };
            if ((Flip & Flip.Vertically) != 0)
                p = p with { Top = p.Bottom, Bottom = p.Top };
            box += new Vector4(scaleX * p.Left, scaleY * p.Bottom, -scaleX * p.Right, -scaleY * p.Top);

            var part = DrawRegion;
            if (part == new Vector4(0, 0, 1, 1))
                return box;

            float borderX = 0, borderY = 0;
            if (!fixedAspect)
            {
                borderX = (sprite.Border.Left + sprite.Border.Right) * sprite.PixelSize;
                borderY = (sprite.Border.Top + sprite.Border.Bottom) * sprite.PixelSize;
            }

            return new(
                Lerp(box.X, box.Z - borderX, part.X), Lerp(box.Y, box.W - borderY, part.Y),
                Lerp(box.X + borderX, box.Z, part.Z), Lerp(box.Y + borderY, box.W, part.W));
        }
    }

    public override void MakePixelPerfect()
    {
        if (ShownSprite is not { } sprite || Type == Filling.Tiled || (IsSliced && !sprite.Border.IsEmpty))
            return;

        Size = new(
            Even(sprite.PixelSize * (sprite.Width + sprite.Padding.Left + sprite.Padding.Right)),
            Even(sprite.PixelSize * (sprite.Height + sprite.Padding.Top + sprite.Padding.Bottom)));
    }

    protected internal override void Draw(Canvas canvas, uint color)
    {
        if (ShownSprite is { } sprite)
            PictureQuads.Draw(this, sprite, canvas, color);
    }

    private Sides Padding(Sprite sprite)
    {
        if (Type == Filling.Tiled)
            return default;

        var p = sprite.Padding;
        if (Type == Filling.Simple || sprite.PixelSize == 1)
            return p;
        return new(Scaled(p.Left), Scaled(p.Right), Scaled(p.Top), Scaled(p.Bottom));

        int Scaled(int side) => (int)MathF.Round(side * sprite.PixelSize);
    }

    private Vector4 AspectRegion()
    {
        if (ShownSprite is not { } sprite)
            return new(0, 0, 1, 1);

        float picture = (float)(sprite.Padding.Left + sprite.Padding.Right + sprite.Width) / (sprite.Padding.Top + sprite.Padding.Bottom + sprite.Height);
        if (picture < Width / Height)
        {
            float side = (Width - picture * Height) / Width / 2;
            return new(side, 0, 1 - side, 1);
        }

        float edge = (Height - Width / picture) / Height / 2;
        return new(0, edge, 1, 1 - edge);
    }

    private static float Even(float size)
    {
        size = MathF.Round(size);
        return size % 2 != 0 ? size + 1 : size;
    }

    private static float Lerp(float a, float b, float t) => a + (b - a) * t;

    private void Set<T>(ref T field, T value)
    {
        field = value;
        MarkChanged();
    }
}
