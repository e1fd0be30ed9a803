using System.Numerics;

namespace Brambello.Engine.Drawing;

/// <summary>The vertices of quads, four for each in turn, and their texture coordinates (v = 1 is the top row).</summary>
public sealed record Mesh(Vector2[] Vertices, Vector2[] Uv);

/// <summary>Draws a mesh with one texture.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }
    public Texture? Texture { get; set; }

    protected override void Draw(Canvas canvas, Color color, Look look)
    {
        if (Mesh is not { } mesh || Texture is null)
            return;

        var toScreen = canvas.ToScreen(Node.ToWorld);
        var shift = SharedMaterial.TextureOffset;
        uint packed = color.Packed;
        var vertices = canvas.Quads(Texture, mesh.Vertices.Length / 4);
        for (int i = 0; i < vertices.Length; i++)
        {
            var uv = mesh.Uv[i] + shift;
            canvas.SetVertex(ref vertices[i], toScreen, mesh.Vertices[i], new(uv.X, 1 - uv.Y), packed, look);
        }
    }
}
