using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui;

/// <summary>The windows shown in one place of the drawing order, oldest first, and all their panels.</summary>
internal sealed class WindowBand(SortingLayerType layer, LayerInOrderType order)
{
    /// <summary>Panel depths of one layer lie below those of the next.</summary>
    private const int DepthsOfLayer = 1000;

    private readonly List<Panel> panels = [];

    public SortingLayerType Layer => layer;

    public LayerInOrderType Order => order;

    /// <summary>One that was destroyed from elsewhere may still stand here.</summary>
    public List<UIBaseWindow> Windows { get; } = [];

    public void Add(UIBaseWindow window)
    {
        // The others close the gap first, as the new window's place follows from their number.
        if (Windows.RemoveAll(static other => other.Destroyed) > 0)
            Sort();
        Windows.Add(window);
        Add(window.mPanel);
        foreach (var panel in window.mChildPanel)
            Add(panel);
    }

    /// <summary>The windows that lay above it move down.</summary>
    public void Remove(UIBaseWindow window)
    {
        int place = Windows.IndexOf(window);
        if (place >= 0)
            Windows.RemoveAt(place);
        panels.RemoveAll(panel => panel == window.mPanel || window.mChildPanel.Contains(panel));
        if (place >= 0 && place < Windows.Count)
            Sort();
    }

    public void Clear()
    {
        Windows.Clear();
        panels.Clear();
    }

    private void Add(Panel? panel)
    {
        if (panel.Gone())
            return;
        panels.Add(panel);
        SetOrderDepth(panel, panels.Count - 1);
    }

    private void Sort()
    {
        panels.RemoveAll(static panel => panel.Destroyed);
        for (int i = 0; i < panels.Count; i++)
            SetOrderDepth(panels[i], i);
    }

    private void SetOrderDepth(Panel panel, int place)
    {
        panel.SortingLayer = (SortingLayer)Math.Max((int)layer, 0);
        panel.SortingOrder = (int)order + place;
        panel.Depth = panel.SortingOrder + (int)layer * DepthsOfLayer;
    }
}
