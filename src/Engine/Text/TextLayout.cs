using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Text;

/// <summary>What happens to a text that does not fit its box.</summary>
public enum Overflow
{
    /// <summary>The characters get smaller.</summary>
    Shrink,

    /// <summary>What does not fit is left out.</summary>
    Clamp,

    /// <summary>The box takes the size of the text, which breaks only at line feeds.</summary>
    ResizeFreely,

    /// <summary>The box keeps its width and grows down.</summary>
    ResizeHeight,
}

public enum TextEffect { None, Shadow, Outline }

/// <summary>
/// A text in a box. Whatever is asked after a change is right at once: sizes are in units and never depend on the window.
/// <c>[rrggbb]</c> colours what follows and <c>[-]</c> ends that; any other bracket is printed.
/// </summary>
public sealed class TextLayout
{
    private struct Letter
    {
        public int Rune;

        /// <summary>Where it stands in the text.</summary>
        public int Index;

        public LineBreak BreakBefore;
        public string? Link;
        public Font.Glyph Glyph;
        public uint? Tint;
        public Vector2 Pen;
        public GlyphPage.Place Fill, Rim;
    }

    private readonly record struct Line(int First, int End, float Width);

    /// <summary>Room between two lines, as a part of the font size.</summary>
    private const float LineGap = 0.2f;

    private const int LargestPixels = 400;

    /// <summary>A phrase of more letters is parted where its line ends. For a shorter one the text would rather shrink.</summary>
    private const int LongestPhrase = 10;

    /// <summary>A packed blue.</summary>
    private const uint LinkColor = 0xd9731a;

    private readonly List<Letter> letters = [];
    private readonly List<Line> lines = [];
    private readonly Fonts fonts = Run.Of<Fonts>();
    private bool parsed, arranged, isWhole;
    private (int Pixels, int Outline, int Epoch) placed;
    private Vector2 size, printed;
    private float printedFontSize;

    public string Text { get; set => Change(ref field, value ?? "", reparse: true); } = "";

    /// <summary>Null takes the system's font.</summary>
    public Font? Font { get; set => Change(ref field, value, reparse: true); }

    public float FontSize { get; set => Change(ref field, Math.Max(1, value)); } = 30;

    /// <summary>Off, brackets are always printed.</summary>
    public bool Markup { get; set => Change(ref field, value, reparse: true); } = true;

    /// <summary>On, <c>[url=address]text[/url]</c> is a link in <see cref="LinkColor"/>.</summary>
    public bool Links { get; set => Change(ref field, value, reparse: true); }

    /// <summary>Only so many letters are drawn; all keep their places.</summary>
    public int ShownLetters { get; set; } = int.MaxValue;

    /// <summary>Marks are no letters.</summary>
    public int LetterCount { get { Arrange(); return letters.Count; } }

    public Overflow Overflow { get; set => Change(ref field, value); }

    /// <summary>The box that the text has to keep to, as far as <see cref="Overflow"/> lets it. 0 sets no limit.</summary>
    public Vector2 Box { get; set => Change(ref field, value); }

    /// <summary>0 for any number; with 1 the text is never wrapped.</summary>
    public int MaxLines { get; set => Change(ref field, value); }

    /// <summary>Added between characters and between lines.</summary>
    public Vector2 Spacing { get; set => Change(ref field, value); }

    /// <summary>Where the lines stand in the box: (0, 0) is bottom left, (0.5, 0.5) the middle, (1, 1) top right.</summary>
    public Vector2 Align { get; set => Change(ref field, value); } = new(0.5f, 0.5f);

    public TextEffect Effect { get; set; }
    public Color EffectColor { get; set; } = Color.Black;

    /// <summary>How far a shadow falls right and down, or how wide an outline is; one with the larger Y reaches further down.</summary>
    public Vector2 EffectDistance { get; set; } = Vector2.One;

    /// <summary>The box after the text had its say.</summary>
    public Vector2 Size { get { Arrange(); return size; } }

    /// <summary>What the characters themselves take.</summary>
    public Vector2 PrintedSize { get { Arrange(); return printed; } }

    /// <summary>Below <see cref="FontSize"/> when the text had to shrink.</summary>
    public float PrintedFontSize { get { Arrange(); return printedFontSize; } }

    public int LineCount { get { Arrange(); return lines.Count; } }

    /// <summary>False when letters had to be left out, or a word had to be cut in two.</summary>
    public bool IsWhole { get { Arrange(); return isWhole; } }

