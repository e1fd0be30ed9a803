/*
 * Fills a cell with an item's icon and count; the icon is created at the first Show and then
 * reused, so a cell can be refilled cheaply.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events;

/// <summary>An item's icon and its count.</summary>
public class EventPrize : Component
{
    public Node? mItemParent;
    public Label? mItemCount;

    private UIStandardItem? mStandardItem;

    public void Show(int item, long count)
    {
        (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(item);
        mItemCount.SetText(UIUtils.GetCountComma(count));
    }
}
