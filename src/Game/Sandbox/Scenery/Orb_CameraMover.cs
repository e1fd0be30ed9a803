using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;

namespace Brambello.Game.Sandbox.Scenery;

/// <summary>Glides its object, which carries the camera, to a point at height 0. It switches itself off on arrival, or when its time is up.</summary>
public sealed class Orb_CameraMover : Component
{
    public Vector3 targetPosition;
    public float camSmoothTime = 0.5f, disableRange = 0.15f, autoOffTime = 2;
    private Vector3 refVelocity;

    /// <summary>The distance that is left over the ground.</summary>
    public float tgRange { get; private set; }

    public void SetTargetPosCheck() => targetPosition.Y = 0;

    public void MoveTarget()
    {
        Node.Position = Smoothing.Damp(Node.Position, targetPosition, ref refVelocity, camSmoothTime, SceneWorld.Clock.Delta);
        tgRange = ((targetPosition - Node.Position) with { Y = 0 }).Length();
        if (tgRange < disableRange)
            Enabled = false;
    }

    protected override void OnEnable()
    {
        SetTargetPosCheck();
        Start(AutoDeActive());
    }

    protected override void OnDisable() => StopAll();

    protected override void OnFrame() => MoveTarget();

    private IEnumerator<Wait> AutoDeActive()
    {
        yield return autoOffTime;
        Enabled = false;
    }
}
