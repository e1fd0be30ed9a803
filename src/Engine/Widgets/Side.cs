using System.Numerics;

namespace Brambello.Engine.Widgets;

public enum Side { BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Centre }

public static class SideExtensions
{
    /// <summary>Returns where a side lies, as a fraction of the size, counted from the middle with y upwards.</summary>
    public static Vector2 FromMiddle(this Side side) => side switch
    {
        Side.BottomLeft => new(-0.5f, -0.5f),
        Side.Left => new(-0.5f, 0),
        Side.TopLeft => new(-0.5f, 0.5f),
        Side.Top => new(0, 0.5f),
        Side.TopRight => new(0.5f, 0.5f),
        Side.Right => new(0.5f, 0),
        Side.BottomRight => new(0.5f, -0.5f),
        Side.Bottom => new(0, -0.5f),
        _ => Vector2.Zero,
    };
}
