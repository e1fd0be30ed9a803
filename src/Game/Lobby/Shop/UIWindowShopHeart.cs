using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Time;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Shop.Cells;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Lobby.Shop;

/// <summary>Sells hearts, and shows how many the player has and when the next one comes.</summary>
[GallerySample]
public sealed class UIWindowShopHeart : UIWindowGoodsShop
{
    private const int Unlimited = 1200042, NoHearts = 1004013, NextHeart = 1004012, AllHearts = 1004014;

    public UIShopItemBase[] mItems = [];
    public Label? mTime, mHeart, mHeartExplain;
    public AtlasSprite? mHeartIcon;

    /// <summary>The values that the labels show, so that these are written only after a change.</summary>
    private (bool IsUnlimited, int Hearts, long Seconds)? shown;

    public override void SetInfo(IUIInfoData? data)
    {
        shown = null;
        ShowHearts();
        ShowRows();
        base.SetInfo(data);
    }

    public override void OnBuytem(ShopTable row)
    {
        if (ShopChecks.HasRoomFor(row))
            base.OnBuytem(row);
    }

    public override void Refresh() => TapItemRefresh();

    [Operation]
    public void TapItemRefresh()
    {
        GameTableManager.Instance.ShopAllBadgeRefrsh();
        ShowRows();
    }

    [Operation]
    public void OnFriendClick() => LobbyShortcuts.CreateFriendUI();

    /// <summary>In a stage the goods bar came with this shop, and goes with it.</summary>
    public override void Close()
    {
        base.Close();
        if (GameSceneManager.Instance.GetCurSceneType() == GameSceneType.StageScene)
            UIManager.Instance.FindUIWindow<UIWindowTopWidget>(active: true)?.Close();
    }

    protected override void OnFrame() => ShowHearts();

    private void ShowRows() => FillCells(mItems, (int)ShopType.HEART, OnRowClick);

    private void OnRowClick(ShopTable row)
    {
        if (!row.IsPaidByAd())
            OnBuytem(row);
        else if (ShopChecks.HasRoomFor(row))
            BuyForAd(row, AdApiType.SHOP_HEART);
    }

    private void ShowHearts()
    {
        var hearts = CachingManager.Instance.Hearts;
        hearts.UpdateHeartTime();
        long unlimitedFor = hearts.GetHeartPeriodTime() - TimeManager.Instance.GetCurrentServerTimeLong;
        bool isUnlimited = unlimitedFor > 0;
        int count = hearts.GetTotalHeartCount();
        long seconds = isUnlimited ? unlimitedFor : hearts.GetHeartUpdateRemainTime();
        if (shown == (isUnlimited, count, seconds))
            return;

        shown = (isUnlimited, count, seconds);
        mHeart.SetActiveSelf(!isUnlimited);
        if (isUnlimited)
            ShowUnlimited(seconds);
        else
            ShowCount(count, seconds);
    }

    private void ShowUnlimited(long seconds)
    {
        mHeartIcon.SetSprite("heart_unlimit");
        mHeartExplain.SetText(GameTableManager.GetText(Unlimited));
        mTime.SetText(UIUtils.GetTimeStringAuto(seconds));
    }

    private void ShowCount(int count, long secondsToNext)
    {
        int explanation = count <= 0 ? NoHearts : count < GameTableManager.Instance.ContentsConf?.heartMax ? NextHeart : AllHearts;
        mHeartIcon.SetSprite("icon_common_heart_00");
        mHeartExplain.SetText(GameTableManager.GetText(explanation));
        mHeart.SetNumber(count);
        mTime.SetText(secondsToNext > 0 ? UIUtils.GetTimeString(secondsToNext, TimeStringType.LongTimePattern2) : GameTableManager.GetText(TextId.Full));
    }
}
