/*
 * Asks the player to confirm using one of an item, with the owned count beside it. OpenPopup opens
 * the window and fills in its texts, icon and callback; the answer itself is handled by the base
 * dialog. Nothing here takes the item away, so that is left to the callback's owner.
 */
using Brambello.Engine.Widgets;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Ui.Rewards;

/// <summary>Asks whether to use one of an item, and shows how many the player has.</summary>
public sealed class UIItemUsePopup : UIQuestionDialog
{
    public Label? mTitle, mDescription, mButtonText;
    public Table? mButtonExpainTable;
    public AtlasSprite? mItemSprite;

    /// <summary>Null when it can't be opened.</summary>
    public static UIItemUsePopup? OpenPopup(int title, string description, int itemIndex, Action<DialogButtonClickType>? callBack,
        SortingLayerType LayerType, LayerInOrderType orderType)
    {
        // The window opens without data, so its texts and callback are set on the instance
        // afterwards.
        if (UIManager.Instance.OpenModelessWindow<UIItemUsePopup>(param: null, LayerType, orderType) is not { } popup)
            return null;

        popup.mTitle.SetText(GameTableManager.GetText(title));
        popup.mDescription.SetText(description);
        popup.ShowCost(itemIndex);
        popup.mCallBack = callBack;
        return popup;
    }

    /// <summary>Saves what the answer has used up.</summary>
    protected override void OnAnswered() => UIEvent.Invoke<UIWriteCacingEvent>();

    private void ShowCost(int itemId)
    {
        // For an item without a table row, the icon and button text stay as they were, while the
        // title, description and callback are still set.
        if (!GameTableManager.IsContainsData<ItemTable>(itemId))
            return;

        mItemSprite.ShowItem(itemId);
        // One is used out of those owned: with 1200 in hand the button reads "1/1,200".
        mButtonText.SetText($"1/{UIUtils.GetCountComma(CachingManager.Instance.Items.GetItemCount(itemId))}");
        mButtonExpainTable?.Reposition();
    }

    [GallerySample]
    internal static void Sample() =>
        OpenPopup(TextId.UseItem, GameTableManager.GetText(3950402), 950402, callBack: null, SortingLayerType.Middle, LayerInOrderType.Default);
}
