using System.Globalization;
using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>Paints the layers of a picture, each over the last. A layer's place is measured from the middle of what holds it, y upwards.</summary>
public sealed class ArtPainter(ArtLibrary library, EmojiPictures emojis, ArtFont font)
{
    private const int DeepestPart = 50;

    private int depth;

    public void PaintAll(IEnumerable<ArtElement> layers, SKCanvas canvas, SKSize size, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        foreach (var layer in layers)
            Paint(layer, canvas, size, blend);
    }

    private void Paint(ArtElement layer, SKCanvas canvas, SKSize outer, SKBlendMode blend)
    {
        var at = layer.Point("at");
        float inset = layer.Number("inset", otherwise: 0) * 2;
        var size = layer.Size("size", new(outer.Width - inset, outer.Height - inset));

        int saved = canvas.Save();
        canvas.Translate(at.X, -at.Y);
        using var effects = Effects(layer, canvas.TotalMatrix.MapRadius(1));
        float alpha = layer.Number("alpha", 1);
        if (effects is not null || alpha < 1 || blend != SKBlendMode.SrcOver || layer.Name == "inside")
        {
            using var paint = new SKPaint { ImageFilter = effects, BlendMode = blend, Color = SKColors.Black.WithAlpha((byte)MathF.Round(alpha * 255)) };
            canvas.SaveLayer(paint);
        }

        canvas.RotateDegrees(-layer.Number("rotate", otherwise: 0));
        if (layer.Flag("flip"))
            canvas.Scale(-1, 1);
        PaintContent(layer, canvas, size);
        canvas.RestoreToCount(saved);
    }

    private void PaintContent(ArtElement layer, SKCanvas canvas, SKSize size)
    {
        switch (layer.Name)
        {
            case "group":
                layer.RefuseOthers();
                PaintAll(layer.Children, canvas, size);
                break;
            case "inside":
                layer.RefuseOthers();
                PaintAll(layer.Children.Take(1), canvas, size);
                PaintAll(layer.Children.Skip(1), canvas, size, SKBlendMode.SrcATop);
                break;
            case "repeat":
                PaintRepeated(layer, canvas, size);
                break;
            case "emoji":
                emojis.Paint(layer, canvas, size, library);
                break;
            case "shore":
                BoardShore.Paint(layer, canvas, size, library);
                break;
            case "text":
                using (var letters = font.Outline(layer.Text("text"), size.Height) ?? throw layer.Error("no installed font has all these letters"))
                    PaintShape(layer, canvas, size, letters);
                break;
            default:
                if (Outlines.Find(layer, size) is { } outline)
                    using (outline)
                        PaintShape(layer, canvas, size, outline);
                else
                    PaintPart(layer, canvas, size);
                break;
        }
    }

    private void PaintRepeated(ArtElement layer, SKCanvas canvas, SKSize size)
    {
        int count = (int)layer.Number("count", 1);
        float turn = layer.Number("turn", otherwise: 0);
        var step = layer.Point("step");
        layer.RefuseOthers();
        for (int i = 0; i < count; i++)
        {
            canvas.Save();
            canvas.Translate(step.X * i, -step.Y * i);
            canvas.RotateDegrees(-turn * i);
            PaintAll(layer.Children, canvas, size);
            canvas.Restore();
        }
    }

    /// <summary>
    /// A part's own attributes are its parameters with their usual values; the element that uses it may set others.
    /// With <c>sheet</c> the part is drawn at that size and then scaled to the one it is used at.
    /// </summary>
    private void PaintPart(ArtElement layer, SKCanvas canvas, SKSize size)
    {
        string name = layer.Name == "use" ? layer.Text("part") : layer.Name;
        var part = library.FindPart(name) ?? throw layer.Error($"no shape or part '{name}'");
        var scope = Scope.Empty.At(layer.Scope.Time);
        foreach (var parameter in part.Attributes())
            if (parameter.Name != "name" && parameter.Name != "sheet")
                scope = scope.With(parameter.Name.LocalName, layer.Text(parameter.Name.LocalName, parameter.Value));
        layer.RefuseOthers();
        if (++depth > DeepestPart)
            throw layer.Error($"the part '{name}' is drawn inside itself");

        var content = new ArtElement(part, scope);
        var sheet = content.Size("sheet", size);
        canvas.Scale(MathF.Min(size.Width / sheet.Width, size.Height / sheet.Height));
        try
        {
            PaintAll(content.Children, canvas, sheet);
        }
        catch (ArtException mistake) when (layer.Quoted(mistake.Message) is { } given)
        {
            // The part is right, but not what it was given.
            throw new ArtException(given, mistake.Message);
        }

        depth--;
    }

