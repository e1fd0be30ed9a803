using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Draws the renderer on its object where the panel above it is drawn.</summary>
public sealed class UIEffectOrderLayer : Component
{
    protected override double DueIn => double.PositiveInfinity;

    protected override void OnLateFrame()
    {
        if (Get<Renderer>() is { } renderer && Node.GetAbove<Panel>() is { } panel)
            (renderer.SortingLayer, renderer.SortingOrder) = (panel.SortingLayer, panel.SortingOrder);
    }
}

/// <summary>The same for any sprite and any panel.</summary>
public sealed class UISortingOrderForRenderer : Component
{
    public Panel? mGetSortingOrderPanel;
    public SpriteRenderer? mCurrentRenderer;

    protected override double DueIn => double.PositiveInfinity;

    protected override void OnLateFrame()
    {
        if (mCurrentRenderer.Alive() is { } renderer && mGetSortingOrderPanel.Alive() is { } panel)
            (renderer.SortingLayer, renderer.SortingOrder) = (panel.SortingLayer, panel.SortingOrder);
    }
}
