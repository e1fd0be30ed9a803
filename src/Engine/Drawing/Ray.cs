using System.Numerics;

namespace Brambello.Engine.Drawing;

/// <summary>A half line in space; its direction has length 1.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>How far along the ray the plane lies: negative behind the origin, 0 when they never meet.</summary>
    public float DistanceTo(Plane plane)
    {
        float slope = Vector3.Dot(plane.Normal, Direction);
        return MathF.Abs(slope) < 1e-6f ? 0 : -Plane.DotCoordinate(plane, Origin) / slope;
    }
}
