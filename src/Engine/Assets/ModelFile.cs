using System.Runtime.InteropServices;
using Brambello.Engine.Drawing;

namespace Brambello.Engine.Assets;

/// <summary>A model as a file: the length of its vertices in bytes, the vertices, the indices. Its texture has the same name.</summary>
public static class ModelFile
{
    public static byte[] Write(Triangles triangles)
    {
        var vertices = MemoryMarshal.AsBytes(triangles.Vertices.AsSpan());
        return [.. BitConverter.GetBytes(vertices.Length), .. vertices, .. MemoryMarshal.AsBytes(triangles.Indices.AsSpan())];
    }

    public static Triangles Read(ReadOnlySpan<byte> file)
    {
        int end = file.Length < sizeof(int) ? -1 : sizeof(int) + BitConverter.ToInt32(file);
        if (end < sizeof(int) || end > file.Length)
            throw new InvalidDataException("The model is cut off.");

        var vertices = MemoryMarshal.Cast<byte, ModelVertex>(file[sizeof(int)..end]);
        var indices = MemoryMarshal.Cast<byte, ushort>(file[end..]);
        if (vertices.Length <= ushort.MaxValue && indices.ContainsAnyInRange((ushort)vertices.Length, ushort.MaxValue))
            throw new InvalidDataException("A triangle has a vertex that the model lacks.");
        return new([.. vertices], [.. indices]);
    }
}
