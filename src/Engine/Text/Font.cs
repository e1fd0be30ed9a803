using SkiaSharp;

namespace Brambello.Engine.Text;

/// <summary>A chain of faces: a character that one lacks comes from the next. It measures without hinting, so a text is as wide in every window.</summary>
public sealed class Font
{
    /// <summary>One character's picture in its face, null for none. <c>Advance</c> is how far it moves the pen at size 1.</summary>
    internal readonly record struct Glyph(SKFont? Face, ushort Index, float Advance);

    /// <summary>Faces are read at this size and scaled: smaller ones come with rounded outlines.</summary>
    internal const float Em = 1024;

    private readonly List<SKFont> faces = [];
    private readonly Dictionary<int, Glyph> glyphs = [];
    private readonly bool asksSystem;

    /// <param name="asksSystem">What no face of the chain has is looked for among the fonts of this machine.</param>
    public Font(string name, IEnumerable<SKTypeface> chain, bool asksSystem = false)
    {
        Name = name;
        this.asksSystem = asksSystem;
        foreach (var typeface in chain) faces.Add(Face(typeface));
        if (faces.Count == 0) faces.Add(Face(SKTypeface.Default));
        CapHeight = faces[0].Metrics.CapHeight is > 0 and var height ? height / Em : 0.7f;
    }

    /// <summary>Reads the chain from font files held in memory.</summary>
    public static Font Read(string name, params ReadOnlySpan<byte[]> files)
    {
        var chain = new List<SKTypeface>();
        foreach (var file in files)
        {
            using var data = SKData.CreateCopy(file);
            if (SKTypeface.FromData(data) is { } typeface) chain.Add(typeface);
            else throw new InvalidDataException($"Font {name}: this is no font file.");
        }
        return new(name, chain);
    }

    public string Name { get; }

    /// <summary>Height of a capital letter at size 1: lines are centred by it.</summary>
    public float CapHeight { get; }

    internal Glyph Find(int rune)
    {
        if (glyphs.TryGetValue(rune, out var glyph)) return glyph;
        var face = faces.Find(f => f.ContainsGlyph(rune)) ?? FromSystem(rune) ?? faces[0];
        ushort index = face.GetGlyph(rune);
        return glyphs[rune] = new(face, index, face.MeasureText([index]) / Em);
    }

    private SKFont? FromSystem(int rune)
    {
        if (!asksSystem || SKFontManager.Default.MatchCharacter(rune) is not { } typeface) return null;
        var face = Face(typeface);
        if (!face.ContainsGlyph(rune)) return null;
        faces.Add(face);
        return face;
    }

    private static SKFont Face(SKTypeface typeface) => new(typeface, Em) { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None };
}