    /// <summary>What one of the lines prints.</summary>
    public string LineText(int line)
    {
        Arrange();
        return string.Concat(letters[lines[line].First..lines[line].End].Select(l => new Rune(l.Rune).ToString()));
    }

    /// <summary>The address of the link at a point, counted from the bottom left of the box.</summary>
    public string? LinkAt(Vector2 point)
    {
        Arrange();
        for (int row = 0; row < lines.Count; row++)
        {
            if (Math.Abs(point.Y - MiddleOf(row)) > Pitch / 2) continue;
            for (int i = lines[row].First; i < lines[row].End; i++)
                if (point.X >= letters[i].Pen.X && point.X < letters[i].Pen.X + Step(i, printedFontSize)) return letters[i].Link;
        }
        return null;
    }

    /// <summary>Where a caret before this character of the text stands: half way up its line, counted from the bottom left of the box.</summary>
    public Vector2 PlaceOf(int index)
    {
        Arrange();
        if (lines.Count == 0) return new(size.X * Align.X, (size.Y - FontSize) * Align.Y + FontSize / 2);
        int row = lines.Count - 1;
        while (row > 0 && IndexOf(lines[row].First) > index) row--;
        var line = lines[row];
        float x = (size.X - line.Width) * Align.X;
        for (int i = line.First; i < line.End && letters[i].Index < index; i++) x += Step(i, printedFontSize);
        return new(x, MiddleOf(row));
    }

    /// <summary>The place in the text for a caret that is nearest to a point.</summary>
    public int IndexAt(Vector2 point)
    {
        Arrange();
        if (lines.Count == 0) return 0;
        var line = lines[Math.Clamp((int)MathF.Round((MiddleOf(0) - point.Y) / Pitch), 0, lines.Count - 1)];
        int i = line.First;
        while (i < line.End && point.X > letters[i].Pen.X + Step(i, printedFontSize) / 2) i++;
        return IndexOf(i);
    }

    private int IndexOf(int letter) => letter < letters.Count ? letters[letter].Index : Text.Length;

    private float Pitch => printedFontSize + Gap(printedFontSize);

    private float MiddleOf(int row) => (size.Y - printed.Y) * Align.Y + printed.Y - printedFontSize / 2 - row * Pitch;

    /// <summary>Draws the text with the pivot of its box (as fractions from the bottom left) at the object's own origin.</summary>
    public void Draw(Canvas canvas, in Matrix4x4 toWorld, Vector2 pivot, Color color, Look look = default)
    {
        Arrange();
        if (letters.Count == 0 || color.A <= 0) return;
        var toScreen = canvas.ToScreen(toWorld);
        float pixelsPerUnit = Place(canvas, Zoom(toScreen));
        var corner = -pivot * size;
        if (Effect != TextEffect.None)
        {
            uint rim = (EffectColor with { A = EffectColor.A * color.A }).Packed;
            if (Effect == TextEffect.Shadow)
                DrawLetters(canvas, toScreen, corner + new Vector2(EffectDistance.X, -EffectDistance.Y), pixelsPerUnit, rim, look, shade: true);
            else
            {
                float reach = EffectDistance.Y - EffectDistance.X;
                if (reach > 0) DrawLetters(canvas, toScreen, corner - new Vector2(0, reach), pixelsPerUnit, rim, look, shade: true);
                DrawLetters(canvas, toScreen, corner, pixelsPerUnit, rim, look, shade: true);
            }
        }
        DrawLetters(canvas, toScreen, corner, pixelsPerUnit, color.Packed, look, shade: false);
    }

    private void DrawLetters(Canvas canvas, in Matrix3x2 toScreen, Vector2 corner, float pixelsPerUnit, uint color, Look look, bool shade)
    {
        var texture = fonts.Page.Texture;
        var all = CollectionsMarshal.AsSpan(letters);
        foreach (var line in lines)
            foreach (ref var letter in all[line.First..Math.Clamp(ShownLetters, line.First, line.End)])
            {
                ref var place = ref shade ? ref letter.Rim : ref letter.Fill;
                if (place.IsBlank) continue;
                var pen = corner + letter.Pen;
                uint own = !shade && letter.Tint is { } tint ? tint | color & 0xff000000 : color;
                canvas.Quad(texture, toScreen, place.Box / pixelsPerUnit + new Vector4(pen, pen.X, pen.Y), place.Uv, own, look);
            }
    }

