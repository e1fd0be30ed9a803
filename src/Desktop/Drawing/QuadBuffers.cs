using System.Runtime.InteropServices;
using Brambello.Engine.Drawing;
using Raylib_cs;

namespace Brambello.Desktop.Drawing;

/// <summary>Room on the graphics card for the corners of quads. There are several in turn, as the card may still read the last one.</summary>
internal sealed unsafe class QuadBuffers : IDisposable
{
    /// <summary>As many as 16-bit indices reach.</summary>
    public const int MaxQuads = 16384;

    private const int Float = 0x1406, Byte = 0x1401;

    private readonly uint[] arrays = new uint[3], corners = new uint[3], indices = new uint[3];
    private int turn;

    public QuadBuffers()
    {
        var order = new ushort[MaxQuads * 6];
        ReadOnlySpan<ushort> triangles = [0, 1, 2, 0, 2, 3];
        for (int i = 0; i < order.Length; i++) order[i] = (ushort)(i / 6 * 4 + triangles[i % 6]);

        for (int i = 0; i < arrays.Length; i++)
        {
            Rlgl.EnableVertexArray(arrays[i] = Rlgl.LoadVertexArray());
            corners[i] = Rlgl.LoadVertexBuffer(null, MaxQuads * 4 * sizeof(Vertex), true);
            Attribute(0, 2, Float, false, nameof(Vertex.Position));
            Attribute(1, 2, Float, false, nameof(Vertex.Uv));
            Attribute(2, 4, Byte, true, nameof(Vertex.Color));
            Attribute(3, 4, Byte, false, nameof(Vertex.Burn));
            Attribute(4, 4, Float, false, nameof(Vertex.Inside));
            fixed (ushort* first = order) indices[i] = Rlgl.LoadVertexBufferElement(first, order.Length * sizeof(ushort), false);
            Rlgl.DisableVertexArray();
        }
    }

    /// <summary>Uploads the corners of at most <see cref="MaxQuads"/> quads and makes them the ones to draw.</summary>
    public void Fill(ReadOnlySpan<Vertex> vertices)
    {
        turn = (turn + 1) % arrays.Length;
        Rlgl.EnableVertexArray(arrays[turn]);
        fixed (Vertex* first = vertices) Rlgl.UpdateVertexBuffer(corners[turn], first, vertices.Length * sizeof(Vertex), 0);
    }

    public void Dispose()
    {
        foreach (uint array in arrays) Rlgl.UnloadVertexArray(array);
        foreach (uint buffer in corners) Rlgl.UnloadVertexBuffer(buffer);
        foreach (uint buffer in indices) Rlgl.UnloadVertexBuffer(buffer);
    }

    private static void Attribute(uint index, int count, int type, bool normalized, string field)
    {
        Rlgl.SetVertexAttribute(index, count, type, normalized, sizeof(Vertex), (int)Marshal.OffsetOf<Vertex>(field));
        Rlgl.EnableVertexAttribute(index);
    }
}
