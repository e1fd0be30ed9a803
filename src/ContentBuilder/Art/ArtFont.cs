using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>The round bold font, for the few pictures that hold letters or digits.</summary>
public sealed class ArtFont(string file)
{
    private readonly Lazy<SKTypeface?> typeface = new(() => File.Exists(file) ? SKTypeface.FromFile(file) : null);

    /// <summary>The text's outline around the point 0, 0. Its capitals are as high as asked.</summary>
    public SKPath Outline(string text, float height)
    {
        using var font = new SKFont(typeface.Value ?? throw new FileNotFoundException($"The font is missing: run npm ci in content.", file), 100);
        font.Size = 100 * height / font.Metrics.CapHeight;
        // Some letters are drawn as strokes that lie over each other; only their common outline counts.
        using var letters = font.GetTextPath(text);
        var path = letters.Simplify();
        path.Transform(SKMatrix.CreateTranslation(-font.MeasureText(text) / 2, height / 2));
        return path;
    }
}
