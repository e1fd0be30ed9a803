using System.Numerics;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Moves a panel in whole units, so that its sprites stay sharp, and jumps to the end when it gets no nearer. The game doesn't use it yet.</summary>
public sealed class SpringPanelCustom : PanelSpring
{
    private const float Near = 0.01f;

    /// <summary>Seconds since it last moved.</summary>
    private float mDelta;

    private float prevSqrMagnitude;

    protected override void OnEnable() => (mDelta, prevSqrMagnitude) = (0, 0);

    protected override void OnFrame()
    {
        mDelta += SceneWorld.Clock.RealDelta;
        var from = Node.LocalPosition;
        var next = Step(from, Target, Strength, mDelta);
        float left = Vector3.DistanceSquared(from, Target);
        bool arrived = left < Near || left == prevSqrMagnitude || next == Target;
        prevSqrMagnitude = left;
        next = arrived ? Target : new(MathF.Round(next.X), MathF.Round(next.Y), MathF.Round(next.Z));
        if (!arrived && Vector3.DistanceSquared(from, next) < Near)
            return;

        mDelta = 0;
        Move(next);
        if (arrived)
            Finish();
    }
}
