using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Text;

namespace Brambello.Engine.Widgets;

/// <summary>Shows a text. Its size and printed size are right in the call that sets the text.</summary>
public class Label : Widget
{
    private readonly TextLayout layout = new() { Box = new(100, 100) };
    private readonly Fonts fonts = Run.Of<Fonts>();
    private bool fitting;

    public string Text
    {
        get => layout.Text;
        set { layout.Text = value; Fit(); }
    }

    public Font? Font
    {
        get => layout.Font;
        set { layout.Font = value; Fit(); }
    }

    public float FontSize
    {
        get => layout.FontSize;
        set { layout.FontSize = value; Fit(); }
    }

    public Overflow Overflow
    {
        get => layout.Overflow;
        set { layout.Overflow = value; Fit(); }
    }

    /// <summary>0 for any number; with 1 the text is never wrapped.</summary>
    public int MaxLines
    {
        get => layout.MaxLines;
        set { layout.MaxLines = value; Fit(); }
    }

    /// <summary>Added between characters and between lines.</summary>
    public Vector2 Spacing
    {
        get => layout.Spacing;
        set { layout.Spacing = value; Fit(); }
    }

    /// <summary>Where the lines stand in the widget: (0, 0) is bottom left, (1, 1) top right.</summary>
    public Vector2 Align
    {
        get => layout.Align;
        set => layout.Align = value;
    }

    public TextEffect Effect
    {
        get => layout.Effect;
        set => layout.Effect = value;
    }

    public Color EffectColor
    {
        get => layout.EffectColor;
        set => layout.EffectColor = value;
    }

    public Vector2 EffectDistance
    {
        get => layout.EffectDistance;
        set => layout.EffectDistance = value;
    }

    /// <summary>Off, brackets are printed instead of colouring the text.</summary>
    public bool Markup
    {
        get => layout.Markup;
        set { layout.Markup = value; Fit(); }
    }

    /// <summary>What the characters themselves take.</summary>
    public Vector2 PrintedSize => layout.PrintedSize;

    public int LineCount => layout.LineCount;

    public override Texture? MainTexture => layout.Text.Length == 0 ? null : fonts.Page.Texture;

    public override void MarkChanged() => Fit();

    protected internal override void Draw(Canvas canvas, uint color) =>
        layout.Draw(canvas, Node.ToWorld, Pivot, Color.WithAlpha(FinalAlpha), Look);

    /// <summary>The text keeps to the widget's size, or the widget takes that of the text.</summary>
    private void Fit()
    {
        if (fitting) return;
        fitting = true;
        bool free = Overflow == Overflow.ResizeFreely;
        if (!free) layout.Box = Size;
        if (free || Overflow == Overflow.ResizeHeight) Size = layout.Size;
        fitting = false;
    }
}
