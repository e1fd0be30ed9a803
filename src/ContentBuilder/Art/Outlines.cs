using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>The outlines of the plain shapes, around the point 0, 0.</summary>
public static class Outlines
{
    public static SKPath? Find(ArtElement shape, SKSize size) => shape.Name switch
    {
        "box" => Box(size, shape.Number("radius", 0)),
        "disc" => Build(path => path.AddOval(Area(size))),
        "star" => Star(size, (int)shape.Number("points", 5), shape.Number("depth", 0.5f), shape.Number("round", 0)),
        "polygon" => Star(size, (int)shape.Number("points", 3), 0, shape.Number("round", 0)),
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

    /// <summary>Corners on an ellipse, the first one at the top. Depth moves the middle of each side inwards.</summary>
    private static SKPath Star(SKSize size, int points, float depth, float round)
    {
        var corners = new List<SKPoint>();
        var count = depth > 0 ? points * 2 : points;
        for (var i = 0; i < count; i++)
        {
            var reach = depth > 0 && i % 2 == 1 ? 1 - depth : 1;
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            corners.Add(new(sin * reach * size.Width / 2, -cos * reach * size.Height / 2));
        }
        return Build(path =>
        {
            if (round == 0)
            {
                path.AddPoly([.. corners], true);
                return;
            }
            var last = corners[^1];
            path.MoveTo((last.X + corners[0].X) / 2, (last.Y + corners[0].Y) / 2);
            for (var i = 0; i < count; i++)
            {
                var (here, next) = (corners[i], corners[(i + 1) % count]);
                path.ArcTo(here, new SKPoint((here.X + next.X) / 2, (here.Y + next.Y) / 2), round);
            }
            path.Close();
        });
    }

    /// <summary>SVG path data on a sheet of 100 x 100 (or <c>sheet</c>) that is stretched to the size.</summary>
    private static SKPath Drawn(ArtElement shape, SKSize size)
    {
        var sheet = shape.Size("sheet", new(100, 100));
        var path = SKPath.ParseSvgPathData(shape.Text("d")) ?? throw shape.Error("the path data can't be read");
        var fit = SKMatrix.CreateTranslation(-sheet.Width / 2, -sheet.Height / 2)
            .PostConcat(SKMatrix.CreateScale(size.Width / sheet.Width, size.Height / sheet.Height));
        path.Transform(fit);
        return path;
    }
}
