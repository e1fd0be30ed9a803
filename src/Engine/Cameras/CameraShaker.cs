using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Cameras;

/// <summary>Adds up shakes, on game time. The <see cref="LiveCamera"/> on the same object adds the sum to its pose.</summary>
public sealed class CameraShaker : Component
{
    private readonly List<Shake> shakes = [];

    public IReadOnlyList<Shake> Shakes => shakes;

    /// <summary>The shift along the camera's own axes in this frame.</summary>
    public Vector3 Offset { get; private set; }

    /// <summary>The turn around the camera's own axes in this frame, in degrees.</summary>
    public Vector3 Tilt { get; private set; }

    protected internal override double DueIn => double.PositiveInfinity;

    public Shake Add(Shake shake)
    {
        shakes.Add(shake);
        return shake;
    }

    protected internal override void OnFrame()
    {
        Offset = Tilt = Vector3.Zero;
        foreach (var shake in shakes)
        {
            var deflection = shake.Step(SceneWorld.Clock.Delta);
            Offset += deflection * shake.PositionInfluence;
            Tilt += deflection * shake.RotationInfluence;
        }

        shakes.RemoveAll(static shake => shake is { State: ShakeState.Inactive, KeepWhenInactive: false });
    }
}
