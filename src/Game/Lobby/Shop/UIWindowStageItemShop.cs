using Brambello.Engine.Widgets;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core;
using Brambello.Game.Stage;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Lobby.Shop;

/// <summary>Sells an item in the middle of a stage. The board takes no moves, and its clock stands, while the shop is shown.</summary>
public sealed class UIWindowStageItemShop : UIWindowItemShop
{
    public Label? mDiamond;

    protected override void OnEnable()
    {
        base.OnEnable();
        PuzzleStageManager.Instance.OnChangedBoostMode(BoosterModeType.ActionMode);
        this.ListenWhileEnabled<EventGoodsChange>(ShowDiamonds);
        ShowDiamonds(null);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        PuzzleStageManager.Instance.OnChangedBoostMode(BoosterModeType.ActionExit);
    }

    protected override AdApiType? AdOf(int itemId) => itemId switch
    {
        StageItems.Hammer => AdApiType.ITEM_FISTCANDY,
        StageItems.Dynamite => AdApiType.ITEM_CROSSCANDY,
        StageItems.Shuffle => AdApiType.ITEM_BOMBCANDY,
        _ => null,
    };

    protected override void OnRewardSeen() => OnClose();

    private void ShowDiamonds(IEvent? data) => mDiamond.SetText(UIUtils.GetCountComma(CachingManager.Instance.Purse.GetDiamondCount()));

    [GallerySample]
    internal static void Sample() => ShopWindows.LackITemShopOpen(StageItems.Hammer, maxNeedCount: 1, succesBuyCallBack: null);
}
