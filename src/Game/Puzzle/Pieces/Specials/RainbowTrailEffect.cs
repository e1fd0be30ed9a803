using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Tweens;
using Brambello.Game.Core.Pools;

namespace Brambello.Game.Puzzle.Pieces.Specials;

/// <summary>Flies from the rainbow to a piece that it has chosen.</summary>
public sealed class RainbowTrailEffect : Component
{
    private const float FadeTime = 0.2f;

    private Tween? flight;

    public float mDuration = 1;

    public void Move(Vector3 destPosition)
    {
        flight?.Kill();
        Node.LocalPosition = Node.LocalPosition.ToXY();
        Node.GetBelow<TrailRenderer>()?.Clear();
        flight = Tween.MoveLocal(Node, destPosition.ToXY(), mDuration, Curve.Linear);
        Node.GetOrAdd<AutoKillPooled>().Restart(mDuration + FadeTime);
    }
}
