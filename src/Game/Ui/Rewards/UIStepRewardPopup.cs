/*
 * Shows one item with its count under a given title. The opener calls SetItemInfo after UIManager
 * has opened the window, and closing sends the write event of UIWindowCache first.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Ui.Rewards;

/// <summary>Shows the reward for a step under a title of the opener's.</summary>
public sealed class UIStepRewardPopup : UIWindowCache
{
    public Node? mItemParent;
    public Label? mTitle, mItemCount;

    private UIStandardItem? mStandardItem;

    public void SetItemInfo(string title, int itemIndex, int itemCount)
    {
        mTitle.SetText(title);
        mItemCount.SetNumber(itemCount);
        SetStandardItem(itemIndex);
    }

    public void SetStandardItem(int index) => (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(index);

    [Operation]
    public void OnConfirm()
    {
        // The button can still be pressed while the closing clip plays; a second Close would send
        // the write and close events again.
        if (!mIsClose)
            Close();
    }

    [GallerySample]
    internal static void Sample() =>
        UIManager.Instance.OpenModalWindow<UIStepRewardPopup>()?.SetItemInfo(GameTableManager.GetText(TextId.RewardCollected), 6, 15);
}
