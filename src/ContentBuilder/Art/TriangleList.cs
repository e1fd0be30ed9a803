using System.Numerics;
using Brambello.Engine.Drawing;

namespace Brambello.ContentBuilder.Art;

/// <summary>Gathers the faces of a body. Vertices that are alike become one, and get the mean normal of their faces.</summary>
public sealed class TriangleList
{
    private readonly Dictionary<ModelVertex, int> numbers = [];
    private readonly List<ModelVertex> vertices = [];
    private readonly List<int> indices = [];

    /// <summary>Adds a convex face, counter-clockwise as seen from outside.</summary>
    public void Add(params ReadOnlySpan<ModelVertex> face)
    {
        for (int i = 2; i < face.Length; i++)
            indices.AddRange([Number(face[0]), Number(face[i - 1]), Number(face[i])]);
    }

    /// <param name="smoothing">How often each vertex's normal is evened out with those around it.</param>
    public Triangles Finish(int smoothing)
    {
        var normals = new Vector3[vertices.Count];
        for (int round = 0; round <= smoothing; round++)
        {
            var sums = new Vector3[vertices.Count];
            for (int i = 0; i < indices.Count; i += 3)
            {
                var (a, b, c) = (indices[i], indices[i + 1], indices[i + 2]);
                var face = round > 0
                    ? normals[a] + normals[b] + normals[c]
                    : Vector3.Cross(vertices[c].Position - vertices[a].Position, vertices[b].Position - vertices[a].Position);
                foreach (int vertex in (ReadOnlySpan<int>)[a, b, c])
                    sums[vertex] += face;
            }

            normals = [.. sums.Select(static sum => sum.LengthSquared() > 0 ? Vector3.Normalize(sum) : Vector3.UnitY)];
        }

        return new([.. vertices.Select((vertex, i) => vertex with { Normal = normals[i] })], [.. indices.Select(static index => (ushort)index)]);
    }

    private int Number(ModelVertex vertex)
    {
        if (numbers.TryAdd(vertex, vertices.Count))
            vertices.Add(vertex);
        return numbers[vertex];
    }
}
