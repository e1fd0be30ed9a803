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
        set
        {
            layout.Text = value;
            Fit();
        }
    }

    public Font? Font
    {
        get => layout.Font;
        set
        {
            layout.Font = value;
            Fit();
        }
    }

    public float FontSize
    {
        get => layout.FontSize;
        set
        {
            layout.FontSize = value;
            Fit();
        }
    }

    public Overflow Overflow
    {
        get => layout.Overflow;
        set
        {
            layout.Overflow = value;
            Fit();
        }
    }

    /// <summary>0 for any number; with 1 the text is never wrapped.</summary>
    public int MaxLines
    {
        get => layout.MaxLines;
        set
        {
            layout.MaxLines = value;
            Fit();
        }
    }

    /// <summary>Added between characters and between lines.</summary>
    public Vector2 Spacing
    {
        get => layout.Spacing;
        set
        {
            layout.Spacing = value;
            Fit();
        }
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

    /// <summary>Whether colours in brackets are markup. Else all brackets are printed.</summary>
    public bool Markup
    {
        get => layout.Markup;
        set
        {
            layout.Markup = value;
            Fit();
        }
    }

    /// <summary>Whether <c>[url=address]text[/url]</c> is a link.</summary>
    public bool Links
    {
        get => layout.Links;
        set
        {
            layout.Links = value;
            Fit();
        }
    }

    /// <summary>Only so many characters are drawn; all keep their places.</summary>
    public int ShownLetters
    {
        get => layout.ShownLetters;
        set => layout.ShownLetters = value;
    }

    public int LetterCount => layout.LetterCount;

    /// <summary>The address of the link under the mouse or the last finger.</summary>
    public string? TouchedLink => layout.LinkAt(PointerPosition + Pivot * layout.Size);

    /// <summary>Where the mouse or the last finger is, in the label's own space.</summary>
    internal Vector2 PointerPosition
    {
        get
        {
            var point = SceneWorld.Screen.ToUnits(SceneWorld.Input.Position);
            return Node.ToLocal(SceneWorld.Touches.CurrentCamera?.ToWorld(point) ?? new(point, 0)).AsVector2();
        }
    }

    /// <summary>The room that the characters themselves take.</summary>
    public Vector2 PrintedSize => layout.PrintedSize;

    /// <summary>Below <see cref="FontSize"/> when the text had to shrink.</summary>
    public float PrintedFontSize => layout.PrintedFontSize;

    public int LineCount => layout.LineCount;

    /// <summary>False when characters had to be left out, or a word had to be cut in two.</summary>
    public bool IsWhole => layout.IsWhole;

    public override Texture? MainTexture => layout.Text.Length == 0 ? null : fonts.Page.Texture;

    /// <summary>Where a caret before this character stands, in the label's own space.</summary>
    public Vector2 PlaceOf(int index) => layout.PlaceOf(index) - Pivot * layout.Size;

    /// <summary>The place in the text for a caret that is nearest to a point of the label's own space.</summary>
    public int IndexAt(Vector2 point) => layout.IndexAt(point + Pivot * layout.Size);

    public override void MarkChanged() => Fit();

    protected internal override void Draw(Canvas canvas, uint color) =>
        layout.Draw(canvas, Node.ToWorld, Pivot, Color.WithAlpha(FinalAlpha), Look);

    /// <summary>The text keeps to the widget's size, or the widget takes that of the text.</summary>
    private void Fit()
    {
        if (fitting)
            return;

        fitting = true;
        bool free = Overflow == Overflow.ResizeFreely;
        if (!free)
            layout.Box = Size;
        if (free || Overflow == Overflow.ResizeHeight)
            Size = layout.Size;
        fitting = false;
    }
}