    private void PaintShape(ArtElement shape, SKCanvas canvas, SKSize size, SKPath outline)
    {
        string fill = shape.Text("fill", "");
        string edge = shape.Text("edge", "");
        float width = shape.Number("width", 4);
        float puff = shape.Number("puff", otherwise: 0);
        shape.RefuseOthers();

        if (fill.Length > 0)
        {
            using var shader = library.Fill(fill, size, shape);
            using var paint = new SKPaint { IsAntialias = true, Shader = shader, IsDither = true };
            canvas.DrawPath(outline, paint);
        }

        if (puff > 0)
            Puff(canvas, outline, puff);
        if (edge.Length > 0)
        {
            using var shader = library.Fill(edge, size, shape);
            using var paint = new SKPaint
            {
                IsAntialias = true,
                Shader = shader,
                Style = SKPaintStyle.Stroke,
                StrokeWidth = width,
                StrokeJoin = SKStrokeJoin.Round,
                StrokeCap = SKStrokeCap.Round,
            };
            canvas.DrawPath(outline, paint);
        }
    }

    /// <summary>Makes a flat shape look round: light along its upper rim and shade along the lower one.</summary>
    private static void Puff(SKCanvas canvas, SKPath outline, float depth)
    {
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, depth * 0.5f);
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = depth * 1.4f, MaskFilter = blur };
        canvas.Save();
        canvas.ClipPath(outline, SKClipOperation.Intersect, antialias: true);
        foreach (var (color, move) in new[] { (new SKColor(0x20, 0x08, 0x40, 0x58), -0.6f), (SKColors.White.WithAlpha(0x90), 0.6f) })
        {
            canvas.Save();
            canvas.Translate(0, move * depth);
            paint.Color = color;
            canvas.DrawPath(outline, paint);
            canvas.Restore();
        }

        canvas.Restore();
    }

    /// <summary>Outline, shadow and blur, in this order: the shadow falls from the outlined layer.</summary>
    private SKImageFilter? Effects(ArtElement layer, float scale)
    {
        SKImageFilter? filter = null;
        if (layer.Text("outline", "") is { Length: > 0 } outline)
        {
            var (width, color) = Measured(outline, "white", layer);
            SKImageFilter layerItself = null!;
            filter = SKImageFilter.CreateMerge(Grown(width[0], color, scale), layerItself);
        }

        if (layer.Text("shadow", "") is { Length: > 0 } shadow)
        {
            var (numbers, color) = Measured(shadow, "shade/0.4", layer);
            if (numbers.Length != 2)
                throw layer.Error("shadow takes its depth, its softness and perhaps a colour");
            filter = SKImageFilter.CreateDropShadow(0, numbers[0], numbers[1], numbers[1], color, filter);
        }

        if (layer.Number("blur", otherwise: 0) is > 0 and var blur)
            filter = SKImageFilter.CreateBlur(blur, blur, filter);
        return filter;
    }

    /// <summary>The layer's silhouette in one colour, wider on all sides: blurred, then cut off where the blur has faded to a tenth.</summary>
    private static SKImageFilter Grown(float width, SKColor color, float scale)
    {
        byte[] alpha = new byte[256];
        float steepness = width * scale / 0.22f;
        for (int i = 0; i < 256; i++)
            alpha[i] = (byte)Math.Clamp(((i / 255f - 0.1f) * steepness + 0.5f) * 255, 0, 255);
        var cut = SKColorFilter.CreateTable(alpha);
        var paint = SKColorFilter.CreateBlendMode(color, SKBlendMode.SrcIn);
        return SKImageFilter.CreateColorFilter(SKColorFilter.CreateCompose(paint, cut), SKImageFilter.CreateBlur(width / 1.28f, width / 1.28f));
    }

    /// <summary>Numbers and at last, perhaps, a colour: "4,8,red".</summary>
    private (float[] Numbers, SKColor Color) Measured(string text, string color, ArtElement layer)
    {
        var words = text.Split(',').ToList();
        var numbers = new List<float>();
        while (words.Count > 0 && float.TryParse(words[0], CultureInfo.InvariantCulture, out float number))
        {
            numbers.Add(number);
            words.RemoveAt(0);
        }

        if (numbers.Count == 0 || words.Count > 1)
            throw layer.Error($"'{text}' should be numbers and perhaps a colour");
        return ([.. numbers], library.Color(words.Count == 1 ? words[0] : color, layer));
    }
}
