using System.Numerics;
using System.Runtime.InteropServices;

namespace Brambello.Engine.Drawing;

/// <summary>A vertex of a model.</summary>
/// <param name="Uv">0 to 1 over the model's texture, y down.</param>
/// <param name="Color">Covers the texture as far as its alpha says. Red in the lowest byte.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct ModelVertex(Vector3 Position, Vector3 Normal, Vector2 Uv, uint Color = 0);

/// <summary>A triangle mesh: three indices a triangle, counter-clockwise as seen from outside.</summary>
public sealed record Triangles(ModelVertex[] Vertices, ushort[] Indices);

/// <summary>
/// A 3D mesh with a texture, within <see cref="Radius"/> of its origin.
/// Like a texture it keeps no data: the window reads it to upload it, and a headless run never does.
/// </summary>
public sealed class Model(string name, Texture texture, Func<Triangles> read)
{
    /// <summary>Every model of the content fits into the default.</summary>
    public float Radius { get; init; } = 1.5f;

    public string Name => name;
    public Texture Texture => texture;

    public Triangles Read() => read();

    /// <summary>The radius after a matrix has scaled the model.</summary>
    public float RadiusAt(in Matrix4x4 place) =>
        Radius * MathF.Sqrt(Math.Max(place.X.LengthSquared(), Math.Max(place.Y.LengthSquared(), place.Z.LengthSquared())));
}
