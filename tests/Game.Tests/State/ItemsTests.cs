using Brambello.Game.Core.Time;
using Brambello.Game.State.Records;

namespace Brambello.Game.Tests.State;

public sealed class ItemsTests : StateTest
{
    private const int Diamond = 6, Advertisement = 7, StarPiece = 8, Gold = 10, ByServerTime = 950003, Unknown = 12345;

    [Fact]
    public void Bought_gold_is_spent_first()
    {
        Start();
        Store.Purse.AddGoldCount(20, paid: true);
        Assert.Equal((40, 100, 0), (Store.Purse.GetPersent(Gold, -50), Store.Purse.GetPersent(Gold, -10), Store.Purse.GetPersent(Gold, 50)));
        Store.Items.AddItem(Gold, -30);
        var gold = Store.GameCache.inventoryCache.gold;
        Assert.Equal((90, 0, 20, 30), (gold.gold, gold.paidGold, gold.paidGoldSum, gold.usedGold));
    }

    [Fact]
    public void What_is_no_item_changes_nothing()
    {
        Start();
        foreach (int item in (int[])[0, Advertisement, Unknown])
        {
            Store.Items.AddItem(item, 1);
            Assert.Equal(0, Store.Items.GetItemCount(item));
        }

        Assert.Equal([9010], Store.GameCache.inventoryCache.items.Keys);
    }

    [Fact]
    public void Star_pieces_stop_at_their_limit()
    {
        Start();
        Store.Items.AddItem(StarPiece, 30_000);
        Store.Items.AddItem(StarPiece, 30_000);
        Assert.Equal(short.MaxValue, Store.Items.GetItemCount(StarPiece));
    }

    [Fact]
    public void A_timed_item_from_outside_a_login_lasts_its_time()
    {
        Start();
        Store.Items.AddItem(ByServerTime, 2);
        TimeManager.Instance.SetRealServerTime(Noon + 1100, isSetDayExpire: false);
        Assert.True(Store.Items.IsHaveItem(ByServerTime));
        TimeManager.Instance.SetRealServerTime(Noon + 1200, isSetDayExpire: false);
        Assert.False(Store.Items.IsHaveItem(ByServerTime));
    }

    [Fact]
    public void Logs_tell_the_change_and_what_is_held_after_it()
    {
        Start();
        Store.Items.AddItem(Gold, -30);
        Store.Logs.AddCommonItemLogCache(LogSubType.SHOP_USE, Gold, -30);
        Store.Logs.AddCommonItemLogCache(LogSubType.SHOP_GET, 5, 1);
        Store.Logs.AddCommonItemLogCache(LogSubType.SHOP_GET, Diamond, 0);
        var entry = Assert.Single(Store.LogsCache.commons);
        Assert.Equal((3, 6, 10, -30, 70), ((int)entry.type, (int)entry.subType, entry.idx, entry.quantity, entry.total));
    }

    [Fact]
    public void An_entry_is_queued_once_but_its_twin_too()
    {
        Start();
        var entry = new PlayLogData { stageId = 3 };
        Store.Logs.AddPlayLogCache(entry);
        Store.Logs.AddPlayLogCache(entry);
        Store.Logs.AddPlayLogCache(new() { stageId = 3 });
        Assert.Equal(2, Store.LogsCache.newPlays.Count);
    }

    [Fact]
    public void Produced_items_add_up_in_one_entry()
    {
        Start();
        Store.Logs.AddProduceAcireLogCache(LogSubType.PRODUCE, 9020, 2, 1, 10);
        Store.Logs.AddProduceAcireLogCache(LogSubType.PRODUCE, 9020, 3, 4, 20);
        var entry = Assert.Single(Store.LogsCache.CommonLogToArray());
        Assert.Equal((5, 4, 30), (entry.quantity, entry.val1, entry.val2));
    }
}
