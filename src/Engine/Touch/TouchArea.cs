using System.Numerics;
using Brambello.Engine.Drawing;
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

    /// <summary>Makes it a box, for a perspective camera.</summary>
    public float Thickness { get; set; }

    internal int Order;

    /// <summary>How far along a ray it begins; null when the ray misses it.</summary>
    public float? Meets(Ray ray)
    {
        if (!Matrix4x4.Invert(Node.ToWorld, out var back))
            return null;

        var box = FollowsWidget && Node.Get<Widget>() is { } widget ? widget.Box : new(Centre - Size / 2, Centre.X + Size.X / 2, Centre.Y + Size.Y / 2);
        var (from, way) = (Vector3.Transform(ray.Origin, back), Vector3.TransformNormal(ray.Direction, back));
        Vector3 a = (new Vector3(box.X, box.Y, -Thickness / 2) - from) / way, b = (new Vector3(box.Z, box.W, Thickness / 2) - from) / way;
        var (near, far) = (Vector3.Min(a, b), Vector3.Max(a, b));
        float enters = Math.Max(0, Math.Max(near.X, Math.Max(near.Y, near.Z)));
        return enters <= Math.Min(far.X, Math.Min(far.Y, far.Z)) ? enters : null;
    }

    public bool Contains(Vector3 worldPoint)
    {
        ref readonly var to = ref Node.ToWorld;
        if (!Matrix3x2.Invert(new(to.M11, to.M12, to.M21, to.M22, to.M41, to.M42), out var back))
            return false;

        var at = Vector2.Transform(new(worldPoint.X, worldPoint.Y), back);
        if (FollowsWidget && Node.Get<Widget>() is { } widget)
        {
            var box = widget.Box;
            return at.X >= box.X && at.X <= box.Z && at.Y >= box.Y && at.Y <= box.W;
        }

        return Math.Abs(at.X - Centre.X) * 2 <= Size.X && Math.Abs(at.Y - Centre.Y) * 2 <= Size.Y;
    }

    protected internal override void OnEnable() => SceneWorld.Touches.Add(this);

    protected internal override void OnDisable() => SceneWorld.Touches.Remove(this);
}
