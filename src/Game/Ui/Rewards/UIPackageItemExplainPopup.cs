/*
 * Lists the contents of a package item under the item's name. Open passes the item's id to
 * SetPackageIndex, which takes the rewards from PackageContents and hands them to the list
 * prepared in OnCreate.
 */
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Ui.Rewards;

/// <summary>Lists what a package holds.</summary>
public sealed class UIPackageItemExplainPopup : UIBaseWindow
{
    public UIListView mRewardScroll = null!;
    public Label? mTitle;

    public static void Open(int itemId) => UIManager.Instance.OpenModalWindow<UIPackageItemExplainPopup>()?.SetPackageIndex(itemId);

    protected override void OnCreate()
    {
        base.OnCreate();
        // Sets the row size once, before ShowRewards fills the list.
        mRewardScroll.InitRewards();
    }

    public void SetPackageIndex(int index)
    {
        // An unknown item leaves the title and list untouched, though the window stays open.
        if (GameTableManager.GetNullableData<ItemTable>(index) is not { } item)
            return;
        mTitle.SetText(GameTableManager.GetText(item.name));
        mRewardScroll.ShowRewards(PackageContents.Of(index));
    }

    [Operation]
    public void OnConfirm() => OnClose();

    [Operation]
    public void OnClose()
    {
        if (!mIsClose)
            Close();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnClose();
        return true;
    }

    [GallerySample]
    internal static void Sample() => Open(950504);
}
