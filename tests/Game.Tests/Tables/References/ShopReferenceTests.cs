using Brambello.Game.Lobby.Gacha;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Tables.References;

public sealed class ShopReferenceTests : RealTablesTest
{
    private const int Heart = (int)GoodsType.Heart, Diamond = (int)GoodsType.Diamond, Gold = (int)GoodsType.Gold;

    [Fact]
    public void Every_row_can_be_bought_where_it_stands()
    {
        Load();
        var conf = GameTableManager.Instance.ContentsConf!;
        foreach (var row in Rows<ShopTable>())
        {
            bool hasOwnWindow = row.index == conf.beginnerPackageIndex || row.itemId == conf.attendanceId;
            bool isListed = row.tab is 10 or 20 or 21 or 22 or 70 || GameTableManager.GetNullableData<ItemTable>(row.itemId)?.tapID == row.tab;
            Check(isListed != hasOwnWindow, $"shop {row.index}: exactly one window must offer it");
            Check(row.IsPaidByAd() || row.moneyType is Heart or Diamond or Gold, $"shop {row.index}: no shop takes its money");
            Check(row.price > 0 || row.limitType != LimitDayType.None, $"shop {row.index}: a free row needs a limit");
            Check(row.bonus == 0 || row.tab is 20 or 21, $"shop {row.index}: only the main shop shows a bonus");
        }

        foreach (var (tab, count) in Rows<ShopTable>().Where(static row => row.onSale > 0).CountBy(static row => row.tab))
            Check(count <= CellsOf(tab), $"shop tab {tab}: its window shows {CellsOf(tab)} of {count} offers");

        Assert.Contains(Rows<ShopTable>(), row => row.IsPaidByAd() && row.itemId == Diamond);
        Assert.Empty(Faults);
    }

    /// <summary>There are few profile pictures to draw, and then a ticket is worth nothing.</summary>
    [Fact]
    public void Nothing_that_is_bought_again_and_again_holds_a_picture_ticket()
    {
        Load();
        foreach (var row in Rows<ShopTable>().Where(static row => row.limitType != LimitDayType.Once))
            Check(PackageContents.Of(row.itemId).All(static part => part.itemId != UIWindowGacha.Ticket), $"shop {row.index}");
        foreach (var level in Rows<PlayPassTable>())
            Check(level.rewardId != UIWindowGacha.Ticket && level.rewardId2 != UIWindowGacha.Ticket, $"e_playpass {level.index}");
        Assert.Empty(Faults);
    }

    [Fact]
    public void No_round_of_purchases_ends_with_more_than_it_began_with()
    {
        Load();
        Assert.True(BestRate(Diamond, Gold) * BestRate(Gold, Diamond) < 1);
        Assert.True(BestRate(Diamond, Diamond) < 1 && BestRate(Gold, Gold) < 1);
    }

    /// <summary>How many offers a tab's window has cells for. Any others would never be seen.</summary>
    private static int CellsOf(int tab) => tab switch
    {
        10 => 6,
        20 or 70 => 1,
        21 or 22 or 90 => int.MaxValue,
        _ => 3,
    };

    /// <summary>Returns the most of one currency that any row gives for one of another.</summary>
    private double BestRate(int paid, int got) => Rows<ShopTable>()
        .Where(row => row.moneyType == paid && row.price > 0)
        .Select(row => (double)AmountOf(got, row) / row.price)
        .DefaultIfEmpty()
        .Max();

    private static int AmountOf(int item, ShopTable row) => row.itemId == item
        ? row.itemCount + row.bonus
        : PackageContents.Of(row.itemId).Where(content => content.itemId == item).Sum(content => content.quantity);
}
