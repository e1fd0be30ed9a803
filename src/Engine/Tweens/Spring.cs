using System.Numerics;

namespace Brambello.Engine.Tweens;

/// <summary>A pull towards a target that grows with the distance; the way taken is the same however time is cut into frames.</summary>
public static class Spring
{
    /// <summary>The part of the remaining way that is covered in this time.</summary>
    public static float Pull(float strength, float seconds) => 1 - MathF.Exp(-strength * seconds);

    public static float Towards(float from, float to, float strength, float seconds) => from + (to - from) * Pull(strength, seconds);

    public static Vector3 Towards(Vector3 from, Vector3 to, float strength, float seconds) => from + (to - from) * Pull(strength, seconds);
}
