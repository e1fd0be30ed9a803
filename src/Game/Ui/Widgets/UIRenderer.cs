using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>
/// Draws all renderers below it between a widget and a panel in front, in their own order among each other.
/// They are only ever moved to the front, never back.
/// </summary>
public sealed class UIRenderer : Component
{
    private Widget? mBgWidget;
    private Panel? mFgPanel;
    private Renderer[] mRenderers = [];
    private int[] mSortingOrderBases = [];
    private int mSortingOrder = -1, mMaxSortingOrder;

    /// <summary>Only the first call counts.</summary>
    public void Init(Widget bgWidget, Panel? fgPanel)
    {
        if (mBgWidget is not null)
            return;

        (mBgWidget, mFgPanel) = (bgWidget, fgPanel);
        mRenderers = [.. Node.GetAllBelow<Renderer>(hiddenToo: true)];
        int least = mRenderers.Length == 0 ? 0 : mRenderers.Min(static r => r.SortingOrder);
        mSortingOrderBases = [.. mRenderers.Select(r => r.SortingOrder - least)];
        CheckRenderQueue();
    }

    /// <summary>Follows its widget, which may have got another place, or fade with its window.</summary>
    public void CheckRenderQueue()
    {
        if (mRenderers.Length == 0 || mBgWidget.Gone())
            return;

        foreach (var renderer in mRenderers)
            renderer.Alpha = mBgWidget.FinalAlpha;
        if (mBgWidget.DrawCall is not { Order: var behind })
            return;

        if (mSortingOrder < behind.Order)
            SetSortingOrder(behind.Order + 1);
        if (mFgPanel.Alive() is { } front && front.SortingOrder <= mMaxSortingOrder)
            front.SortingOrder = mMaxSortingOrder + 1;
        for (int i = 0; i < mRenderers.Length; i++)
        {
            var renderer = mRenderers[i];
            int queue = behind.Queue + mSortingOrderBases[i];
            renderer.SortingLayer = behind.Layer;
            if (renderer.SharedMaterial.RenderQueue != queue)
                renderer.Material.RenderQueue = queue;
        }
    }

    public void SetSortingOrder(int minSortingOrder)
    {
        mSortingOrder = minSortingOrder;
        for (int i = 0; i < mRenderers.Length; i++)
        {
            mRenderers[i].SortingOrder = minSortingOrder + 1 + mSortingOrderBases[i];
            mMaxSortingOrder = Math.Max(mMaxSortingOrder, mRenderers[i].SortingOrder);
        }
    }
}

/// <summary>Lets the group above look after its order whenever the renderer on this object is drawn.</summary>
public sealed class UIRendererChecker : Component
{
    private Renderer? renderer;

    public UIRenderer? mParent;

    protected override void OnCreate() => mParent ??= Node.GetAbove<UIRenderer>();

    protected override void OnEnable()
    {
        renderer = Get<Renderer>();
        if (renderer is not null)
            renderer.BeforeDrawing += Check;
    }

    protected override void OnDisable()
    {
        if (renderer is not null)
            renderer.BeforeDrawing -= Check;
    }

    private void Check(Renderer shown) => mParent.Alive()?.CheckRenderQueue();
}
