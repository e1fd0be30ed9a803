using System.Runtime.InteropServices;
using Brambello.Engine.Drawing;
using Raylib_cs;
using Model = Brambello.Engine.Drawing.Model;

namespace Brambello.Desktop.Drawing;

/// <summary>Brings models to the graphics card when they are first drawn. They stay while any model is shown.</summary>
internal sealed unsafe class ModelUploads : IDisposable
{
    private const int Float = 0x1406, Byte = 0x1401;

    private readonly Dictionary<Model, (uint Array, uint Corners, uint Indices, int Count)> uploaded = [];

    public void Draw(Model model)
    {
        ref var upload = ref CollectionsMarshal.GetValueRefOrAddDefault(uploaded, model, out bool known);
        if (!known) upload = Upload(model.Read());
        Rlgl.EnableVertexArray(upload.Array);
        Rlgl.DrawVertexArrayElements(0, upload.Count, null);
    }

    public void Dispose()
    {
        foreach (var (array, corners, indices, _) in uploaded.Values)
        {
            Rlgl.UnloadVertexArray(array);
            Rlgl.UnloadVertexBuffer(corners);
            Rlgl.UnloadVertexBuffer(indices);
        }
        uploaded.Clear();
    }

    private static (uint, uint, uint, int) Upload(Triangles triangles)
    {
        uint array = Rlgl.LoadVertexArray(), corners, indices;
        Rlgl.EnableVertexArray(array);
        fixed (ModelVertex* first = triangles.Corners) corners = Rlgl.LoadVertexBuffer(first, triangles.Corners.Length * sizeof(ModelVertex), false);
        ReadOnlySpan<int> counts = [3, 3, 2, 4];
        for (int i = 0, offset = 0; i < counts.Length; offset += counts[i++] * sizeof(float))
        {
            bool isColor = i == counts.Length - 1;
            Rlgl.SetVertexAttribute((uint)i, counts[i], isColor ? Byte : Float, isColor, sizeof(ModelVertex), offset);
            Rlgl.EnableVertexAttribute((uint)i);
        }
        fixed (ushort* first = triangles.Indices) indices = Rlgl.LoadVertexBufferElement(first, triangles.Indices.Length * sizeof(ushort), false);
        return (array, corners, indices, triangles.Indices.Length);
    }
}
