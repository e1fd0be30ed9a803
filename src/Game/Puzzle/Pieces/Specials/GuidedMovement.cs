using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Specials;

/// <summary>
/// Lets a piece fly to a point. It winds up with its animation "Goal", sets off the way it faces, and steers home faster and faster.
/// Only what the animation moves flies: the piece itself stays in its cell.
/// </summary>
public sealed class GuidedMovement : TileMovement
{
    private const string LaunchStates = "Explosion Guided_";
    private const float Near = 77, Speed = 2880, Steering = 1100, Growth = 1.1f;

    /// <summary>Seconds beyond the time that the way takes, after which it flies straight.</summary>
    private const double Patience = 0.1;

    private Node body = null!;
    private Vector2 goal;
    private Vector3 scale;
    private float distance;
    private double begun;
    private bool lerpVelocity, isMovement;
    private Action? goalCallback;

    /// <summary>The direction in which its sprite looks, in degrees from up.</summary>
    public float facing = -45;

    /// <summary>How much faster than at first it is on each part of the way.</summary>
    public Curve acceleration = Curve.QuadIn;

    /// <param name="lerpVelocity">Whether it flies a curve at first, for a long way.</param>
    /// <param name="launch">The direction with which the animation is played.</param>
    /// <param name="onLaunch">Called when the animation begins, if there is one.</param>
    public void Move(Vector3 goalPosition, bool lerpVelocity, Action? callback, BlockAnchor launch = BlockAnchor.Left, Action? onLaunch = null)
    {
        goal = new(goalPosition.X, goalPosition.Y);
        this.lerpVelocity = lerpVelocity;
        goalCallback = callback;
        Start(Fly(Get<Tile>(), launch, onLaunch));
    }

    private IEnumerator<Wait> Fly(Tile? tile, BlockAnchor launch, Action? onLaunch)
    {
        RaiseAboveTheBoard();
        if (tile?.PlayAnimation(BlockAnimType.Goal, launch) == true)
        {
            yield return Wait.EndOfFrame; // now the animator has taken it
            if (tile.Animator!.StateName.StartsWith(LaunchStates, StringComparison.Ordinal))
            {
                onLaunch?.Invoke();
                yield return Wait.Until(() => tile.Animator.StateTime >= 1);
            }

            tile.Animator.Enabled = false;
        }

        body = tile?.Animator.Alive()?.Node ?? Node;
        (scale, distance, begun) = (body.LocalScale, Vector2.Distance(Place, goal), SceneWorld.Clock.Now);
        isMovement = true;
    }

    private Vector2 Place => new(body.Position.X, body.Position.Y);

    protected override double DueIn => isMovement ? 0 : double.PositiveInfinity;

    /// <summary>A piece that leaves the board counts as arrived, so that nobody waits for it.</summary>
    protected override void OnDisable() => Arrive();

    private void Arrive()
    {
        var callback = goalCallback;
        isMovement = false;
        goalCallback = null;
        callback?.Invoke();
    }

    protected override void OnPhysics()
    {
        if (!isMovement)
            return;

        var way = goal - Place;
        float left = way.Length();
        if (left < Near)
        {
            Arrive();
            return;
        }

        way /= left;
        float part = Math.Min(left / distance, 1);
        Vector2 velocity;
        if (SceneWorld.Clock.Now - begun < distance / Speed + Patience)
        {
            var ahead = Ahead();
            velocity = (lerpVelocity ? Vector2.Lerp(way, ahead, part) : way) * Speed * (1 + acceleration.At(1 - part));
            Turn(Angle(ahead) + (ahead.X * way.Y - ahead.Y * way.X) * Steering * SceneWorld.Clock.Delta);
        }
        else
        {
            velocity = way * Speed;
            Turn(Angle(way));
        }

        body.Position += new Vector3(velocity * SceneWorld.Clock.Delta, 0);
        body.LocalScale = Vector3.Lerp(new(Growth), scale, part);
    }

    private Vector2 Ahead()
    {
        float angle = (body.WorldAngles.Z + facing + 90) * (MathF.PI / 180);
        return new(MathF.Cos(angle), MathF.Sin(angle));
    }

    /// <summary>Turns its sprite to a direction in degrees from up.</summary>
    private void Turn(float angle) => body.Rotation = Angles.ToRotation(new(0, 0, angle - facing));

    private static float Angle(Vector2 direction) => MathF.Atan2(-direction.X, direction.Y) * (180 / MathF.PI);
}
