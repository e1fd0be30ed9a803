using SkiaSharp;

namespace Brambello.Engine.Text;

public enum FontRole { Title, Description, Number }

/// <summary>The fonts of the run: three roles for each language, and the page that holds all drawn characters.</summary>
public sealed class Fonts
{
    private static readonly string[] plainFamilies = ["Roboto", "Noto Sans", "Segoe UI", "Helvetica Neue", "Arial", "DejaVu Sans", "Liberation Sans"];

    private readonly Dictionary<(string Language, FontRole Role), Font> fonts = [];
    private Font? system;

    /// <summary>Rises whenever a role may have got another font.</summary>
    public int Version { get; private set; }

    public string Language
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Version++;
        }
    } = "en";

    /// <summary>What a role uses where no font is set: any font of this machine, and behind it the <see cref="Reserve"/>.</summary>
    public Font System => system ??= new("system", [.. Plain, .. Reserve], asksSystem: true);

    /// <summary>Faces that the system font falls back on, so that every offered language can be read on a machine without fonts.</summary>
    public IReadOnlyList<SKTypeface> Reserve
    {
        get;
        set => (field, system, Version) = (value, null, Version + 1);
    } = [];

    private static IEnumerable<SKTypeface> Plain => plainFamilies.Select(f => SKFontManager.Default.MatchFamily(f)).OfType<SKTypeface>().Take(1);

    internal GlyphPage Page => field ??= new();

    /// <summary>The present language's font for a role.</summary>
    public Font this[FontRole role] => fonts.TryGetValue((Language, role), out var font) ? font : System;

    /// <summary>Gives a language another font for a role; null takes it away.</summary>
    public void Set(string language, FontRole role, Font? font)
    {
        if (font is null) fonts.Remove((language, role));
        else fonts[(language, role)] = font;
        Version++;
    }
}
