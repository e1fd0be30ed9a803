using Brambello.Engine.Drawing;
using Silk.NET.OpenGL;

namespace Brambello.Desktop.Drawing;

/// <summary>Room on the graphics card for the quads of a frame.</summary>
internal sealed class Quads(GL gl) : IDisposable
{
    /// <summary>One upload holds as many quads as 16-bit indices reach.</summary>
    public const int Most = 16384;

    private const int Indices = 6;

    private readonly Mesh<Vertex> mesh = new(gl, [new(2), new(2), VertexField.Color, VertexField.Bytes, new(4)], Triangles());

    /// <summary>Uploads the vertices of at most <see cref="Most"/> quads.</summary>
    public void Fill(ReadOnlySpan<Vertex> vertices) => mesh.Fill(vertices, BufferUsageARB.StreamDraw);

    public void Draw(int first, int count) => mesh.Draw(first * Indices, count * Indices);

    public void Dispose() => mesh.Dispose();

    private static ushort[] Triangles()
    {
        ReadOnlySpan<ushort> quad = [0, 1, 2, 0, 2, 3];
        ushort[] order = new ushort[Most * Indices];
        for (int i = 0; i < order.Length; i++)
            order[i] = (ushort)(i / Indices * 4 + quad[i % Indices]);
        return order;
    }
}
