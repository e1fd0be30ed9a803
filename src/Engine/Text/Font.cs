using SkiaSharp;

namespace Brambello.Engine.Text;

/// <summary>
/// A chain of faces: a character that one lacks comes from the next, which is opened only then.
/// It measures without hinting, so a text is as wide in every window.
/// </summary>
public sealed class Font
{
    /// <summary>One character's glyph in its face; without a face it is blank. <c>Advance</c> is how far it moves the pen at size 1.</summary>
    internal readonly record struct Glyph(SKFont? Face, ushort Index, float Advance);

    /// <summary>Faces are read at this size and scaled: smaller ones come with rounded outlines.</summary>
    internal const float Em = 1024;

    private const int NoBreakSpace = 0xA0, NarrowNoBreakSpace = 0x202F, EmojiStyle = 0xFE0F;

    private readonly List<SKFont> faces = [];

    /// <summary>The machine's fonts that have helped out before. They are asked first, so that a script keeps to one of them.</summary>
    private readonly List<SKFont> machineFaces = [];

    private readonly Queue<Func<SKTypeface?>> unopened;
    private readonly Dictionary<int, Glyph> glyphs = [];

    public Font(string name, IEnumerable<Func<SKTypeface?>> chain)
    {
        Name = name;
        unopened = new(chain);
        if (OpenNext() is null)
            faces.Add(Face(SKTypeface.Default));
        CapHeight = faces[0].Metrics.CapHeight is > 0 and var height ? height / Em : 0.7f;
    }

    /// <summary>Reads the chain from font files held in memory. The game doesn't use it yet.</summary>
    public static Font Read(string name, params IEnumerable<byte[]> files) =>
        new(name, files.Select(f => (Func<SKTypeface?>)(() => Open(f) ?? throw new InvalidDataException($"Font {name}: this is no font file."))));

    /// <summary>Loads the library that reads fonts, which takes longer than any font does. Any thread may do it.</summary>
    public static void WarmUp() => _ = Face(SKTypeface.Default).Metrics;

    public string Name { get; }

    /// <summary>Height of a capital letter at size 1: lines are centred by it.</summary>
    public float CapHeight { get; }

    /// <summary>The font for characters that its own faces lack. After it come the fonts of this machine.</summary>
    internal Font? Reserve { get; init; }

    /// <summary>Whether it can draw the character without the fonts of this machine. The game doesn't use it yet.</summary>
    public bool Has(int rune) => (FindHere(rune) ?? Reserve?.FindHere(rune)) is not null;

    internal static SKTypeface? Open(byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        return SKTypeface.FromData(data);
    }

    internal Glyph Find(int rune)
    {
        if (glyphs.TryGetValue(rune, out var glyph))
            return glyph;
        return glyphs[rune] = FindHere(rune) ?? Reserve?.FindHere(rune) ?? FindInMachine(rune) ?? Read(faces[0], rune);
    }

    private Glyph? FindHere(int rune)
    {
        // French groups its digits with a narrow space that few fonts have.
        if (rune == NarrowNoBreakSpace)
            rune = NoBreakSpace;
        // Emoji have the text's colour, so the skin tone after one shows no more than the sign that asks for an emoji. Nor does the frame of a key.
        if (rune is (>= 0x1F3FB and <= 0x1F3FF) or 0x20E3)
            rune = EmojiStyle;
        var face = faces.Find(f => f.ContainsGlyph(rune));
        while (face is null && OpenNext() is { } next)
            if (next.ContainsGlyph(rune))
                face = next;
        return face is null ? null : Read(face, rune);
    }

    private Glyph? FindInMachine(int rune)
    {
        var face = machineFaces.Find(f => f.ContainsGlyph(rune));
        if (face is null && OpenFromMachine(rune) is { } found)
            machineFaces.Add(face = found);
        return face is null ? null : Read(face, rune);
    }

    /// <summary>On Linux, Skia matches no character to a font, so all families are asked for it: first their bold faces, which suit the game's fonts.</summary>
    private static SKFont? OpenFromMachine(int rune)
    {
        var machine = SKFontManager.Default;
        string[] families = machine.GetFontFamilies();
        return families.Select(family => machine.MatchFamily(family, SKFontStyle.Bold))
            .Concat(families.Select(family => machine.MatchFamily(family)))
            .Prepend(machine.MatchCharacter(rune))
            .OfType<SKTypeface>()
            .Select(Face)
            .FirstOrDefault(face => face.ContainsGlyph(rune));
    }

    private SKFont? OpenNext()
    {
        while (unopened.TryDequeue(out var open))
            if (open() is { } typeface)
            {
                faces.Add(Face(typeface));
                return faces[^1];
            }

        return null;
    }

    private static Glyph Read(SKFont face, int rune)
    {
        ushort index = face.GetGlyph(rune);
        return new(face, index, face.MeasureText([index]) / Em);
    }

    private static SKFont Face(SKTypeface typeface) => new(typeface, Em) { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None };
}
