using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Lobby.Widgets;

/// <summary>The button for the shop's gift that an ad brings, with how often it can still be had today.</summary>
public sealed class UIAdMovie : Component
{
    private const int UsualHeight = 80;

    public Button? mBtn;
    public Node? mObjCount, mObjNew;
    public Label? mLabelCount;

    public int BtnHeight => (int?)mBtn?.Get<Widget>()?.Height ?? UsualHeight;

    public void UpdateCount(IEvent? data = null)
    {
        if (GameTableManager.Instance.ContentsConf is not { } conf || !GameTableManager.GetData<ShopTable>(conf.freeGold, out var offer))
            return;

        var taken = CachingManager.Instance.Purchases.GetCopyLimitInfo(offer.index);
        int left = offer.limitCount - (taken?.count ?? 0);
        mObjNew.SetActiveSelf(TimeManager.Instance.GetCurrentServerTimeLong >= (taken?.available ?? 0));
        mBtn.SetActiveSelf(left > 0);
        mLabelCount.SetText(GameAccountManager.IsLogging() ? $"{left}/{offer.limitCount}" : $"*/{offer.limitCount}");
    }

    [Operation]
    public void OnGiftClick()
    {
        ShopWindows.CreateShopUI();
        if (GameTableManager.Instance.ContentsConf is { } conf)
            UIManager.Instance.FindUIWindow<UIWindowShop>(active: true)?.ShowOffer(conf.freeGold);
    }

    /// <summary>The game doesn't use it yet.</summary>
    public void DisableCount() => mObjCount.SetActiveSelf(false);

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<FreeItemGoldBadge>(UpdateCount);
        this.ListenWhileEnabled<EventGoodsChange>(UpdateCount);
        UpdateCount();
    }
}
