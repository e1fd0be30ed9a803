using Brambello.Engine.Drawing;

namespace Brambello.Engine.Widgets;

/// <summary>Gives the renderer on its object a place among the widgets of a panel. It draws nothing itself, but has a draw call of its own.</summary>
public class EffectWidget : Widget
{
    private readonly Action<Renderer> takePlace;
    private Renderer? renderer;

    public EffectWidget() => takePlace = TakePlace;

    internal override bool DrawsAlone => true;

    protected internal override void Draw(Canvas canvas, uint color) { }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        renderer = Get<Renderer>();
        if (renderer is not null)
            renderer.BeforeDrawing += takePlace;
    }

    protected internal override void OnDisable()
    {
        if (renderer is not null)
            renderer.BeforeDrawing -= takePlace;
        base.OnDisable();
    }

    private void TakePlace(Renderer shown)
    {
        shown.AlphaAbove = Panel is null ? 1 : FinalAlpha;
        if (DrawCall is not { Order: var order })
            return;

        (shown.SortingLayer, shown.SortingOrder) = (order.Layer, order.Order);
        if (shown.SharedMaterial.RenderQueue != order.Queue)
            shown.Material.RenderQueue = order.Queue;
    }
}
