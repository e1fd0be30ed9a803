using System.Numerics;
using Brambello.Engine.Tweens;

namespace Brambello.Engine.Cameras;

/// <summary>Hands out a drag in damped portions, and lets it run on for a while after the pointer has let go.</summary>
internal sealed class Momentum
{
    /// <summary>Rates a second: how fast the drag is caught up with, how fast its speed is learned, and how fast that dies away.</summary>
    private const float Damping = 22, Tracking = 18, Friction = 6;

    private const float Epsilon = 0.01f;

    private Vector2 remaining, velocity;

    public bool IsMoving => remaining != Vector2.Zero || velocity != Vector2.Zero;

    /// <summary>Takes this frame's drag, or null when no pointer holds on, and returns the portion to apply.</summary>
    public Vector2 Step(Vector2? drag, float seconds)
    {
        if (seconds <= 0)
            return Vector2.Zero;

        if (drag is { } moved)
        {
            remaining += moved;
            velocity = Vector2.Lerp(velocity, moved / seconds, Smoothing.Share(Tracking, seconds));
        }
        else
        {
            var lost = velocity * Smoothing.Share(Friction, seconds);
            remaining += lost / Friction;
            velocity -= lost;
        }

        if (remaining.Length() < Epsilon && velocity.Length() < Epsilon * Friction)
            Stop();
        var portion = remaining * Smoothing.Share(Damping, seconds);
        remaining -= portion;
        return portion;
    }

    public void Stop() => remaining = velocity = Vector2.Zero;
}
