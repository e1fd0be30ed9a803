using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>The round bold fonts, for the few pictures that hold text.</summary>
public sealed class ArtFont(string packageFolder)
{
    /// <summary>A text is drawn in the first that has all its characters.</summary>
    private static readonly string[] files =
    [
        "baloo-2/800ExtraBold/Baloo2_800ExtraBold.ttf", "jua/400Regular/Jua_400Regular.ttf",
        "m-plus-rounded-1c/800ExtraBold/MPLUSRounded1c_800ExtraBold.ttf", "noto-sans-sc/700Bold/NotoSansSC_700Bold.ttf",
    ];

    /// <summary>All atlases share them, one thread at a time.</summary>
    private static readonly Dictionary<string, SKTypeface?> typefaces = [];

    /// <summary>The text's outline around the point 0, 0. Its capitals are as high as asked. Null without a font for it.</summary>
    public SKPath? Outline(string text, float height)
    {
        lock (typefaces)
            return files.Select(Typeface).FirstOrDefault(face => face is not null && Covers(face, text)) is { } found ? Outline(found, text, height) : null;
    }

    private static SKPath Outline(SKTypeface typeface, string text, float height)
    {
        using var font = new SKFont(typeface, 100);
        font.Size = 100 * height / font.Metrics.CapHeight;
        // Some characters are drawn as strokes that lie over each other; only their common outline counts.
        using var letters = font.GetTextPath(text);
        var path = letters.Simplify();
        path.Transform(SKMatrix.CreateTranslation(-font.MeasureText(text) / 2, height / 2));
        return path;
    }

    private static bool Covers(SKTypeface typeface, string text)
    {
        using var font = new SKFont(typeface);
        return font.ContainsGlyphs(text);
    }

    private SKTypeface? Typeface(string file)
    {
        string path = Path.Combine(packageFolder, "@expo-google-fonts", file);
        if (!typefaces.TryGetValue(path, out var typeface))
            typefaces[path] = typeface = File.Exists(path) ? SKTypeface.FromFile(path) : null;
        return typeface;
    }
}
