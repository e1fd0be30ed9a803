using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>The round bold font, for the few pictures that hold letters or digits.</summary>
public sealed class ArtFont(string file)
{
    private readonly Lazy<SKTypeface?> typeface = new(() => File.Exists(file) ? SKTypeface.FromFile(file) : null);

    /// <summary>The text's outline around the point 0, 0. Its capitals are as high as asked. Null without the font.</summary>
    public SKPath? Outline(string text, float height)
    {
        if (typeface.Value is null) return null;
        using var font = new SKFont(typeface.Value, 100);
        font.Size = 100 * height / font.Metrics.CapHeight;
        // Some letters are drawn as strokes that lie over each other; only their common outline counts.
        using var letters = font.GetTextPath(text);
        var path = letters.Simplify();
        path.Transform(SKMatrix.CreateTranslation(-font.MeasureText(text) / 2, height / 2));
        return path;
    }
}
