using Brambello.Game.Account.Ads;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby.Shop;

/// <summary>Sells an item that is taken along into a stage.</summary>
public sealed class UIWindowStageReadyShop : UIWindowItemShop
{
    protected override AdApiType? AdOf(int itemId) => itemId switch
    {
        StageItems.ThreeMoves => AdApiType.ITEM_ADDTURN,
        StageItems.Rainbow => AdApiType.ITEM_RAINBOWCANDY,
        StageItems.BombPair => AdApiType.ITEM_MILKYCANDY,
        _ => null,
    };

    [GallerySample]
    internal static void Sample() => ShopWindows.LackITemShopOpen(StageItems.ThreeMoves, maxNeedCount: 1, succesBuyCallBack: null);
}