    /// <summary>How much larger than itself the text is shown, in steps of two: an opening window must not draw all characters anew in each frame.</summary>
    private static float Zoom(in Matrix3x2 toScreen)
    {
        float scale = new Vector2(toScreen.M21, toScreen.M22).Length();
        return scale > 1.42f ? MathF.Pow(2, MathF.Round(MathF.Log2(scale))) : 1;
    }

    /// <summary>Finds the pictures of all letters for this window and returns how many of their pixels make a unit.</summary>
    private float Place(Canvas canvas, float zoom)
    {
        int pixels = Math.Clamp((int)MathF.Round(printedFontSize * canvas.PixelsPerUnit * zoom), 1, LargestPixels);
        float scale = pixels / printedFontSize;
        int outline = Effect == TextEffect.Outline ? Math.Max(1, (int)MathF.Round(EffectDistance.X * scale * 2)) : 0;
        var page = fonts.Page;
        int epoch = page.Epoch;
        for (int tries = 0; placed != (pixels, outline, page.Epoch) && tries < 3; tries++) // the page may begin anew on the way
        {
            placed = (pixels, outline, page.Epoch);
            foreach (ref var letter in CollectionsMarshal.AsSpan(letters))
            {
                letter.Fill = page.Find(letter.Glyph, pixels, 0);
                letter.Rim = outline == 0 ? letter.Fill : page.Find(letter.Glyph, pixels, outline);
            }
        }
        if (page.Epoch != epoch) canvas.IsVoid = true;
        return scale;
    }

