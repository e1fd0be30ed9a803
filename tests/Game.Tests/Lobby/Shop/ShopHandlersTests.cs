using Brambello.Game.Core.Messages;
using Brambello.Game.Flow;
using Brambello.Game.State.Records;
using Brambello.Game.Tests.State;

namespace Brambello.Game.Tests.Lobby.Shop;

/// <summary>A new player has 5 hearts, 50 diamonds and 100 gold.</summary>
public sealed class ShopHandlersTests : StateTest
{
    private const int Gold = 1, Hearts = 2, Dear = 3, Unknown = 4, ByAd = 5, Bag = 6;

    public ShopHandlersTests()
    {
        Tables["shop.csv"] = """
            index,onSale,limitType,itemId,itemCount,bonus,moneyType,price
            1,1,Day,10,100,10,6,50
            2,1,Day,5,1,0,6,1
            3,1,Day,10,1,0,6,51
            4,1,Day,777,1,0,6,1
            5,1,Day,9010,1,0,7,1
            6,1,Day,600,9,9,10,100
            """;
        Tables["item.csv"] = "index,baseId,package\n5,5,0\n6,6,0\n7,7,0\n10,10,0\n9010,9010,0\n9020,9020,0\n600,600,1";
        Tables["package.csv"] = "index,content,count\n600,\"{6,9010,9020}\",\"{7,3}\"";
        Start();
    }

    private static bool Buy(int offer) => GameSceneManager.Instance.SendMessage(new ShopBuyMsg(offer));

    private static (long Hearts, long Diamonds, long Gold, long Hammers) Held =>
        (Store.Items.GetItemCount(5), Store.Items.GetItemCount(6), Store.Items.GetItemCount(10), Store.Items.GetItemCount(9010));

    private static IEnumerable<(LogSubType, int, long, long, long)> Logged =>
        Store.LogsCache.commons.Select(static entry => ((LogSubType)entry.subType, entry.idx, entry.quantity, entry.total, entry.val1));

    [Fact]
    public void Gold_keeps_the_paid_share_of_the_diamonds_that_bought_it()
    {
        Store.Purse.AddDiamondCount(15, paid: true);
        Assert.True(Buy(Gold));
        Assert.Equal((5, 15, 210, 2), Held);
        Assert.Equal((33L, 0L, 1), (Store.Purse.GetCopyGoldData().paidGold, Store.Purse.GetCopyDiamondData().paidDia, Store.Purchases.GetLimitUseCount(Gold)));
        Assert.Equal([(LogSubType.SHOP_USE, 6, -50, 15, 10), (LogSubType.SHOP_GET, 10, 110, 210, Gold)], Logged);
        Assert.Equal(Gold, Assert.Single(Store.LogsCache.shops).productId);
    }

    [Theory]
    [InlineData(Hearts)]
    [InlineData(Dear)]
    [InlineData(Unknown)]
    [InlineData(99)]
    public void A_refused_purchase_changes_nothing(int offer)
    {
        Assert.False(Buy(offer));
        Assert.Equal((5, 50, 100, 2), Held);
        Assert.Equal((0, false, false), (Store.Purchases.GetLimitUseCount(offer), Store.GameCache.IsDirty, Store.LogsCache.HasLogs()));
    }

    [Fact]
    public void An_ad_costs_nothing()
    {
        Assert.True(Buy(ByAd));
        Assert.Equal((5, 50, 100, 3), Held);
        Assert.Equal([(LogSubType.AD_REWARD, 7, 1, 0, 9010)], Logged);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_game_that_is_killed_keeps_both_the_price_and_the_contents_of_a_package_or_neither(bool wasWritten)
    {
        Store.WriteGameCaching(changeId: true);
        Assert.True(Buy(Bag));
        if (wasWritten)
            Store.WriteDirtyCaching();
        Start();
        Assert.Equal(wasWritten ? (5, 57, 0, 5) : (5, 50, 100, 2), Held);
        Assert.Equal(0, Store.Items.GetItemCount(9020));
    }

    [Fact]
    public void Ads_around_a_stage_draws_and_friends_pay_what_their_messages_say()
    {
        Store.Items.AddItem(5, -2);
        Send(new AdStageHeartMsg());
        Send(new AdGoldDoneMsg(no: 1, gold: 4));
        Send(new AvatarGachaMsg(useItemIndex: 9010, gachaItemIndex: 9020));
        Send(new FriendSNSRewardMsg(rewardItemId: 10, rewardItemCount: 30));
        Assert.Equal((4, 54, 130, 1), Held);
        Assert.Equal((1, Noon), (Store.Items.GetItemCount(9020), Store.GameCache.userCache.user.snsFriendRwd));
        Assert.Equal([(LogSubType.AD_REWARD, 6, 4, 54, 6), (LogSubType.SHOP_GACHA, 9010, -1, 1, 9020), (LogSubType.SNS_REWARD, 10, 30, 130, 0)], Logged);
    }
}
