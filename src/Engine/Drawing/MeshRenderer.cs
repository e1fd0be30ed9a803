using System.Numerics;

namespace Brambello.Engine.Drawing;

/// <summary>Corners, their places on a texture (v = 1 is its top row), and three corner numbers for each triangle.</summary>
public sealed class Mesh
{
    public Vector3[] Vertices { get; set; } = [];
    public Vector2[] Uv { get; set; } = [];
    public int[] Triangles { get; set; } = [];
}

/// <summary>Draws a mesh with one texture.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }
    public Texture? Texture { get; set; }

    protected override void Draw(Canvas canvas, Color color, Look look)
    {
        if (Mesh is not { Triangles.Length: > 0 } mesh || Texture is null) return;
        var toScreen = canvas.ToScreen(Node.ToWorld);
        uint packed = color.Packed;
        var corners = canvas.Quads(Texture, mesh.Triangles.Length / 3);
        for (int i = 0; i < corners.Length; i++)
        {
            int vertex = mesh.Triangles[i / 4 * 3 + Math.Min(i % 4, 2)];
            var (at, uv) = (mesh.Vertices[vertex], mesh.Uv[vertex] + SharedMaterial.TextureOffset);
            canvas.Corner(ref corners[i], toScreen, new(at.X, at.Y), new(uv.X, 1 - uv.Y), packed, look);
        }
    }
}
