using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A scroll view that ends where the widgets of one object end, whatever else it holds. The game doesn't use it yet.</summary>
public sealed class UIScrollViewCustom : ScrollView
{
    public Node? mTrBound;

    public Widget? BoundWidget => field ??= mTrBound.Alive()?.Get<Widget>();

    protected override Node Content => mTrBound.Alive() ?? Node;
}
