using System.Numerics;

namespace Brambello.Engine.Drawing;

/// <summary>Makes one model of several.</summary>
public static class ModelMerging
{
    /// <summary>
    /// Joins models that share a texture, each put in its place by a matrix. Their triangles are read only when the merged ones are.
    /// </summary>
    /// <exception cref="ArgumentException">There is no part, or the parts have different textures.</exception>
    public static Model Merge(string name, IReadOnlyList<(Model Model, Matrix4x4 Place)> parts)
    {
        if (parts.DistinctBy(static part => part.Model.Texture).Count() != 1)
            throw new ArgumentException("A model has exactly one texture.", nameof(parts));
        float radius = parts.Max(static part => part.Place.Translation.Length() + part.Model.RadiusAt(part.Place));
        return new(name, parts[0].Model.Texture, () => Join(parts)) { Radius = radius };
    }

    private static Triangles Join(IReadOnlyList<(Model Model, Matrix4x4 Place)> parts)
    {
        var vertices = new List<ModelVertex>();
        var indices = new List<ushort>();
        foreach (var (model, place) in parts)
        {
            var triangles = model.Read();
            int first = vertices.Count;
            if (first + triangles.Vertices.Length > ushort.MaxValue + 1)
                throw new InvalidDataException("The merged model has too many vertices.");

            var forNormals = Matrix4x4.Invert(place, out var inverse) ? Matrix4x4.Transpose(inverse) : Matrix4x4.Identity;
            vertices.AddRange(triangles.Vertices.Select(vertex => vertex with
            {
                Position = Vector3.Transform(vertex.Position, place),
                Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, forNormals)),
            }));
            indices.AddRange(triangles.Indices.Select(index => (ushort)(first + index)));
        }

        return new([.. vertices], [.. indices]);
    }
}
