using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Game.Core.Pools;

namespace Brambello.Game.Stage.Screen;

/// <summary>Flies an icon to its goal. The icon's animator lifts it off, and lets it arrive.</summary>
public sealed class UIGoalMovement : Component
{
    private const string GoalStep = "GoalStep";
    private const int LiftOff = 1, AboutToArrive = 2, Arrived = 3;

    private const double LiftOffTime = 0.32, ArrivalTime = 0.35;

    /// <summary>How long before its end the flight announces it.</summary>
    private const double Notice = 0.45;

    /// <summary>The arc's time scale, and how far above the goal it rises.</summary>
    private const float ArcTime = 0.65f, ArcRise = 0.01f;

    /// <summary>The speed of the straight flight in units a second, and its longest time.</summary>
    private const float StraightSpeed = 1100, LongestTime = 0.4f;

    private Animator? mAnimator;

    /// <summary>Flies in an arc to a goal above.</summary>
    public void Move(Vector3 goal, Action? callback) => Start(FlyInArc(goal, callback));

    /// <summary>Flies straight to the goal after a delay, and vanishes there after the callback.</summary>
    public void MoveForBlockTarget(Vector3 goal, float delay, Action? callback) => Start(FlyStraight(goal, delay, callback));

    protected override void OnCreate() => mAnimator = Node.GetBelow<Animator>();

    private IEnumerator<Wait> FlyInArc(Vector3 goal, Action? callback)
    {
        Show(LiftOff);
        yield return LiftOffTime;
        var start = Node.LocalPosition;
        float rise = goal.Y + ArcRise - start.Y;
        // No arc leads to a goal below.
        if (rise > 0)
        {
            float gravity = RandomSource.Instance.Next(3, 5) * rise / (ArcTime * ArcTime), speed = MathF.Sqrt(2 * gravity * rise);
            double flight = (speed + MathF.Sqrt(speed * speed - 2 * gravity * (goal.Y - start.Y))) / gravity;
            for (double time = SceneWorld.Clock.Delta; time <= flight; time += SceneWorld.Clock.Delta)
            {
                if (flight < time + Notice)
                    Show(AboutToArrive);
                float t = (float)time;
                Node.LocalPosition = new(float.Lerp(start.X, goal.X, (float)(time / flight)), start.Y + speed * t - gravity * t * t / 2, 0);
                yield return Wait.Frame;
            }
        }

        Node.LocalPosition = goal;
        Show(Arrived);
        yield return ArrivalTime;
        callback?.Invoke();
    }

    private IEnumerator<Wait> FlyStraight(Vector3 goal, float delay, Action? callback)
    {
        if (delay > 0)
            yield return delay;
        Show(LiftOff);
        yield return LiftOffTime;
        Show(AboutToArrive);
        yield return Wait.For(Tween.MoveLocal(Node, goal, Math.Min(LongestTime, Vector3.Distance(goal, Node.LocalPosition) / StraightSpeed), Curve.QuadInOut));
        Show(Arrived);
        callback?.Invoke();
        yield return ArrivalTime;
        Node.ReturnOrDestroy();
    }

    private void Show(int step) => mAnimator?.SetInt(GoalStep, step);
}
