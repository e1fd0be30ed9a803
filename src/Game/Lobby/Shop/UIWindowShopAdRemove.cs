using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Lobby.Shop.Cells;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Lobby.Shop;

/// <summary>Sells the package that switches off the ads between stages.</summary>
[GallerySample]
public sealed class UIWindowShopAdRemove : UIWindowShopBase
{
    public enum ADREMOVE_STATE { CAN_BUY, BUY_PERMANETLY, USE_PERMANETLY }

    private const int AlreadyWithoutAds = 1021007;

    public UIShopItemBase[] mItemHelper = [];
    public AtlasSprite[] mPackageItemInfo = [];
    public Label[] mPackageItemCount = [];

    /// <summary>One object for each state.</summary>
    public Node?[] mExplainGroups = [];

    public static ADREMOVE_STATE mState =>
        ShopChecks.CanBuyLimitItem(Package) ? ADREMOVE_STATE.CAN_BUY : IsWithoutAds ? ADREMOVE_STATE.USE_PERMANETLY : ADREMOVE_STATE.BUY_PERMANETLY;

    /// <summary>The id of both the package's row and its item.</summary>
    private static int Package => GameTableManager.Instance.ContentsConf?.adremovePackageIndex ?? 0;

    private static bool IsWithoutAds => CachingManager.Instance.Hearts.IsUseAdRemovePeriod();

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        PackageContents.Show(Package, mPackageItemInfo, mPackageItemCount);
        Refresh();
        ShowState();
    }

    public override void OnBuytem(ShopTable row)
    {
        if (row.index != Package && IsWithoutAds)
            UIWindowToast.Show(AlreadyWithoutAds);
        else
            base.OnBuytem(row);
    }

    public override void ShopBuySuccessCallBack() => Close();

    public override void Refresh() => FillCells(mItemHelper, (int)ShopType.ADREMOVE, OnBuytem);

    public override void Close()
    {
        UIEvent.Invoke<EventShopBuyRemoveItem>();
        base.Close();
    }

    protected override void OnFrame() => ShowState();

    private void ShowState() => mExplainGroups.ShowGroupArrayObject((int)mState);
}
