using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Touch;

/// <summary>A rectangle that takes touches for its object.</summary>
public sealed class TouchArea : Component
{
    /// <summary>Middle and size in the object's own space; not used while it follows a widget.</summary>
    public Vector2 Centre { get; set; }

    public Vector2 Size { get; set; } = new(100, 100);

    /// <summary>Covers the widget on its object, whatever size that has.</summary>
    public bool FollowsWidget { get; set; }

    internal int Order;

    public bool Contains(Vector3 worldPoint)
    {
        ref readonly var to = ref Node.ToWorld;
        if (!Matrix3x2.Invert(new(to.M11, to.M12, to.M21, to.M22, to.M41, to.M42), out var back)) return false;
        var at = Vector2.Transform(new(worldPoint.X, worldPoint.Y), back);
        if (FollowsWidget && Node.Get<Widget>() is { } widget)
        {
            var box = widget.Box;
            return at.X >= box.X && at.X <= box.Z && at.Y >= box.Y && at.Y <= box.W;
        }
        return Math.Abs(at.X - Centre.X) * 2 <= Size.X && Math.Abs(at.Y - Centre.Y) * 2 <= Size.Y;
    }

    protected internal override void OnEnable() => World.Touches.Add(this);

    protected internal override void OnDisable() => World.Touches.Remove(this);
}
