using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

public enum Side { BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Centre }

/// <summary>Keeps an object at a side of the screen or of a panel. It is placed when it is shown and when the screen changes.</summary>
public class Anchor : Component
{
    private Vector2? authored;

    public Side Side
    {
        get;
        set
        {
            field = value;
            authored = null;
        }
    } = Side.Centre;

    /// <summary>The panel whose side counts; the screen without one.</summary>
    public Panel? Container { get; set; }

    /// <summary>From that side's point to the object, in units; without one, as it stands in the 1080 x 1920 design.</summary>
    public Vector2? Offset { get; set; }

    /// <summary>Placed once, and again with a new screen size; else in every frame.</summary>
    public bool RunsOnlyOnce { get; set; } = true;

    public void Place()
    {
        var middle = Vector3.Zero;
        var size = SceneWorld.Screen.Visible;
        if (Container.Alive() is { } panel)
        {
            var corners = panel.WorldCorners;
            middle = corners.Centre;
            size = new(corners.TopRight.X - corners.BottomLeft.X, corners.TopRight.Y - corners.BottomLeft.Y);
        }
        var at = Fraction(Side) * size + (Offset ?? (authored ??= AsAuthored()));
        Node.Position = new(middle.X + at.X, middle.Y + at.Y, Node.Position.Z);
    }

    protected internal override double DueIn => double.PositiveInfinity;

    protected internal override void OnEnable() => Place();

    protected internal override void OnFrame()
    {
        if (!RunsOnlyOnce || SceneWorld.Screen.Resized) Place();
    }

    private Vector2 AsAuthored()
    {
        var place = Node.Position;
        return new Vector2(place.X, place.Y) - Fraction(Side) * new Vector2(Touch.Screen.DesignWidth, Touch.Screen.DesignHeight);
    }

    /// <summary>Where a side lies, from the middle, as a fraction of the size.</summary>
    private static Vector2 Fraction(Side side) => new(
        side is Side.BottomLeft or Side.Left or Side.TopLeft ? -0.5f : side is Side.BottomRight or Side.Right or Side.TopRight ? 0.5f : 0,
        side is Side.BottomLeft or Side.Bottom or Side.BottomRight ? -0.5f : side is Side.TopLeft or Side.Top or Side.TopRight ? 0.5f : 0);
}
