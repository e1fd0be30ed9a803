using System.Numerics;

namespace Brambello.Engine.Drawing;

/// <summary>A box along the axes of the world.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Size => Max - Min;
    public Vector3 Center => (Min + Max) / 2;

    /// <summary>What a flat box (left, bottom, right, top) covers in the world.</summary>
    public static Bounds Of(Vector4 box, in Matrix4x4 toWorld)
    {
        Vector3 a = Vector3.Transform(new(box.X, box.Y, 0), toWorld), b = Vector3.Transform(new(box.Z, box.W, 0), toWorld);
        Vector3 c = Vector3.Transform(new(box.X, box.W, 0), toWorld), d = Vector3.Transform(new(box.Z, box.Y, 0), toWorld);
        return new(Vector3.Min(Vector3.Min(a, b), Vector3.Min(c, d)), Vector3.Max(Vector3.Max(a, b), Vector3.Max(c, d)));
    }
}
