/*
 * Keeps flat lists of the shown panels and widgets, rebuilt from the scene tree only when the
 * world's tree version differs from the one last seen. Reading the panels or collecting a frame
 * first runs that check. A rebuild walks the roots depth first, ties each widget to its panel and
 * to the widget above it, then sorts the panels and the widgets of each. Collecting settles the
 * final alphas and then lets each panel draw in turn.
 */
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

/// <summary>Knows which shown widget belongs to which panel, and in what order the panels draw.</summary>
public sealed class WidgetTree(SceneWorld world) : IDrawSource
{
    private readonly List<Panel> running = [];
    private readonly List<Panel> ordered = [];
    private readonly List<Widget> widgets = [];
    private int version = -1;

    /// <summary>The spring whose <see cref="PanelSpring.Finished"/> is being called.</summary>
    public PanelSpring? CurrentSpring { get; internal set; }

    /// <summary>Shown panels in drawing order.</summary>
    public IReadOnlyList<Panel> Panels
    {
        get
        {
            // The list handed out is the live one, which the next rebuild clears and refills.
            Update();
            return ordered;
        }
    }

    internal void Add(Panel panel)
    {
        running.Add(panel);
        world.TreeChanged();
    }

    internal void Remove(Panel panel)
    {
        running.Remove(panel);
        world.TreeChanged();
    }

    public void Collect(Painter painter)
    {
        Update();
        // This list stays in walk order, unsorted by depth, so the widget above already has this
        // pass's alpha.
        foreach (var widget in widgets) // parents first
            widget.FinalAlpha = widget.Alpha * (widget.WidgetAbove?.FinalAlpha ?? widget.Panel!.FinalAlpha);
        int queue = DrawOrder.FirstQueue;
        for (int i = 0; i < ordered.Count; i++)
        {
            // Panels of equal layer and order share one run of queue numbers, each going on where
            // the last ended; any other panel starts again.
            if (i > 0 && !SamePlace(ordered[i - 1], ordered[i]))
                queue = DrawOrder.FirstQueue;
            queue = ordered[i].Collect(painter, queue);
        }
    }

    /// <summary>Sorts anew after objects came, went, were shown or hidden.</summary>
    internal void Update()
    {
        if (version == world.TreeVersion)
            return;

        version = world.TreeVersion;
        // Must come before the clearing, or widgets now hidden would keep their old panel.
        foreach (var widget in widgets)
            widget.Panel = null;
        widgets.Clear();
        ordered.Clear();
        int index = 0;
        foreach (var root in world.Roots)
            Walk(root, panel: null, above: null, ref index);
        Sort(ordered, static (a, b) => Compare(a, b));
        foreach (var panel in ordered)
            Sort(panel.Widgets, static (a, b) => a.Depth - b.Depth);
    }

    /// <summary>
    /// The index runs on through the whole tree, while panel and widget above pass by value, so
    /// siblings don't affect each other.
    /// </summary>
    private void Walk(Node node, Panel? panel, Widget? above, ref int index)
    {
        if (!node.Shown)
            return;

        index++;
        foreach (var component in node.Components)
        {
            if (component.Destroyed)
                continue;

            // Panels go first, so a widget joins the panel on its own node whatever the component
            // order.
            if (component is Panel { Running: true } own)
            {
                own.Above = panel;
                own.WidgetAbove = above;
                own.TreeIndex = index;
                own.Widgets.Clear();
                ordered.Add(own);
                panel = own;
                above = null;
            }
        }

        if (panel is not null)
            foreach (var component in node.Components)
                if (component is Widget { Destroyed: false } widget)
                {
                    widget.Panel = panel;
                    widget.WidgetAbove = above;
                    widget.TreeIndex = index;
                    panel.Widgets.Add(widget);
                    widgets.Add(widget);
                    // A second widget on the same node therefore fades with the first.
                    above = widget;
                }

        foreach (var child in node.Children)
            Walk(child, panel, above, ref index);
    }

    internal static int Compare(Panel a, Panel b)
    {
        if (a.SortingLayer != b.SortingLayer)
            return a.SortingLayer - b.SortingLayer;
        if (a.SortingOrder != b.SortingOrder)
            return a.SortingOrder < b.SortingOrder ? -1 : 1;
        return a.Depth != b.Depth ? a.Depth - b.Depth : a.TreeIndex - b.TreeIndex;
    }

    private static bool SamePlace(Panel a, Panel b) => a.SortingLayer == b.SortingLayer && a.SortingOrder == b.SortingOrder;

    /// <summary>An insertion sort. It keeps equal items in their order, and is quick for lists that are nearly sorted, as these are.</summary>
    private static void Sort<T>(List<T> list, Comparison<T> compare)
    {
        for (int i = 1; i < list.Count; i++)
        {
            var item = list[i];
            int at = i;
            // Equal items stop the shift. Depths 0, 2, 1 become 0, 1, 2 by one move.
            for (; at > 0 && compare(list[at - 1], item) > 0; at--)
                list[at] = list[at - 1];
            list[at] = item;
        }
    }
}
