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

    protected override void Draw(Canvas canvas, Color color, Look look)
    {
        Layout.Font = fonts[Role];
        Layout.Draw(canvas, Node.ToWorld, Pivot, color, look);
    }
}
