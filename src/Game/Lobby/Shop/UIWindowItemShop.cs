using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core;
using Brambello.Game.Lobby.Shop.Cells;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Lobby.Shop;

/// <summary>Sells packs of the one item that the player just missed. A tap buys at once, and the shop closes after the reward's popup.</summary>
public abstract class UIWindowItemShop : UIWindowShopBase
{
    private const int Shop = 210100;

    private readonly Checkout checkout = new();

    public Label? mLabelTitle, mLabelDesc;
    public AtlasSprite? mIcon;
    public UIShopItemBase[] mItems = [];

    private short mTabIndex;
    private Action? mSuccesBuyCallBack;

    /// <param name="succesBuyCallBack">Runs once after a purchase, and not when the player only closes the shop.</param>
    public void Init(ItemTable itemInfo, Action? succesBuyCallBack)
    {
        mTabIndex = itemInfo.tapID;
        mLabelTitle.SetText($"{GameTableManager.GetText(itemInfo.name)} {GameTableManager.GetText(Shop)}");
        mLabelDesc.SetText(GameTableManager.GetText(itemInfo.desc));
        mIcon.SetSprite(itemInfo.icon);
        mSuccesBuyCallBack = succesBuyCallBack;
        Refresh();
    }

    public override void Refresh() => FillCells(mItems, mTabIndex, OnRowClick);

    public override void OnBuytem(ShopTable row)
    {
        if (mIsClose || checkout.IsBusy || !UIUtils.GoodsCheck((GoodsType)row.moneyType, row.price))
            return;
        checkout.Buy(row, () => ShowReward(row));
    }

    public void OnBuytemByAd(ShopTable row)
    {
        if (!checkout.IsBusy && AdOf(row.itemId) is { } ad)
            BuyForAd(row, ad);
    }

    [Operation]
    public void OnSuccessClose()
    {
        Once.Take(ref mSuccesBuyCallBack)?.Invoke();
        OnClose();
    }

    public override void Close()
    {
        checkout.Cancel();
        base.Close();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        checkout.Cancel();
    }

    /// <summary>The kind of ad that pays for an item; null for one that this shop doesn't give for ads.</summary>
    protected abstract AdApiType? AdOf(int itemId);

    /// <summary>The player has dismissed the reward's popup, which is still fading.</summary>
    protected virtual void OnRewardSeen() { }

    private void OnRowClick(ShopTable row)
    {
        if (row.IsPaidByAd())
            OnBuytemByAd(row);
        else
            OnBuytem(row);
    }

    private void ShowReward(ShopTable row)
    {
        var reward = new UIRewardPopUpData { mRewards = [new() { itemId = row.itemId, quantity = row.itemCount }], mCloseCallback = OnRewardSeen };
        if (UIManager.Instance.OpenModalWindow<UIRewardSinglePopUp>(reward) is { } popup)
            popup.SetInActiveCallBack(OnSuccessClose);
        else
            OnSuccessClose();
    }
}