    private void Change<T>(ref T field, T value, bool reparse = false)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        arranged = false;
        if (reparse) parsed = false;
    }

    private void Parse()
    {
        parsed = true;
        placed = default;
        letters.Clear();
        var font = Font ?? fonts.System;
        var tints = new TintStack();
        string? link = null;
        for (int i = 0; i < Text.Length;)
        {
            if (Links && ReadLink(Text.AsSpan(i), ref link) is > 0 and int markLength)
            {
                i += markLength;
                continue;
            }
            if (Markup && tints.Read(Text.AsSpan(i)) is > 0 and int length)
            {
                i += length;
                continue;
            }
            Rune.DecodeFromUtf16(Text.AsSpan(i), out var rune, out int used);
            i += used;
            if (rune.Value == '\r') continue;
            letters.Add(new()
            {
                Rune = rune.Value,
                Index = i - used,
                Link = link,
                Glyph = rune.Value is '\n' or 0x200B ? default : font.Find(rune.Value == '\t' ? ' ' : rune.Value),
                Tint = tints.Current ?? (link is null ? null : LinkColor),
            });
        }
        MarkBreaks();
    }

    private void MarkBreaks()
    {
        bool isJapanese = letters.Exists(static letter => LineBreaks.IsKana(letter.Rune));
        var all = CollectionsMarshal.AsSpan(letters);
        for (int i = 1; i < all.Length; i++)
            all[i].BreakBefore = LineBreaks.Between(RuneAt(i - 2), RuneAt(i - 1), RuneAt(i), RuneAt(i + 1), isJapanese);
    }

    private int RuneAt(int letter) => letter >= 0 && letter < letters.Count ? letters[letter].Rune : 0;

    /// <summary>How many characters the start or the end of a link takes here, or 0 if there is neither.</summary>
    private static int ReadLink(ReadOnlySpan<char> text, ref string? link)
    {
        const string Start = "[url=", End = "[/url]";
        if (text.StartsWith(End))
        {
            link = null;
            return End.Length;
        }
        int close = text.StartsWith(Start) ? text.IndexOf(']') : -1;
        if (close > 0) link = text[Start.Length..close].ToString();
        return close + 1;
    }

    private void Arrange()
    {
        if (arranged) return;
        if (!parsed) Parse();
        arranged = true;
        placed = default;
        bool wraps = Overflow != Overflow.ResizeFreely && MaxLines != 1 && Box.X > 0;
        printedFontSize = FontSize;
        if (!Break(FontSize, wraps) && Overflow == Overflow.Shrink)
        {
            float fits = 1, tooLarge = MathF.Ceiling(FontSize);
            while (tooLarge - fits > 1)
            {
                float middle = MathF.Floor((fits + tooLarge) / 2);
                if (Break(middle, wraps)) fits = middle;
                else tooLarge = middle;
            }
            printedFontSize = fits;
            Break(fits, wraps);
        }
        if (Overflow == Overflow.Clamp) Clamp();
        size = Overflow switch
        {
            Overflow.ResizeFreely => printed,
            Overflow.ResizeHeight => new(Box.X > 0 ? Box.X : printed.X, printed.Y),
            _ => new(Box.X > 0 ? Box.X : printed.X, Box.Y > 0 ? Box.Y : printed.Y),
        };
        PlacePens();
    }

    /// <summary>Cuts the text into lines at this size; false when it does not fit the box, or only with a word cut in two.</summary>
    private bool Break(float fontSize, bool wraps)
    {
        lines.Clear();
        float limit = wraps ? Box.X + 0.01f : float.PositiveInfinity;
        isWhole = true;
        int first = 0, lastBreak = 0;
        float width = 0;
        for (int i = 0; i < letters.Count; i++)
        {
            int rune = letters[i].Rune;
            if (rune == '\n')
            {
                End(i, fontSize, first, wrapped: false);
                (first, lastBreak, width) = (i + 1, i + 1, 0);
                continue;
            }
            if (i > first && letters[i].BreakBefore == LineBreak.Allowed) lastBreak = i;
            width += Step(i, fontSize);
            if (i == first || LineBreaks.IsSpace(rune) || width - Spacing.X * fontSize / FontSize <= limit) continue;
            if (lastBreak == first) lastBreak = BreakAtNeed(first, i);
            End(lastBreak, fontSize, first, wrapped: true);
            (first, i, width) = (lastBreak, lastBreak - 1, 0);
        }
        if (letters.Count > 0) End(letters.Count, fontSize, first, wrapped: false);
        MeasureLines(fontSize);
        return isWhole && (MaxLines == 0 || lines.Count <= MaxLines)
            && (Box.X <= 0 || printed.X <= Box.X + 0.01f) && (Box.Y <= 0 || printed.Y <= Box.Y + 0.01f);
    }

    /// <summary>Where to end a line that has no good place for it, before the letter that is too much.</summary>
    private int BreakAtNeed(int first, int tooMuch)
    {
        int end = tooMuch;
        while (end > first && letters[end].BreakBefore == LineBreak.Never) end--;
        isWhole &= end - first >= LongestPhrase;
        return end > first ? end : tooMuch;
    }

    private void End(int end, float fontSize, int first, bool wrapped)
    {
        if (wrapped) while (end > first && LineBreaks.IsSpace(letters[end - 1].Rune)) end--;
        float width = 0;
        for (int i = first; i < end; i++) width += Step(i, fontSize);
        if (end > first) width -= Spacing.X * fontSize / FontSize;
        lines.Add(new(first, end, width));
    }

    private float Step(int letter, float fontSize) => (letters[letter].Glyph.Advance + Spacing.X / FontSize) * fontSize;

    private void MeasureLines(float fontSize)
    {
        printed = default;
        foreach (var line in lines) printed.X = Math.Max(printed.X, line.Width);
        if (lines.Count > 0) printed.Y = lines.Count * fontSize + (lines.Count - 1) * Gap(fontSize);
    }

    private float Gap(float fontSize) => (LineGap + Spacing.Y / FontSize) * fontSize;

    private void Clamp()
    {
        int most = MaxLines > 0 ? MaxLines : int.MaxValue;
        if (Box.Y > 0) most = Math.Min(most, Math.Max(1, (int)((Box.Y + Gap(FontSize) + 0.01f) / (FontSize + Gap(FontSize)))));
        isWhole &= lines.Count <= most && (Box.X <= 0 || printed.X <= Box.X + 0.01f);
        if (lines.Count > most) lines.RemoveRange(most, lines.Count - most);
        for (int i = 0; i < lines.Count && Box.X > 0; i++)
        {
            var (first, end, width) = lines[i];
            while (width > Box.X + 0.01f && end > first) width -= Step(--end, FontSize);
            lines[i] = new(first, end, width);
        }
        MeasureLines(FontSize);
    }

    private void PlacePens()
    {
        var font = Font ?? fonts.System;
        var all = CollectionsMarshal.AsSpan(letters);
        float middle = MiddleOf(0);
        foreach (var line in lines)
        {
            var pen = new Vector2((size.X - line.Width) * Align.X, middle - font.CapHeight * printedFontSize / 2);
            for (int i = line.First; i < line.End; i++)
            {
                all[i].Pen = pen;
                pen.X += Step(i, printedFontSize);
            }
            middle -= Pitch;
        }
    }
}
