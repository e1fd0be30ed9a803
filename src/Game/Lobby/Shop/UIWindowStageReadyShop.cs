using Brambello.Game.Account.Ads;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby.Shop;

/// <summary>Sells an item that is taken along into a stage.</summary>
public sealed class UIWindowStageReadyShop : UIWindowItemShop
{
    protected override AdApiType? AdOf(int itemId) => itemId switch
    {
        9020 => AdApiType.ITEM_ADDTURN,
        9021 => AdApiType.ITEM_RAINBOWCANDY,
        9022 => AdApiType.ITEM_MILKYCANDY,
        _ => null,
    };

    [GallerySample]
    internal static void Sample() => ShopWindows.LackITemShopOpen(9020, maxNeedCount: 1, succesBuyCallBack: null);
}
