using Silk.NET.OpenGL;

namespace Brambello.Desktop.Drawing;

/// <summary>One field of a vertex, as a shader takes it.</summary>
/// <param name="Normalized">A byte arrives as 0 to 1, not as 0 to 255.</param>
internal readonly record struct VertexField(int Count, VertexAttribPointerType Type = VertexAttribPointerType.Float, bool Normalized = false)
{
    public static readonly VertexField Bytes = new(4, VertexAttribPointerType.UnsignedByte), Color = Bytes with { Normalized = true };

    public int Size => Count * (Type == VertexAttribPointerType.Float ? sizeof(float) : sizeof(byte));
}

/// <summary>Vertices on the graphics card, and the triangles between them.</summary>
internal sealed unsafe class Mesh<TVertex> : IDisposable where TVertex : unmanaged
{
    private readonly GL gl;
    private readonly uint array, vertexBuffer, indexBuffer;

    /// <param name="fields">The fields of a vertex in their order, without gaps.</param>
    public Mesh(GL gl, ReadOnlySpan<VertexField> fields, ReadOnlySpan<ushort> triangles)
    {
        this.gl = gl;
        array = gl.GenVertexArray();
        vertexBuffer = gl.GenBuffer();
        indexBuffer = gl.GenBuffer();
        IndexCount = triangles.Length;

        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        gl.BufferData(BufferTargetARB.ElementArrayBuffer, triangles, BufferUsageARB.StaticDraw);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        for (int i = 0, offset = 0; i < fields.Length; offset += fields[i++].Size)
        {
            gl.VertexAttribPointer((uint)i, fields[i].Count, fields[i].Type, fields[i].Normalized, (uint)sizeof(TVertex), (void*)offset);
            gl.EnableVertexAttribArray((uint)i);
        }
    }

    public int IndexCount { get; }

    /// <summary>The vertices get new room each time, so nothing waits for a card that still reads the last ones.</summary>
    public void Fill(ReadOnlySpan<TVertex> vertices, BufferUsageARB usage)
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        gl.BufferData(BufferTargetARB.ArrayBuffer, vertices, usage);
    }

    public void Draw(int firstIndex, int count)
    {
        gl.BindVertexArray(array);
        gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedShort, (void*)(firstIndex * sizeof(ushort)));
    }

    public void Dispose()
    {
        gl.DeleteVertexArray(array);
        gl.DeleteBuffer(vertexBuffer);
        gl.DeleteBuffer(indexBuffer);
    }
}
