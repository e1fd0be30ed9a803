using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Account.Ads;
using Brambello.Game.Lobby.Shop.Cells;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Device;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Lobby.Shop;

/// <summary>The main shop: an offer on top, and below it a list of packages and gold.</summary>
[GallerySample]
public sealed class UIWindowShop : UIWindowGoodsShop
{
    private const float LineWidth = 810, LineHeight = 458;

    public UIListView mListView = null!;
    public UIShopTopExplain? mTopExplain;

    /// <summary>Takes the drags that begin between the cells.</summary>
    public Widget? mDrageWidget;

    /// <summary>The legal notices, and those of Korea and of Japan.</summary>
    public Node? objBottom, objKR, objJP;

    private static ShopTable? mShopTopItemTable => GameTableManager.Instance.GetTabShopTable((int)ShopType.NORMAL_TOP, 0);

    protected override void OnCreate()
    {
        base.OnCreate();
        mListView.OnUpdateItem = OnScrollUpdateItem;
        mListView.Init(LineWidth, LineHeight, itemCount: 0, forceItemSize: true);
    }

    public override void SetInfo(IUIInfoData? data)
    {
        ShowTopOffer();
        ShowFooter(AccountTerms.GetCountryCode());
        mListView.SetItemCount(UIScrollItemShopGroup.LineCount, refresh: false);
        mListView.Reset();
        base.SetInfo(data);
    }

    /// <summary>Scrolls to the line of an offer; one that isn't in the list leaves it where it is.</summary>
    public void ShowOffer(int index)
    {
        if (UIScrollItemShopGroup.LineOf(index) is { } line)
            mListView.SetFocusImmediate(line, backwards: false);
    }

    public override void OnScrollUpdateItem(int index, Node cell) => cell.Get<UIScrollItemShopGroup>()?.SetItemInfo(index, OnBuytem, Refresh);

    public override void OnBuytem(ShopTable row)
    {
        if (!row.IsPaidByAd())
            base.OnBuytem(row);
        else if (!mIsClose && AdOf(row) is { } ad && ShopChecks.HasRoomFor(row))
            AdManager.Instance.ShowRewardedAd(ad, () => base.OnBuytem(row));
    }

    public override void Refresh()
    {
        GameTableManager.Instance.ShopAllBadgeRefrsh();
        ShowRows();
    }

    /// <param name="address">The id of the text that holds the page's address.</param>
    [Operation]
    public void OnLegalPage(int address) => UIWebviewWindow.OpenWebView(GameTableManager.GetText(address));

    private static AdApiType? AdOf(ShopTable row) => (GoodsType)row.itemId switch
    {
        GoodsType.Heart => AdApiType.SHOP_HEART,
        GoodsType.Diamond => AdApiType.SHOP_DIAMOND,
        GoodsType.Gold => AdApiType.SHOP_GOLD,
        _ => null,
    };

    private void ShowRows()
    {
        ShowTopOffer();
        mListView.Refresh(isRestrictWithinBounds: false);
    }

    private void ShowTopOffer()
    {
        mTopExplain.SetActiveSelf(mShopTopItemTable is not null);
        if (mShopTopItemTable is { } row)
            mTopExplain?.SetInfo(row, OnBuytem, Refresh);
    }

    /// <summary>The list takes the room that the footer and the top offer leave.</summary>
    private void ShowFooter(string country)
    {
        bool hasFooter = country is "kr" or "jp";
        objBottom.SetActiveSelf(hasFooter);
        objKR.SetActiveSelf(country == "kr");
        objJP.SetActiveSelf(country == "jp");

        var (height, clipY, dragY) = (hasFooter, hasTopOffer: mShopTopItemTable is not null) switch
        {
            (hasFooter: false, hasTopOffer: true) => (885, -137, -130),
            (hasFooter: false, hasTopOffer: false) => (1080, 29, -28),
            (hasFooter: true, hasTopOffer: true) => (770, -80, -73),
            (hasFooter: true, hasTopOffer: false) => (970, 14, 21),
        };

        if (mListView.mScrollView.Panel is { } panel)
            panel.BaseClip = panel.BaseClip with { Y = clipY, W = height };

        if (mDrageWidget is null)
            return;
        mDrageWidget.Size = mDrageWidget.Size with { Y = height };
        mDrageWidget.Node.LocalPosition = mDrageWidget.Node.LocalPosition with { Y = dragY };
    }

    [GallerySample("gold")]
    internal static void GoldSample() =>
        UIManager.Instance.OpenModalWindow<UIWindowShop>()?.mListView.SetFocusImmediate(UIScrollItemShopGroup.LineCount - 2, backwards: false);
}
