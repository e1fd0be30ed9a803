using System.Numerics;

namespace Brambello.Engine.Text;

/// <summary>One character of a text, with all that reading, arranging and drawing find out about it.</summary>
internal struct Letter
{
    public int Rune;

    /// <summary>Its position in the text, markup included.</summary>
    public int Index;

    public LineBreak BreakBefore;
    public string? Link;
    public Font.Glyph Glyph;

    /// <summary>Its packed colour without alpha, or null when it has the text's.</summary>
    public uint? Tint;

    /// <summary>The start of its baseline, counted from the bottom left of the box.</summary>
    public Vector2 Pen;

    /// <summary>Its glyphs on the page, without and with the outline.</summary>
    public GlyphPage.Place Fill, Rim;
}
