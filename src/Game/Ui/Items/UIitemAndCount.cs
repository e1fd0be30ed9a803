/*
 * Shows an item's icon beside its count, which is written with an "x" in front.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Items;

/// <summary>An item and how many of it: "x1,200".</summary>
public sealed class UIitemAndCount : Component
{
    public Node? mItemParent;
    public Label? mCount;

    private UIStandardItem? mStandardItem;

    public void SetItemInfo(int index, int count)
    {
        mCount.SetText("x" + UIUtils.GetCountComma(count));
        SetItemInfo(index);
    }

    public void SetItemInfo(int index) => SetStandardItem(index);

    /// <summary>
    /// The icon is made on first use and then reused, so later calls only change its item.
    /// </summary>
    public void SetStandardItem(int index) => (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(index);
}
