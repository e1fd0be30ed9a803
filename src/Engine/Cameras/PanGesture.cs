using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Cameras;

/// <summary>Moves its object, which carries the camera, so that the ground follows a drag. A <see cref="BoxConstraint"/> beside it sets the limits.</summary>
public class PanGesture : Component
{
    /// <summary>Flatter rays count as this steep: near the horizon a pixel would be miles.</summary>
    private const float LeastSlope = 0.3f;

    private readonly Momentum momentum = new();

    public Gestures? Gestures { get; set; }

    protected internal override double DueIn => momentum.IsMoving ? 0 : double.PositiveInfinity;

    /// <summary>Ends what is left of the last drag.</summary>
    public void Halt() => momentum.Stop();

    /// <summary>A drag or its inertia has moved the object in this frame.</summary>
    protected virtual void OnMoved() { }

    protected internal override void OnDisable() => Halt();

    protected internal override void OnFrame()
    {
        Vector2? dragged = null;
        if (Gestures?.Primary is { } drag && SceneWorld.Painter.MainCamera is { } camera)
            dragged = OnGround(camera, drag.Position - drag.Moved) - OnGround(camera, drag.Position);
        var portion = momentum.Step(dragged, SceneWorld.Clock.RealDelta);
        if (portion == Vector2.Zero)
            return;

        var from = Node.Position;
        var to = from + new Vector3(portion.X, 0, portion.Y);
        if (Get<BoxConstraint>() is { Running: true } box)
            to = box.Limit(from, to);
        if (to == from)
            return;
        Node.Position = to;
        OnMoved();
    }

    /// <summary>The ground lies as high as the object's parent.</summary>
    private Vector2 OnGround(Camera camera, Vector2 pixel)
    {
        var ray = camera.RayThrough(pixel);
        float height = ray.Origin.Y - (Node.Parent?.Position.Y ?? 0);
        var point = ray.At(height / Math.Max(-ray.Direction.Y, LeastSlope));
        return new(point.X, point.Z);
    }
}
