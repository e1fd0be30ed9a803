using System.Numerics;

namespace Brambello.Engine.Widgets;

/// <summary>Four points of a rectangle in the world.</summary>
public readonly record struct Corners(Vector3 BottomLeft, Vector3 TopLeft, Vector3 TopRight, Vector3 BottomRight)
{
    public Vector3 this[int index] => index switch { 0 => BottomLeft, 1 => TopLeft, 2 => TopRight, _ => BottomRight };

    public Vector3 Centre => (BottomLeft + TopRight) * 0.5f;

    public static Corners Of(Vector4 box, in Matrix4x4 toWorld) => new(
        Vector3.Transform(new(box.X, box.Y, 0), toWorld), Vector3.Transform(new(box.X, box.W, 0), toWorld),
        Vector3.Transform(new(box.Z, box.W, 0), toWorld), Vector3.Transform(new(box.Z, box.Y, 0), toWorld));
}
