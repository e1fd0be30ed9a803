using System.Numerics;
using System.Runtime.InteropServices;

namespace Brambello.Engine.Text;

/// <summary>A line holds the characters from <paramref name="First"/> up to the one before <paramref name="End"/>.</summary>
internal readonly record struct TextLine(int First, int End, float Width);

/// <summary>The settings of a <see cref="TextLayout"/> that decide where its lines end.</summary>
internal readonly record struct TextFormat(float FontSize, Vector2 Spacing, Vector2 Box, int MaxLines, Overflow Overflow, bool IsCentred)
{
    public bool Wraps => Overflow != Overflow.ResizeFreely && MaxLines != 1 && Box.X > 0;
}

/// <summary>Breaks characters into lines, and shrinks or cuts them to fit their box.</summary>
internal sealed class TextLines(List<Letter> letters)
{
    /// <summary>The room between two lines is this part of the font size.</summary>
    private const float LineGap = 0.2f;

    /// <summary>A phrase of more characters is parted where its line ends. For a shorter one the text would rather shrink.</summary>
    private const int LongestPhrase = 10;

    private const float Epsilon = 0.01f;

    private readonly List<TextLine> lines = [];
    private TextFormat format;

    /// <summary>How many lines end within a phrase, for want of a better place.</summary>
    private int partedPhrases;

    public int Count => lines.Count;

    public ReadOnlySpan<TextLine> All => CollectionsMarshal.AsSpan(lines);

    /// <summary>The size at which the characters are printed. It is below the format's when they had to shrink.</summary>
    public float FontSize { get; private set; }

    /// <summary>The room that the lines take together.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>False when characters had to be left out, or a word had to be cut in two.</summary>
    public bool IsWhole { get; private set; }

    /// <summary>The distance from one line to the next.</summary>
    public float Pitch => FontSize + Gap;

    private float Gap => (LineGap + format.Spacing.Y / format.FontSize) * FontSize;

    private float LetterSpacing => format.Spacing.X * FontSize / format.FontSize;

    private bool FitsWidth => format.Box.X <= 0 || Size.X <= format.Box.X + Epsilon;

    private bool FitsHeight => format.Box.Y <= 0 || Size.Y <= format.Box.Y + Epsilon;

    private bool Fits => IsWhole && FitsWidth && FitsHeight && (format.MaxLines == 0 || Count <= format.MaxLines);

    public TextLine this[int row] => lines[row];

    /// <summary>Returns how far a character moves the pen.</summary>
    public float Advance(int letter) => (letters[letter].Glyph.Advance + format.Spacing.X / format.FontSize) * FontSize;

    public void Fit(in TextFormat format)
    {
        this.format = format;
        Break(format.FontSize);
        if (format.Overflow == Overflow.Shrink && !Fits)
            Shrink();
        if (format.Overflow == Overflow.Clamp)
            Clamp();
        if (format is { Wraps: true, IsCentred: true } && Count > 1 && IsWhole)
            Balance();
    }

    /// <summary>Finds the largest whole font size that fits, by bisection.</summary>
    private void Shrink()
    {
        float fitting = 1, tooLarge = MathF.Ceiling(format.FontSize);
        while (tooLarge - fitting > 1)
        {
            Break(MathF.Floor((fitting + tooLarge) / 2));
            if (Fits)
                fitting = FontSize;
            else
                tooLarge = FontSize;
        }

        Break(fitting);
    }

    /// <summary>Leaves out the lines and the characters that reach beyond the box.</summary>
    private void Clamp()
    {
        var box = format.Box;
        int most = format.MaxLines > 0 ? format.MaxLines : int.MaxValue;
        if (box.Y > 0)
            most = Math.Min(most, Math.Max(1, (int)((box.Y + Gap + Epsilon) / Pitch)));
        IsWhole &= Count <= most && FitsWidth;
        if (Count > most)
            lines.RemoveRange(most, Count - most);
        for (int row = 0; row < Count && box.X > 0; row++)
        {
            var (first, end, width) = lines[row];
            while (width > box.X + Epsilon && end > first)
                width -= Advance(--end);
            lines[row] = new(first, end, width);
        }

        Measure();
    }

    /// <summary>Makes the lines about equally long, where else a short word might stand alone on the last one.</summary>
    private void Balance()
    {
        var (count, parted) = (Count, partedPhrases);
        float tooNarrow = Size.X / 2, fitting = Size.X;
        while (fitting - tooNarrow > FontSize / 4)
        {
            float width = (tooNarrow + fitting) / 2;
            Break(FontSize, width);
            if (IsWhole && Count == count && partedPhrases <= parted)
                fitting = width;
            else
                tooNarrow = width;
        }

        Break(FontSize, fitting);
    }

    private void Break(float fontSize) => Break(fontSize, format.Wraps ? format.Box.X : float.PositiveInfinity);

    private void Break(float fontSize, float width)
    {
        FontSize = fontSize;
        IsWhole = true;
        partedPhrases = 0;
        lines.Clear();
        int next = 0;
        while (letters.Count > 0 && next <= letters.Count)
            next = BreakLine(next, width + Epsilon);
        Measure();
    }

    /// <summary>Adds the line that begins with this character, and returns the first one of the next. The text's end counts as a line feed.</summary>
    private int BreakLine(int first, float limit)
    {
        int lastBreak = first, i = first;
        for (float width = 0; i < letters.Count && letters[i].Rune != '\n'; i++)
        {
            width += Advance(i);
            if (i == first)
                continue;

            if (letters[i].BreakBefore == LineBreak.Allowed)
                lastBreak = i;
            if (LineBreaks.IsSpace(letters[i].Rune) || width - LetterSpacing <= limit)
                continue;

            int next = lastBreak > first ? lastBreak : BreakAtNeed(first, tooMuch: i);
            Add(first, WithoutEndSpaces(first, next));
            return next;
        }

        Add(first, end: i);
        return i + 1;
    }

    /// <summary>Chooses the end of a line that has no good place for one, before the character that is too much.</summary>
    private int BreakAtNeed(int first, int tooMuch)
    {
        int end = tooMuch;
        while (end > first && letters[end].BreakBefore == LineBreak.Never)
            end--;
        IsWhole &= end - first >= LongestPhrase;
        partedPhrases++;
        return end > first ? end : tooMuch;
    }

    private int WithoutEndSpaces(int first, int end)
    {
        while (end > first && LineBreaks.IsSpace(letters[end - 1].Rune))
            end--;
        return end;
    }

    private void Add(int first, int end)
    {
        float width = 0;
        for (int i = first; i < end; i++)
            width += Advance(i);
        if (end > first)
            width -= LetterSpacing;
        lines.Add(new(first, end, width));
    }

    private void Measure()
    {
        float width = 0;
        foreach (var line in lines)
            width = Math.Max(width, line.Width);
        Size = new(width, Count == 0 ? 0 : Count * FontSize + (Count - 1) * Gap);
    }
}
