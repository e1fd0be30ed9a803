using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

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

        var at = Side.FromMiddle() * size + (Offset ?? (authored ??= AsAuthored()));
        Node.Position = new(middle.X + at.X, middle.Y + at.Y, Node.Position.Z);
    }

    protected internal override double DueIn => double.PositiveInfinity;

    protected internal override void OnEnable() => Place();

    protected internal override void OnFrame()
    {
        if (!RunsOnlyOnce || SceneWorld.Screen.Resized)
            Place();
    }

    private Vector2 AsAuthored()
    {
        var place = Node.Position;
        return new Vector2(place.X, place.Y) - Side.FromMiddle() * new Vector2(Touch.Screen.DesignWidth, Touch.Screen.DesignHeight);
    }
}
