using Brambello.Game.Core.Time;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.State;

public sealed class PurchasesTests : StateTest
{
    private const int Hearts = 1, Gold = 3, MoreGold = 4;

    private static GameTableManager Offers => GameTableManager.Instance;

    private static (bool Hearts, bool Gold) Badges
    {
        get
        {
            Offers.ShopAllBadgeRefrsh();
            return (UIEvent.HeartShopFreeBadge, UIEvent.NormalShopFreeBadge);
        }
    }

    private static void Take(int offer, short count, long available = 0) =>
        Store.GameCache.inventoryCache.purchases[offer] = new() { productId = offer, count = count, available = available };

    [Fact]
    public void A_badge_tells_what_is_free_now_and_the_clock_hears_when_to_look_again()
    {
        Tables["shop.csv"] = """
            index,tab,onSale,moneyType,price,limitCount,sort
            1,10,1,7,0,2,9
            2,10,1,6,12,9,1
            3,21,1,10,0,1,9
            4,20,1,10,0,1,9
            """;
        Start();
        UIManager.Instance.Initialize();
        Assert.Equal((true, true), Badges);

        Take(Hearts, 1, available: Noon + 600);
        Take(Gold, 1);
        Assert.Equal((false, true), Badges);
        Take(MoreGold, 1);
        Assert.Equal((false, false), Badges);
        Assert.Equal(Noon + 600, Offers.mRefresShopBadgeRefreshTime);

        Clock.Now = Noon + 600;
        Assert.Equal((true, false), Badges);
        Assert.Equal(0, Offers.mRefresShopBadgeRefreshTime);

        Take(Hearts, 2, available: Noon);
        Assert.Equal((false, false), Badges);
        Offers.ShopTableSortingAll();
        Assert.Equal([2, 1], Offers.GetTabShopTableList((int)ShopType.HEART).Select(static offer => offer.index));
    }

    /// <summary>A start sorts the offers when it loads them, which is before it knows that a new day has begun.</summary>
    [Fact]
    public void What_a_new_day_gives_again_comes_first_again()
    {
        Tables["shop.csv"] = """
            index,tab,onSale,moneyType,price,limitType,limitCount,sort
            3,21,1,10,0,Day,1,9
            4,21,1,6,20,None,9,1
            """;
        Start();
        Store.Purchases.LimitCountAdd(Gold, Noon, isCash: false);
        Offers.ShopTableSortingAll();
        Assert.Equal([MoreGold, Gold], Order());

        Clock.Now += 86400;
        TimeManager.Instance.StartTime();
        Store.ExpireDataInitialize();
        Assert.Equal([Gold, MoreGold], Order());

        static IEnumerable<int> Order() => Offers.GetTabShopTableList((int)ShopType.NORMAL).Select(static offer => offer.index);
    }
}
