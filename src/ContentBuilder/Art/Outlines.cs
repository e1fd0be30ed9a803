using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>The outlines of the plain shapes, around the point 0, 0.</summary>
public static class Outlines
{
    public static SKPath? Find(ArtElement shape, SKSize size) => shape.Name switch
    {
        "box" => Box(size, shape.Number("radius", otherwise: 0)),
        "disc" => Build(path => path.AddOval(Area(size))),
        "star" => Star(size, (int)shape.Number("points", 5), shape.Number("depth", 0.5f), shape.Number("round", otherwise: 0)),
        "path" => Drawn(shape, size),
        _ => null,
    };

    public static SKRect Area(SKSize size) => new(-size.Width / 2, -size.Height / 2, size.Width / 2, size.Height / 2);

    public static SKPath Build(Action<SKPathBuilder> draw)
    {
        using var builder = new SKPathBuilder();
        draw(builder);
        return builder.Detach();
    }

    private static SKPath Box(SKSize size, float radius) => Build(path => path.AddRoundRect(Area(size), radius, radius));

    /// <summary>The first ray points upwards. <c>depth</c> is how far the corners between the rays lie inside, from 0 to 1.</summary>
    private static SKPath Star(SKSize size, int points, float depth, float round)
    {
        var corners = new SKPoint[points * 2];
        for (int i = 0; i < corners.Length; i++)
        {
            float reach = i % 2 == 0 ? 1 : 1 - depth;
            var (sin, cos) = MathF.SinCos(i * MathF.PI / points);
            corners[i] = new(sin * reach * size.Width / 2, -cos * reach * size.Height / 2);
        }

        return Build(path =>
        {
            path.MoveTo(Midpoint(corners[^1], corners[0]));
            for (int i = 0; i < corners.Length; i++)
                path.ArcTo(corners[i], Midpoint(corners[i], corners[(i + 1) % corners.Length]), round);
            path.Close();
        });
    }

    private static SKPoint Midpoint(SKPoint one, SKPoint other) => new((one.X + other.X) / 2, (one.Y + other.Y) / 2);

    /// <summary>SVG path data on a sheet of 100 x 100 (or <c>sheet</c>) that is stretched to the size.</summary>
    private static SKPath Drawn(ArtElement shape, SKSize size)
    {
        var sheet = shape.Size("sheet", new(100, 100));
        string data = shape.Text("d");
        var path = SKPath.ParseSvgPathData(data) ?? throw shape.Error($"'{data}' is no path data");
        var fit = SKMatrix.CreateTranslation(-sheet.Width / 2, -sheet.Height / 2)
            .PostConcat(SKMatrix.CreateScale(size.Width / sheet.Width, size.Height / sheet.Height));
        path.Transform(fit);
        return path;
    }
}
