using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Cameras;

/// <summary>Turns its object, which carries the camera, by drags of the right button. While nothing pans the object, every drag turns it.</summary>
public class OrbitGesture : Component
{
    private readonly Momentum momentum = new();

    public Gestures? Gestures { get; set; }

    /// <summary>Degrees for a drag across the whole screen, sideways and upwards.</summary>
    protected virtual Vector2 Sensitivity => new(180, 90);

    /// <summary>The least and the greatest pitch of the object, in degrees.</summary>
    protected virtual (float Least, float Greatest) PitchRange => (-30, 50);

    protected internal override double DueIn => momentum.IsMoving ? 0 : double.PositiveInfinity;

    /// <summary>Turns around the world's up axis by x degrees, and lowers the camera by y degrees.</summary>
    protected virtual void Turn(Vector2 degrees)
    {
        var angles = Node.LocalAngles;
        var (least, greatest) = PitchRange;
        float pitch = Math.Max(least, Math.Min(greatest, Angles.Signed(angles.X) - degrees.Y));
        Node.LocalAngles = new(pitch, angles.Y + degrees.X, 0);
    }

    protected internal override void OnDisable() => momentum.Stop();

    protected internal override void OnFrame()
    {
        var screen = SceneWorld.Screen;
        var drag = Gestures?.Secondary ?? (Get<PanGesture>() is { Running: true } ? null : Gestures?.Primary);
        var portion = momentum.Step(drag?.Moved / new Vector2(screen.Width, -screen.Height) * Sensitivity, SceneWorld.Clock.RealDelta);
        if (portion != Vector2.Zero)
            Turn(portion);
    }
}
