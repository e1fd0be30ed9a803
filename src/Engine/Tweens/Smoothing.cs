using System.Numerics;

namespace Brambello.Engine.Tweens;

/// <summary>Ways for a value to follow a target that may change at any time.</summary>
public static class Smoothing
{
    /// <summary>
    /// Takes one step of a critically damped spring, whose frequency is 2 / <paramref name="smoothTime"/>.
    /// The step is exact, so many short ones lead to the same place as one long one.
    /// </summary>
    public static Vector3 Damp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime, float seconds)
    {
        float frequency = 2 / Math.Max(smoothTime, 1e-4f);
        float decay = MathF.Exp(-frequency * seconds);
        var offset = current - target;
        var drift = (velocity + offset * frequency) * seconds;
        velocity = (velocity - drift * frequency) * decay;
        return target + (offset + drift) * decay;
    }

    /// <summary>The share of a remaining way that is covered in a step, when the way shrinks at a steady rate.</summary>
    public static float Share(float rate, float seconds) => 1 - MathF.Exp(-rate * seconds);

    /// <summary>A linear blend that never leaves the two values.</summary>
    public static float Blend(float from, float to, float factor) => float.Lerp(from, to, Math.Clamp(factor, 0, 1));

    /// <inheritdoc cref="Blend(float, float, float)"/>
    public static Vector3 Blend(Vector3 from, Vector3 to, float factor) => Vector3.Lerp(from, to, Math.Clamp(factor, 0, 1));
}
