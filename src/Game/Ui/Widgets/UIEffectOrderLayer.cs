using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Draws the renderer on its object where the panel above it is drawn. The game doesn't use it yet.</summary>
public sealed class UIEffectOrderLayer : Component
{
    protected override double DueIn => double.PositiveInfinity;

    protected override void OnLateFrame()
    {
        if (Get<Renderer>() is { } renderer && Node.GetAbove<Panel>() is { } panel)
            (renderer.SortingLayer, renderer.SortingOrder) = (panel.SortingLayer, panel.SortingOrder);
    }
}

/// <summary>Draws a sprite renderer where a panel is drawn, wherever the two stand. The game doesn't use it yet.</summary>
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
