using Brambello.Game.Account.Ads;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Lobby.Shop;

/// <summary>Sells what animals are fed and cured with.</summary>
public sealed class UIWindowActorItemShop : UIWindowItemShop
{
    public override void Close()
    {
        UIEvent.Invoke<WorldActorStateRefrsh>();
        base.Close();
    }

    protected override AdApiType? AdOf(int itemId) => itemId switch
    {
        9030 => AdApiType.ITEM_ACTOR_CURE,
        9031 => AdApiType.ITEM_ACTOR_FOOD,
        _ => null,
    };

    [GallerySample]
    internal static void Sample() => ShopWindows.LackITemShopOpen(950401, maxNeedCount: 1, succesBuyCallBack: null);
}
