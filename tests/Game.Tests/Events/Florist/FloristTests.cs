using Brambello.Game.Core.Messages;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.Events.Florist;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Events.Florist;

public sealed class FloristTests() : BoothTest<UIEventFloristPopup>(LimitedEvent.FLORIST, param1: 1)
{
    private const int Heart = (int)GoodsType.Heart;

    private static EventFloristTable Daily => FloristEvent.Goods.First(static row => row.limitType == LimitDayType.Day && row.itemId != Heart);

    private static EventFloristTable Once => FloristEvent.Goods.First(static row => row.limitType == LimitDayType.Once);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_won_stage_brings_its_flowers(bool won)
    {
        int cheapest = FloristEvent.Goods.Min(static row => row.price);
        QuestManager.Instance.AddFloristCount(cheapest);
        EndStage(won);
        Assert.Equal((won ? cheapest : 0, won), (FloristEvent.FlowersOf(Record), HasBadge));
    }

    [Fact]
    public void Midnight_lifts_daily_limits_and_no_others()
    {
        var (once, daily) = (Once, Daily);
        Record.data[FloristEvent.Flowers] = [once.price + (daily.limitCount + 1) * daily.price];
        long before = Count(daily.itemId);
        var popup = Open();
        popup.OnReceiveItem(once.index);
        for (int i = 0; i <= daily.limitCount; i++)
            popup.OnReceiveItem(daily.index);
        Assert.Equal((before + daily.limitCount * daily.itemCount, $"{daily.price}"), (Count(daily.itemId), Text(popup.mFloristCount)));
        Assert.Equal([[once.index, daily.index], [1, daily.limitCount]], Record.data[2..]);

        PassDays(1);
        Assert.Equal([[daily.price], [once.index, daily.index], [1, 0]], Record.data[1..]);
    }

    [Fact]
    public void Hearts_that_would_be_lost_are_not_sold()
    {
        Record.data[FloristEvent.Flowers] = [999];
        Open().OnReceiveItem(FloristEvent.Goods.First(static row => row.itemId == Heart).index);
        Assert.Equal(999, FloristEvent.FlowersOf(Record));
    }

    [Fact]
    public void Nothing_is_sold_after_the_end_or_without_a_record()
    {
        Record.data[FloristEvent.Flowers] = [99];
        long wealth = Wealth;
        var popup = Open();
        PassDays(7);
        popup.OnReceiveItem(Daily.index);
        FloristHandler.OnFloristBuyMessage(new EventFloristMsg(Row.id + 1, FloristEvent.Goods[0], isFirstReward: true));
        Assert.Equal((wealth, 99), (Wealth, FloristEvent.FlowersOf(Record)));
    }

    [Fact]
    public void A_purchase_outlasts_a_kill()
    {
        var daily = Daily;
        Record.data[FloristEvent.Flowers] = [daily.price + 15];
        long before = Count(daily.itemId);
        Open().OnReceiveItem(daily.index);
        Game.Frame();
        Game.Start();
        Assert.Equal((before + daily.itemCount, 15), (Count(daily.itemId), FloristEvent.FlowersOf(Record)));
    }
}
