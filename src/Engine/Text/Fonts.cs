using Brambello.Engine.Assets;
using SkiaSharp;

namespace Brambello.Engine.Text;

public enum FontRole { Title, Description, Number }

/// <summary>The fonts of the run: three roles for each language, and the page that holds all drawn characters.</summary>
public sealed class Fonts
{
    private static readonly string[] plainFamilies = ["Roboto", "Noto Sans", "Segoe UI", "Helvetica Neue", "Arial", "DejaVu Sans", "Liberation Sans"];

    private readonly Dictionary<(string Language, FontRole Role), Font> fonts = [];
    private readonly Dictionary<string, SKTypeface?> opened = [];
    private Font? system;

    /// <summary>Rises whenever a role may have got another font.</summary>
    public int Version { get; private set; }

    public string Language
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Version++;
        }
    } = "en";

    /// <summary>What a role uses where no font is set: a plain font of this machine, and what that lacks from the <see cref="Reserve"/>.</summary>
    public Font System => system ??= new("system", [PlainTypeface]) { Reserve = Reserve };

    /// <summary>The fallback of the system's font and of all that are loaded from now on, so that every offered language can be read on any machine.</summary>
    public Font? Reserve
    {
        get;
        set => (field, system, Version) = (value, null, Version + 1);
    }

    internal GlyphPage Page => field ??= new();

    /// <summary>The present language's font for a role.</summary>
    public Font this[FontRole role] => fonts.TryGetValue((Language, role), out var font) ? font : System;

    /// <summary>Gives a language another font for a role; null takes it away.</summary>
    public void Set(string language, FontRole role, Font? font)
    {
        if (font is null)
            fonts.Remove((language, role));
        else
            fonts[(language, role)] = font;
        Version++;
    }

    /// <summary>A chain of packed fonts by their names, null when the first is missing. All chains share what is opened.</summary>
    public Font? Load(AssetLibrary assets, params IReadOnlyList<string> names)
    {
        if (names.Count == 0 || !assets.Has(AssetKind.Font, names[0]))
            return null;
        return new(names[0], names.Select(name => (Func<SKTypeface?>)(() => Open(assets, name)))) { Reserve = Reserve };
    }

    private SKTypeface? Open(AssetLibrary assets, string name)
    {
        if (opened.TryGetValue(name, out var typeface))
            return typeface;
        return opened[name] = assets.Bytes(AssetKind.Font, name) is { } file ? Font.Open(file) : null;
    }

    private static SKTypeface? PlainTypeface() => plainFamilies.Select(f => SKFontManager.Default.MatchFamily(f)).FirstOrDefault(t => t is not null);
}
