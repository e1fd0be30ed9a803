using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Tests.Languages;

/// <summary>An upright rectangle in the space of one object.</summary>
internal readonly record struct Rectangle(Vector2 Min, Vector2 Max)
{
    public Vector2 Centre => (Min + Max) / 2;

    /// <summary>The area that a widget covers: for a label, only that of its characters.</summary>
    public static Rectangle Of(Widget widget, Node space)
    {
        var box = widget.Box;
        var (min, size) = (new Vector2(box.X, box.Y), widget.Size);
        if (widget is Label label)
        {
            min += (size - label.PrintedSize) * label.Align;
            size = label.PrintedSize;
        }

        var first = space.ToLocal(widget.Node.ToWorldPoint(new(min, 0))).AsVector2();
        var second = space.ToLocal(widget.Node.ToWorldPoint(new(min + size, 0))).AsVector2();
        return new(Vector2.Min(first, second), Vector2.Max(first, second));
    }

    public bool Holds(Vector2 point) => Vector2.Clamp(point, Min, Max) == point;

    /// <summary>How far the other one reaches beyond this one's left or right edge.</summary>
    public float OverhangOf(Rectangle other) => Math.Max(Min.X - other.Min.X, other.Max.X - Max.X);

    /// <summary>The shorter side of what both cover; negative when they are apart.</summary>
    public float OverlapWith(Rectangle other)
    {
        var overlap = Vector2.Min(Max, other.Max) - Vector2.Max(Min, other.Min);
        return Math.Min(overlap.X, overlap.Y);
    }
}
