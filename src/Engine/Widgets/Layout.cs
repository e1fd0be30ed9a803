using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

/// <summary>A rectangle around some widgets; empty until the first corner is put in.</summary>
public record struct Bounds2(Vector2 Min, Vector2 Max, bool Any)
{
    public readonly Vector2 Size => Max - Min;

    public void Include(Vector2 point)
    {
        (Min, Max) = Any ? (Vector2.Min(Min, point), Vector2.Max(Max, point)) : (point, point);
        Any = true;
    }
}

public static class Layout
{
    /// <summary>The rectangle around the drawn parts of all widgets on and below an object, in another object's space.</summary>
    public static Bounds2 BoundsOf(Node content, Node space, bool hiddenToo = false)
    {
        Matrix4x4.Invert(space.ToWorld, out var toSpace);
        var bounds = new Bounds2();
        Include(content, toSpace, hiddenToo, ref bounds);
        return bounds;
    }

    /// <summary>
    /// How far content between two corners has to move so that it lies inside an area; content that is longer than the area
    /// is only moved so far that it covers it.
    /// </summary>
    public static Vector2 ConstrainOffset(Vector2 min, Vector2 max, Vector2 areaMin, Vector2 areaMax) =>
        new(Constrain(min.X, max.X, areaMin.X, areaMax.X), Constrain(min.Y, max.Y, areaMin.Y, areaMax.Y));

    private static float Constrain(float c0, float c1, float a0, float a1)
    {
        float excess = c1 - c0 - (a1 - a0);
        if (excess > 0)
            (a0, a1) = (a0 - excess, a1 + excess);
        if (c0 < a0)
            return a0 - c0;
        return c1 > a1 ? a1 - c1 : 0;
    }

    private static void Include(Node node, in Matrix4x4 toSpace, bool hiddenToo, ref Bounds2 bounds)
    {
        if (node.Destroyed || (!hiddenToo && !node.Shown))
            return;

        foreach (var component in node.Components)
        {
            if (component is not Widget { Destroyed: false } widget || (!hiddenToo && !widget.Enabled))
                continue;

            var corners = Corners.Of(widget.DrawingBox, node.ToWorld * toSpace);
            for (int i = 0; i < 4; i++)
                bounds.Include(new(corners[i].X, corners[i].Y));
        }

        foreach (var child in node.Children)
            Include(child, toSpace, hiddenToo, ref bounds);
    }
}
