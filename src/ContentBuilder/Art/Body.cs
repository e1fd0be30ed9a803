using System.Numerics;
using Brambello.Engine.Drawing;

namespace Brambello.ContentBuilder.Art;

public enum BodyKind { Puffed, Turned, Slab, Film }

/// <summary>How a picture becomes a model as wide as one unit. It stands on its origin, or lies around it, and faces -z.</summary>
/// <param name="Depth">How far each side of a puffed body bulges; how deep a slab reaches.</param>
/// <param name="Waist">The straight part between the two sides of a puffed body, which makes walls and roofs.</param>
/// <param name="Grid">Vertices along the width, along the height of a turned body, around a slab.</param>
/// <param name="Side">The colour of a slab's side.</param>
/// <param name="Crossed">A second copy of a puffed body stands across the first, so that a plant is no mere edge from the side.</param>
public sealed record Body(BodyKind Kind, float Depth, float Waist, int Grid, Color Side, bool Crossed)
{
    /// <summary>Null for a picture that stays flat.</summary>
    public static Body? Read(ArtElement picture)
    {
        if (!picture.Has("body"))
            return null;
        if (!Enum.TryParse<BodyKind>(picture.Text("body"), ignoreCase: true, out var kind))
            throw picture.Error("a body is puffed, turned, slab or film");
        if (!Color.TryParse(picture.Text("side", "#00000000"), out var side))
            throw picture.Error("side takes a colour like #c48e5c");
        return new(kind, picture.Number("depth", 0.17f), picture.Number("waist", otherwise: 0), (int)picture.Number("grid", 24), side, picture.Flag("crossed"));
    }

    public Triangles Shape(Silhouette outline) => Kind switch
    {
        BodyKind.Puffed => Puffed(outline),
        BodyKind.Turned => Turned(outline),
        BodyKind.Slab => Slab(outline),
        _ => Film(outline),
    };

    /// <summary>Blown up like a cushion that is sewn along the outline.</summary>
    private Triangles Puffed(Silhouette outline)
    {
        const float haste = 1.7f; // steps longer than asked for settle in far fewer rounds; from 2 on they never would
        var (columns, rows, foot) = (Grid + 3, (int)(Grid * outline.Size.Y) + 4, outline.Rows().Foot);
        Vector2 Place(int at) => new Vector2(at % columns - 1, at / columns - 1) / Grid;
        bool[] inside = [.. Enumerable.Range(0, columns * rows).Select(at => outline.Covers(Place(at)))];
        Vector2 Seam(int from, int to) => inside[from] ? outline.FirstOn(Place(to), Place(from)) : outline.FirstOn(Place(from), Place(to));

        // Even pressure under a skin that is held at the seam itself, not at the next grid point: that would leave ribs.
        int[] around = [-1, 1, -columns, columns], free = [.. Enumerable.Range(0, inside.Length).Where(at => inside[at])];
        var (bulge, held) = (new float[inside.Length], new float[inside.Length]);
        foreach (int at in free)
            held[at] = around.Sum(step => inside[at + step] ? 1 : 1 / Math.Max(0.02f, Vector2.Distance(Place(at), Seam(at, at + step)) * Grid));
        for (int round = 0; round < Grid * 4; round++)
            foreach (int at in free)
                bulge[at] += haste * ((bulge[at - 1] + bulge[at + 1] + bulge[at - columns] + bulge[at + columns] + 1) / held[at] - bulge[at]);
        float most = bulge.Max();

        ModelVertex Vertex((Vector2 Place, float Bulge) point, int side) => new(
            new(point.Place.X - 0.5f, foot - point.Place.Y, side * (Waist / 2 + Depth * MathF.Sqrt(point.Bulge / most))),
                default, point.Place / outline.Size);
        var list = new TriangleList();
        for (int at = 0; at < inside.Length - columns - 1; at++)
        {
            int[] cell = [at, at + columns, at + columns + 1, at + 1, at];
            List<(Vector2 Place, float Bulge)> face = [];
            for (int i = 0; i < 4; i++)
            {
                if (inside[cell[i]])
                    face.Add((Place(cell[i]), bulge[cell[i]]));
                if (inside[cell[i]] != inside[cell[i + 1]])
                    face.Add((Seam(cell[i], cell[i + 1]), 0));
            }

            list.Add([.. face.Select(point => Vertex(point, -1))]);
            list.Add([.. face.Select(point => Vertex(point, 1)).Reverse()]);
            for (int i = 0; i < face.Count && Waist > 0; i++)
                if ((face[i], face[(i + 1) % face.Count]) is ({ Bulge: 0 } from, { Bulge: 0 } to))
                    list.Add(Vertex(to, -1), Vertex(from, -1), Vertex(from, 1), Vertex(to, 1));
        }

        var body = list.Finish(smoothing: Waist > 0 ? 1 : 2);
        return Crossed ? WithCopyAcross(body) : body;
    }

