using Brambello.Engine.Scenes;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A cell of a list, and which entry it shows. Outside of the entries it is hidden.</summary>
public sealed class ListViewItem
{
    public int mIndex;
    public Node? mCellObject;
}
