/*
 * Fills a popup with the first reward of its data and the optional lines of text around it.
 * UIManager keeps a hidden window and hands it new data through SetInfo, so the theme, message and
 * mailbox labels are switched off there as well as on.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Ui.Rewards;

/// <summary>Shows one reward.</summary>
public sealed class UIRewardSinglePopUp : UIRewardPopUpBase
{
    private const short Converted = 1;

    public Label? mTitle, mThemeExplain, mDesc;
    public Node? mItemParent;
    public Table? mDescTable;
    public UICustomLabel? mLabelMsg, mLabelMailBox;

    private UIStandardItem? mStandardItem;

    public override void SetInfo(IUIInfoData? data)
    {
        var shown = data as UIRewardPopUpData? ?? default;
        // A null or empty array fails this pattern, and of several rewards the first is taken.
        if (shown.mRewards is [var reward, ..])
            ShowReward(reward);
        mThemeExplain.SetActiveSelf(shown.misTheme);
        mLabelMsg.SetActiveSelf(shown.mStringKey > 0);
        if (shown.mStringKey > 0)
            mLabelMsg?.mStringKey = shown.mStringKey;
        mLabelMailBox.SetActiveSelf(!shown.mMailbox.IsNullOrEmpty());
        mLabelMailBox.SetText(shown.mMailbox ?? "");
        // Must follow the switching and filling of the labels, so that the table arranges the
        // final set.
        mDescTable?.Reposition();
        base.SetInfo(data);
    }

    /// <summary>
    /// The item is created once and then refilled; if creation gave null, the next call tries
    /// again.
    /// </summary>
    public void SetStandardItem(int index) => (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(index);

    private void ShowReward(RewardItem reward)
    {
        SetStandardItem(reward.itemId);
        mDesc.SetText(UIUtils.GetItemNameQuantity(reward.itemId, reward.quantity));
        mReplaceText.SetActiveSelf(reward.replaced == Converted);
    }

    [GallerySample]
    internal static void Sample() => RewardPopups.Show(new() { mRewards = [new() { itemId = 10, quantity = 1200 }], mStringKey = TextId.GiftInMailbox });
}