    private static Triangles WithCopyAcross(Triangles body)
    {
        static Vector3 Across(Vector3 way) => new(way.Z, way.Y, -way.X);
        int count = body.Vertices.Length;
        return new(
            [.. body.Vertices, .. body.Vertices.Select(static vertex => vertex with { Position = Across(vertex.Position), Normal = Across(vertex.Normal) })],
            [.. body.Indices, .. body.Indices.Select(index => (ushort)(index + count))]);
    }

    /// <summary>Turned around its upright middle like a piece on a lathe: trees, mushrooms, balls.</summary>
    private Triangles Turned(Silhouette outline)
    {
        const int around = 14;
        const float paintedShare = 0.7f; // the picture's own light on its rim would be drawn out into stripes
        var (top, foot) = outline.Rows();
        ModelVertex Vertex(int row, int step)
        {
            float share = (float)row / Grid, y = float.Lerp(top, foot, (share + (1 - MathF.Cos(share * MathF.PI)) / 2) / 2);
            float radius = row == 0 || row == Grid ? 0 : 0.5f - outline.FirstOn(new(0, y), new(0.5f, y)).X;
            var (sin, cos) = MathF.SinCos(step % around * MathF.Tau / around);
            return new(new(radius * cos, foot - y, radius * sin), default, new Vector2(0.5f + radius * cos * paintedShare, y) / outline.Size);
        }

        var list = new TriangleList();
        for (int row = 0; row < Grid; row++)
            for (int step = 0; step < around; step++)
                list.Add(Vertex(row, step), Vertex(row + 1, step), Vertex(row + 1, step + 1), Vertex(row, step + 1));
        return list.Finish(smoothing: 0);
    }

    /// <summary>Lies flat, with a round lip and a side below it. All of its outline must be seen from its middle.</summary>
    private Triangles Slab(Silhouette outline)
    {
        var middle = outline.Size / 2;
        (float Out, float Down, bool IsSide)[] rings =
            [(-0.7f, 0, false), (-0.4f, 0, false), (-0.12f, 0.08f, false), (0, 0.26f, false), (-0.04f, 0.42f, false),
                (-0.14f, 0.44f, true), (-0.04f, 0.75f, true), (0.1f, 1.05f, true)];
        ModelVertex Lying(Vector2 place, float down, uint color) =>
            new(new(place.X - middle.X, -down, middle.Y - place.Y), default, place / outline.Size, color);
        var ways = Enumerable.Range(0, Grid).Select(step => Vector2.Transform(Vector2.UnitX, Matrix3x2.CreateRotation(-step * MathF.Tau / Grid))).ToArray();
        var rim = ways.Select(way => outline.FirstOn(middle + way * middle.Length(), middle)).ToArray();
        ModelVertex Vertex(int ring, int step) =>
            Lying(rim[step % Grid] + ways[step % Grid] * rings[ring].Out * Depth, rings[ring].Down * Depth, rings[ring].IsSide ? Side.Packed : 0);
        var list = new TriangleList();
        for (int step = 0; step < Grid; step++)
        {
            list.Add(Lying(middle, down: 0, color: 0), Vertex(0, step), Vertex(0, step + 1));
            for (int ring = 1; ring < rings.Length; ring++)
                list.Add(Vertex(ring - 1, step), Vertex(ring, step), Vertex(ring, step + 1), Vertex(ring - 1, step + 1));
        }

        return list.Finish(smoothing: 0);
    }

    /// <summary>The whole picture, lying flat.</summary>
    private static Triangles Film(Silhouette outline)
    {
        ModelVertex Vertex(float u, float v) => new(new(u - 0.5f, 0, (0.5f - v) * outline.Size.Y), default, new(u, v));
        var list = new TriangleList();
        list.Add(Vertex(0, 0), Vertex(0, 1), Vertex(1, 1), Vertex(1, 0));
        return list.Finish(smoothing: 0);
    }
}
