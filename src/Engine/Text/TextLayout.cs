using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Text;

/// <summary>
/// A text in a box. Whatever is asked after a change is right at once: sizes are in units and never depend on the window.
/// <c>[rrggbb]</c> colours what follows and <c>[-]</c> ends that; any other bracket is printed.
/// </summary>
public sealed class TextLayout
{
    private readonly Fonts fonts = Run.Of<Fonts>();
    private readonly List<Letter> letters = [];
    private readonly TextLines lines;
    private readonly LetterPainter painter;
    private bool isRead, isArranged;
    private Vector2 size;

    public TextLayout()
    {
        lines = new(letters);
        painter = new(letters, lines);
    }

    public string Text { get; set => Change(ref field, value ?? "", changesLetters: true); } = "";

    /// <summary>Null takes the system's font.</summary>
    public Font? Font { get; set => Change(ref field, value, changesLetters: true); }

    public float FontSize { get; set => Change(ref field, Math.Max(1, value)); } = 30;

    /// <summary>Without markup, brackets are always printed.</summary>
    public bool Markup { get; set => Change(ref field, value, changesLetters: true); } = true;

    /// <summary>With links, <c>[url=address]text[/url]</c> is a link, printed in blue.</summary>
    public bool Links { get; set => Change(ref field, value, changesLetters: true); }

    /// <summary>Only so many characters are drawn; all keep their places.</summary>
    public int ShownLetters { get; set; } = int.MaxValue;

    /// <summary>The number of characters, without the markup for colours and links.</summary>
    public int LetterCount
    {
        get
        {
            Arrange();
            return letters.Count;
        }
    }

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

    /// <summary>The size of the box, which follows the text where <see cref="Overflow"/> says so.</summary>
    public Vector2 Size
    {
        get
        {
            Arrange();
            return size;
        }
    }

    /// <summary>The room that the characters themselves take.</summary>
    public Vector2 PrintedSize
    {
        get
        {
            Arrange();
            return lines.Size;
        }
    }

    /// <summary>Below <see cref="FontSize"/> when the text had to shrink.</summary>
    public float PrintedFontSize
    {
        get
        {
            Arrange();
            return lines.FontSize;
        }
    }

    public int LineCount
    {
        get
        {
            Arrange();
            return lines.Count;
        }
    }

    /// <summary>False when characters had to be left out, or a word had to be cut in two.</summary>
    public bool IsWhole
    {
        get
        {
            Arrange();
            return lines.IsWhole;
        }
    }

    /// <summary>What one of the lines prints. The game doesn't use it yet.</summary>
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
            if (Math.Abs(point.Y - MiddleOf(row)) > lines.Pitch / 2)
                continue;

            for (int i = lines[row].First; i < lines[row].End; i++)
                if (point.X >= letters[i].Pen.X && point.X < letters[i].Pen.X + lines.Advance(i))
                    return letters[i].Link;
        }

        return null;
    }

    /// <summary>Where a caret before this character of the text stands: half way up its line, counted from the bottom left of the box.</summary>
    public Vector2 PlaceOf(int index)
    {
        Arrange();
        if (lines.Count == 0)
            return new(size.X * Align.X, (size.Y - FontSize) * Align.Y + FontSize / 2);

        int row = lines.Count - 1;
        while (row > 0 && IndexOf(lines[row].First) > index)
            row--;
        var line = lines[row];
        float x = LeftOf(line);
        for (int i = line.First; i < line.End && letters[i].Index < index; i++)
            x += lines.Advance(i);
        return new(x, MiddleOf(row));
    }

    /// <summary>The place in the text for a caret that is nearest to a point.</summary>
    public int IndexAt(Vector2 point)
    {
        Arrange();
        if (lines.Count == 0)
            return 0;

        var line = lines[Math.Clamp((int)MathF.Round((MiddleOf(0) - point.Y) / lines.Pitch), 0, lines.Count - 1)];
        int i = line.First;
        while (i < line.End && point.X > letters[i].Pen.X + lines.Advance(i) / 2)
            i++;
        return IndexOf(i);
    }

    /// <summary>Draws the text with the pivot of its box (as fractions from the bottom left) at the object's own origin.</summary>
    public void Draw(Canvas canvas, in Matrix4x4 toWorld, Vector2 pivot, Color color, Look look = default)
    {
        Arrange();
        if (letters.Count == 0 || color.A <= 0)
            return;
        var paint = new TextPaint(color, look, Effect, EffectColor, EffectDistance, ShownLetters);
        painter.Draw(canvas, fonts.Page, canvas.ToScreen(toWorld), corner: -pivot * size, paint);
    }

    private int IndexOf(int letter) => letter < letters.Count ? letters[letter].Index : Text.Length;

    private float LeftOf(TextLine line) => (size.X - line.Width) * Align.X;

    private float MiddleOf(int row) => (size.Y - lines.Size.Y) * Align.Y + lines.Size.Y - lines.FontSize / 2 - row * lines.Pitch;

    private void Change<T>(ref T field, T value, bool changesLetters = false)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        isArranged = false;
        if (changesLetters)
            isRead = false;
    }

    private void Arrange()
    {
        if (isArranged)
            return;

        var font = Font ?? fonts.System;
        if (!isRead)
            LetterReader.Read(Text, font, Markup, Links, into: letters);
        isRead = isArranged = true;
        painter.ForgetPictures();
        lines.Fit(new(FontSize, Spacing, Box, MaxLines, Overflow, IsCentred: Align.X == 0.5f));
        var printed = lines.Size;
        size = Overflow switch
        {
            Overflow.ResizeFreely => printed,
            Overflow.ResizeHeight => new(Box.X > 0 ? Box.X : printed.X, printed.Y),
            _ => new(Box.X > 0 ? Box.X : printed.X, Box.Y > 0 ? Box.Y : printed.Y),
        };
        PlacePens(font);
    }

    private void PlacePens(Font font)
    {
        var all = CollectionsMarshal.AsSpan(letters);
        float middle = MiddleOf(0);
        foreach (var line in lines.All)
        {
            var pen = new Vector2(LeftOf(line), middle - font.CapHeight * lines.FontSize / 2);
            for (int i = line.First; i < line.End; i++)
            {
                all[i].Pen = pen;
                pen.X += lines.Advance(i);
            }

            middle -= lines.Pitch;
        }
    }
}
