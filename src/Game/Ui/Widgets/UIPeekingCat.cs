using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>The cat of a window, or its paws. There is only one cat: it sits on the uppermost of the open windows that have one.</summary>
public sealed class UIPeekingCat : Component
{
    private sealed class Statics
    {
        public readonly List<UIPeekingCat> shown = [];
    }

    private List<UIPeekingCat> shown = [];
    private Panel? panel;

    protected override double DueIn => double.PositiveInfinity;

    protected override void OnEnable()
    {
        shown = Run.Of<Statics>().shown;
        shown.Add(this);
        panel = Node.GetAbove<Panel>();
    }

    protected override void OnDisable() => shown.Remove(this);

    /// <summary>A popup has its place among the others only after it was switched on.</summary>
    protected override void OnBeforePaint() => Get<Widget>()?.Enabled = IsOnTop();

    private bool IsOnTop()
    {
        foreach (var other in shown)
            if (Place(other).CompareTo(Place(this)) > 0)
                return false;
        return true;
    }

    private static (SortingLayer Layer, int Order) Place(UIPeekingCat cat) => cat.panel is { } panel ? (panel.SortingLayer, panel.SortingOrder) : default;
}
