using Brambello.Game.Tables;
using Brambello.Game.Tests.Tables;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Economy;

/// <summary>Whatever is sold is worth its price, measured by the other prices.</summary>
public sealed class PriceTests : RealTablesTest
{
    private static ContentsConfiguration Conf => GameTableManager.Instance.ContentsConf!;

    private static double Continue => Goods.Worth(Goods.Diamond, Conf.continueCost![0]);

    [Fact]
    public void A_larger_pack_costs_less_for_each_piece()
    {
        Load();
        foreach (int item in Goods.Shop.Select(static row => row.itemId).Distinct())
            foreach (var (small, large) in Goods.Packs(item).Zip(Goods.Packs(item).Skip(1)))
            {
                double part = PriceOf(large) / (large.itemCount + large.bonus) / (PriceOf(small) / (small.itemCount + small.bonus));
                if (small.itemCount == large.itemCount)
                    Check(part is > 0.75 and < 1.33, $"shop {large.index} asks {part:0.00} times what {small.index} asks");
                else
                    Check(part < 1, $"shop {large.index} is no better than {small.index}");
            }

        Assert.Empty(Faults);
    }

    [Fact]
    public void A_bag_holds_more_than_its_price_would_buy_piece_by_piece()
    {
        Load();
        foreach (var bag in Goods.Shop.Where(static row => row.package == 1))
        {
            double worth = PackageContents.Of(bag.itemId).Sum(static part => Goods.Worth(part.itemId, part.quantity)) / PriceOf(bag);
            // What everybody can buy only once may be a present.
            double most = bag.limitType == LimitDayType.Once ? 5 : 3;
            Check(worth >= 1.15 && worth <= most, $"shop {bag.index}: worth {worth:0.00} prices, not 1.15 to {most}");
        }

        Assert.Empty(Faults);
    }

    [Fact]
    public void The_paid_track_of_every_month_is_worth_the_pass()
    {
        Load();
        double price = PriceOf(Goods.Packs(Conf.attendanceId).Single());
        foreach (var month in Rows<PlayPassTable>().GroupBy(static level => level.month))
        {
            double worth = month.Sum(static level => Goods.Worth(level.rewardId2, level.rewardCount2)) / price;
            Check(worth is >= 1.5 and <= 4, $"pass {month.Key}: worth {worth:0.00} prices, not 1.5 to 4");
        }

        Assert.Empty(Faults);
    }

    /// <summary>A continue is bought when it is known to be needed, and gives more than any item. A heart only gives another try.</summary>
    [Fact]
    public void Items_and_hearts_cost_a_fitting_part_of_a_continue()
    {
        Load();
        foreach (int item in Goods.Items)
            Part(item, least: 0.15, most: 0.6);
        Part(Goods.Heart, least: 0.1, most: 0.3);
        Assert.Empty(Faults);

        void Part(int item, double least, double most)
        {
            double part = Goods.Worth(item, 1) / Continue;
            Check(part >= least && part <= most, $"item {item}: costs {part:0.###} of a continue, not {least} to {most}");
        }
    }

    private static double PriceOf(ShopTable row) => Goods.Worth(row.moneyType, row.price);
}
