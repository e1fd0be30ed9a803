using Brambello.Engine.Drawing;

namespace Brambello.Engine.Widgets;

/// <summary>Neighbouring widgets of one panel that are drawn alike.</summary>
public sealed class DrawCall(Panel panel) : IDrawn
{
    private int first;

    internal int End;

    public Panel Panel { get; } = panel;
    public DrawOrder Order { get; private set; }
    public Texture? Texture { get; private set; }
    public Look Look { get; private set; }
    internal bool Alone { get; private set; }

    internal void Begin(int widget, Texture? texture, Look look, bool alone, DrawOrder order)
    {
        first = widget;
        Texture = texture;
        Look = look;
        Alone = alone;
        Order = order;
    }

    public void Draw(Canvas canvas)
    {
        canvas.Clip = Panel.ScreenClip(canvas.Camera);
        for (int i = first; i < End; i++)
        {
            var widget = Panel.Widgets[i];
            if (widget.Running && widget.FinalAlpha > 0)
                widget.Draw(canvas, widget.Color.WithAlpha(widget.FinalAlpha).Packed);
        }

        canvas.Clip = ClipRegion.None;
    }
}
