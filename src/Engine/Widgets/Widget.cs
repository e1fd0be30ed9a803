using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

/// <summary>
/// A flat rectangle that a panel draws. Its size is in units around a pivot, given as a fraction from the bottom left corner.
/// Its alpha also fades the widgets below it.
/// </summary>
public abstract class Widget : Component, IHasAlpha, IHasColor
{
    private float width = 100, height = 100;
    private int depth;

    public float Width
    {
        get => width;
        set
        {
            value = Math.Max(value, MinWidth);
            if (width == value)
                return;
            width = value;
            MarkChanged();
        }
    }

    public float Height
    {
        get => height;
        set
        {
            value = Math.Max(value, MinHeight);
            if (height == value)
                return;
            height = value;
            MarkChanged();
        }
    }

    public Vector2 Size
    {
        get => new(width, height);
        set => (Width, Height) = (value.X, value.Y);
    }

    public virtual float MinWidth => 2;
    public virtual float MinHeight => 2;

    public virtual Vector2 Pivot { get; set => field = SetChanged(value); } = new(0.5f, 0.5f);

    public virtual Color Color { get; set; } = Color.White;

    public float Alpha
    {
        get => Color.A;
        set => Color = Color.WithAlpha(value);
    }

    /// <summary>Its place among the widgets of its panel; equal ones follow the tree.</summary>
    public int Depth
    {
        get => depth;
        set
        {
            if (depth == value)
                return;

            depth = value;
            if (Owner is not null)
                SceneWorld.TreeChanged();
        }
    }

    /// <summary>The nearest panel above, while both are shown.</summary>
    public Panel? Panel { get; internal set; }

    public DrawCall? DrawCall { get; internal set; }

    /// <summary>Alpha with that of all widgets and panels above, as last drawn.</summary>
    public float FinalAlpha { get; internal set; }

    internal Widget? WidgetAbove;
    internal int TreeIndex;

    /// <summary>What it draws with; none for a widget that only takes room.</summary>
    public virtual Texture? MainTexture => null;

    public virtual Look Look => default;

    /// <summary>Asks for a draw call that it shares with nobody.</summary>
    internal virtual bool DrawsAlone => false;

    /// <summary>The whole rectangle in its own space: left, bottom, right, top.</summary>
    public Vector4 Box
    {
        get
        {
            var pivot = Pivot;
            return new(-pivot.X * width, -pivot.Y * height, width - pivot.X * width, height - pivot.Y * height);
        }
    }

    /// <summary>The part that the texture covers.</summary>
    public virtual Vector4 DrawingBox => Box;

    /// <summary>The corners of the whole rectangle, in the world.</summary>
    public Corners WorldCorners => Corners.Of(Box, Node.ToWorld);

    internal float AlphaFromAbove() => Alpha * (WidgetAbove?.AlphaFromAbove() ?? Panel?.FinalAlpha ?? 1);

    /// <summary>Called after a change of size, pivot or content.</summary>
    public virtual void MarkChanged() { }

    /// <summary>Takes the size of its texture.</summary>
    public virtual void MakePixelPerfect() { }

    /// <summary>Places it by its anchors now instead of with the next frame.</summary>
    public void UpdateAnchors() => Get<Anchor>()?.Place();

    protected internal abstract void Draw(Canvas canvas, uint color);

    private Vector2 SetChanged(Vector2 value)
    {
        MarkChanged();
        return value;
    }
}

/// <summary>Takes room, for layouts and touches, and draws nothing.</summary>
public sealed class Area : Widget
{
    protected internal override void Draw(Canvas canvas, uint color) { }
}
