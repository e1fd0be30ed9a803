using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>
/// An empty cell beside the board, with the board's rim in it. <c>sides</c> ("LT") and <c>corners</c> ("RB LB") name the
/// neighbours that belong to the board. The light comes from nowhere, for these tiles are also drawn turned. <c>bleed</c>
/// paints a little beyond the cell, so that no seam shows where tiles meet.
/// </summary>
internal static class BoardShore
{
    private const float Beyond = 60;

    public static void Paint(ArtElement shore, SKCanvas canvas, SKSize size, ArtLibrary library)
    {
        string sides = shore.Text("sides", "");
        string[] corners = shore.Text("corners", "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        float reach = shore.Number("reach", 20);
        float radius = shore.Number("radius", 26);
        float width = shore.Number("width", 6);
        float bleed = shore.Number("bleed", otherwise: 0);
        var ground = library.Color(shore.Text("fill"), shore);
        var rim = library.Color(shore.Text("edge"), shore);
        shore.RefuseOthers();

        var cell = Outlines.Area(size);
        var painted = SKRect.Inflate(cell, bleed, bleed);
        using var water = Water(cell, sides, corners, reach, radius);
        using var everything = Outlines.Build(path => path.AddRect(SKRect.Inflate(cell, Beyond, Beyond)));
        using var land = everything.Op(water, SKPathOp.Difference);
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 6);
        using var shade = new SKPaint { IsAntialias = true, Color = library.Color("shade/0.35", shore), MaskFilter = blur };
        using var fill = new SKPaint { IsAntialias = true, Color = ground };
        using var edge = new SKPaint { IsAntialias = true, Color = rim, Style = SKPaintStyle.Stroke, StrokeWidth = width };
        canvas.Save();
        canvas.ClipRect(painted);
        canvas.DrawPath(land, shade);
        canvas.DrawPath(land, fill);
        canvas.DrawPath(water, edge);
        canvas.Restore();
    }

    /// <summary>The cell without a strip along each side of the board and without a quarter disc at each of its corners.</summary>
    private static SKPath Water(SKRect cell, string sides, string[] corners, float reach, float radius)
    {
        float Edge(char side) => sides.Contains(side) ? -reach : Beyond;
        SKPoint Round(char one, char other) => sides.Contains(one) && sides.Contains(other) ? new(radius, radius) : default;

        using var rectangle = new SKRoundRect();
        rectangle.SetRectRadii(
            new(cell.Left - Edge('L'), cell.Top - Edge('T'), cell.Right + Edge('R'), cell.Bottom + Edge('B')),
            [Round('L', 'T'), Round('R', 'T'), Round('R', 'B'), Round('L', 'B')]);
        var water = Outlines.Build(path => path.AddRoundRect(rectangle));
        foreach (string corner in corners)
        {
            var (x, y) = (corner.Contains('L') ? cell.Left : cell.Right, corner.Contains('T') ? cell.Top : cell.Bottom);
            using var land = Outlines.Build(path => path.AddCircle(x, y, reach));
            using var before = water;
            water = before.Op(land, SKPathOp.Difference);
        }

        return water;
    }
}
