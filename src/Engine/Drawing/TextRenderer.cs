using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Text;

namespace Brambello.Engine.Drawing;

/// <summary>Text among the pieces of a scene, in the present language's font for its role.</summary>
public sealed class TextRenderer : Renderer
{
    private readonly Fonts fonts = Run.Of<Fonts>();

    public TextLayout Layout { get; } = new() { Overflow = Overflow.ResizeFreely };

    public FontRole Role { get; set; } = FontRole.Number;
    public Vector2 Pivot { get; set; } = new(0.5f, 0.5f);

    public string Text
    {
        get => Layout.Text;
        set => Layout.Text = value;
    }

    public float FontSize
    {
        get => Layout.FontSize;
        set => Layout.FontSize = value;
    }

    /// <summary>Width of the rim around the characters; 0 for none.</summary>
    public float Outline
    {
        get => Layout.Effect == TextEffect.Outline ? Layout.EffectDistance.X : 0;
        set => (Layout.Effect, Layout.EffectDistance) = (value > 0 ? TextEffect.Outline : TextEffect.None, new(value));
    }

    public Color OutlineColor
    {
        get => Layout.EffectColor;
        set => Layout.EffectColor = value;
    }

    protected override void Draw(Canvas canvas, Color color, Look look)
    {
        Layout.Font = fonts[Role];
        Layout.Draw(canvas, Node.ToWorld, Pivot, color, look);
    }
}
