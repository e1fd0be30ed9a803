using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Lobby.Shop;

/// <summary>Shows what a row gives and costs, and buys it when the player confirms.</summary>
public sealed class UIShopBuyPopup : UIBasePopup
{
    private const int Free = 1003013;

    private readonly Checkout checkout = new();

    public Node? mItemParent, mFreePerchase;
    public AtlasSprite? mPerchaseIcon;
    public Label? mPerchase, mDescription;
    public Table? mPerchageTable;

    private ShopTable mShopTable;
    private Action? mSuccessCallBack;
    private UIStandardItem? mStandardItem;

    /// <summary>A purchase is under way.</summary>
    public bool mBuyButtonClick => checkout.IsBusy;

    public void SetData(ShopTable row)
    {
        mShopTable = row;
        (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(row.itemIndex);
        if (GameTableManager.GetNullableData<ItemTable>(row.itemId) is { } item)
            mDescription.SetText(UIUtils.GetQuantityForX(item.name, row.itemCount + row.bonus));
        bool isFree = row.price <= 0;
        mPerchaseIcon.ShowItem(row.moneyType);
        mPerchase.SetText(isFree ? GameTableManager.GetText(Free) : UIUtils.GetCountComma(row.price));
        mPerchaseIcon.SetActiveSelf(!isFree);
        mPerchase.SetActiveSelf(!isFree);
        mFreePerchase.SetActiveSelf(isFree);
        mPerchageTable?.Reposition();
    }

    public void SetSuccessCallBack(Action? callback) => mSuccessCallBack = callback;

    [Operation]
    public void OnConfirmClick()
    {
        if (mIsClose || mBuyButtonClick || !UIWindowShopBase.IsBuyItem(mShopTable))
            return;

        if (ShopChecks.HasRoomFor(mShopTable))
            checkout.Buy(mShopTable, OnBought, RestoreSession);
        else
            Close();
    }

    [Operation]
    public void OnClose() => Close();

    public override void Close()
    {
        checkout.Cancel();
        base.Close();
    }

    protected override void OnDisable() => checkout.Cancel();

    private static void RestoreSession()
    {
        if (!WebManager.IsConnectServer())
            GameAccountManager.Instance.RequestLoginSession(indicator: true, callback: null);
    }

    private void OnBought()
    {
        if (PackageContents.Of(mShopTable.itemId) is [_, ..] contents)
            RewardPopups.Show(new() { mRewards = contents });
        if (Once.Take(ref mSuccessCallBack) is not { } succeeded)
            return;
        succeeded();
        Close();
    }

    [GallerySample]
    internal static void Sample() =>
        ShopWindows.CreateShopBuyPopup(GameTableManager.GetNullableData<ShopTable>(921101) ?? default, static () => { });
}
