using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Core.Extensions;

/// <summary>Percentages, probabilities and vectors. The game doesn't use most of it yet.</summary>
public static class MathExtensions
{
    private const float Shortest = 0.00001f;

    public static int ToPercentage(this float value) => (int)MathF.Floor(value * 100);

    /// <summary>Converts a fraction to per mille.</summary>
    public static int ToPercentage2(this float value) => (int)MathF.Floor(value * 1000);

    public static float ToFloatPercentage(this float value) => value * 100;

    public static float ToPercentage01(this int value) => value * 0.01f;

    public static float ToPercentage01(this float value) => value * 0.01f;

    public static float ToSqrMag(this float value) => value * value;

    /// <summary>Returns true with this probability in percent.</summary>
    public static bool ToRandomProb(this int percent) => Happens(percent, 100);

    public static bool ToRandomProb(this float rate) => Happens(rate.ToPercentage(), 100);

    /// <summary>Returns true with this probability in per mille.</summary>
    public static bool ToRandomProb2(this int perMille) => Happens(perMille, 1000);

    public static bool ToRandomProb2(this float rate) => Happens(rate.ToPercentage2(), 1000);

    public static float ToRandomCase(this int percent, float success, float failure) => Happens(percent, 100) ? success : failure;

    public static bool ToRandomCase(this int percent, bool success, bool failure) => Happens(percent, 100) ? success : failure;

    public static float ToRandomCase2(this int perMille, float success, float failure) => Happens(perMille, 1000) ? success : failure;

    public static bool ToRandomCase2(this int perMille, bool success, bool failure) => Happens(perMille, 1000) ? success : failure;

    /// <summary>The number times a random factor, rounded down.</summary>
    public static int ToRandomMul(this int value, float min, float max) =>
        value == 0 ? 0 : (int)MathF.Floor(RandomSource.Instance.Between(min, max) * value);

    /// <summary>Returns a random point near this one, at the same height.</summary>
    public static Vector3 ToRandom(this Vector3 point, float range)
    {
        float x = RandomSource.Instance.Between(point.X - range, point.X + range);
        return new(x, point.Y, RandomSource.Instance.Between(point.Z - range, point.Z + range));
    }

    public static Vector3 ToXZ(this Vector3 v) => v with { Y = 0 };

    public static Vector3 ToXY(this Vector3 v) => v with { Z = 0 };

    public static Vector2 ToXZVec2(this Vector3 v) => new(v.X, v.Z);

    public static Vector3 NormalizedXZ(this Vector3 v) => v.ToXZ().NormalizedOrZero();

    /// <summary>The same direction, longer by a size.</summary>
    public static Vector3 AddLength(this Vector3 v, float size) => v.NormalizedOrZero() * (v.Length() + size);

    /// <summary>The nearest point on a line; its direction has the length 1.</summary>
    public static Vector3 ProjectOnLine(this Vector3 point, Vector3 linePoint, Vector3 direction) =>
        linePoint + direction * Vector3.Dot(point - linePoint, direction);

    /// <summary>Degrees between two vectors of the length 1.</summary>
    public static float ToAngle(this Vector3 from, Vector3 to) => MathF.Acos(Math.Clamp(Vector3.Dot(from, to), -1, 1)) * 57.29578f;

    public static Vector3 ToRotationVector(this Quaternion rotation, Vector3 v) => Vector3.Transform(v, rotation);

    /// <summary>Converts from the object's space to the world's, without the object's scale.</summary>
    public static Vector3 ToTransformVector(this Node node, Vector3 v) => Vector3.Transform(v, node.Rotation) + node.Position;

    /// <summary>Converts from the world's space to the object's. Without an object the point stays as it is.</summary>
    public static Vector3 MultiplyPosition(this Node? node, Vector3 point) => node.Gone() ? point : node.ToLocal(point);

    public static float Distance(this Vector3 a, Vector3 b) => Vector3.Distance(a, b);

    public static float Distance(this Vector2 a, Vector2 b) => Vector2.Distance(a, b);

    /// <summary>Length 1, or zero for a vector too short to have a direction.</summary>
    public static Vector3 NormalizedOrZero(this Vector3 v)
    {
        float length = v.Length();
        return length > Shortest ? v / length : Vector3.Zero;
    }

    private static bool Happens(int chances, int outOf) => chances != 0 && chances >= RandomSource.Instance.Next(1, outOf + 1);
}
