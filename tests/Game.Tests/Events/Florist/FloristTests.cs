using Brambello.Game.Core.Messages;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.Events.Florist;

namespace Brambello.Game.Tests.Events.Florist;

public sealed class FloristTests() : BoothTest<UIEventFloristPopup>(LimitedEvent.FLORIST, param1: 1)
{
    private const int DailyGold = 1, Heart = 2, HammersOnce = 4;

    [Theory]
    [InlineData(true, 10)]
    [InlineData(false, 0)]
    public void Only_a_won_stage_brings_its_flowers(bool won, int held)
    {
        QuestManager.Instance.AddFloristCount(10);
        EndStage(won);
        Assert.Equal((held, won), (FloristEvent.FlowersOf(Record), HasBadge));
    }

    [Fact]
    public void Midnight_lifts_daily_limits_and_no_others()
    {
        Record.data[FloristEvent.Flowers] = [125];
        long gold = Count(Gold);
        var popup = Open();
        foreach (int row in new[] { HammersOnce, DailyGold, DailyGold, DailyGold })
            popup.OnReceiveItem(row);
        Assert.Equal((gold + 100, "15"), (Count(Gold), Text(popup.mFloristCount)));
        Assert.Equal([[HammersOnce, DailyGold], [1, 2]], Record.data[2..]);

        PassDays(1);
        Assert.Equal([[15], [HammersOnce, DailyGold], [1, 0]], Record.data[1..]);
    }

    [Fact]
    public void Hearts_that_would_be_lost_are_not_sold()
    {
        Record.data[FloristEvent.Flowers] = [99];
        Open().OnReceiveItem(Heart);
        Assert.Equal(99, FloristEvent.FlowersOf(Record));
    }

    [Fact]
    public void Nothing_is_sold_after_the_end_or_without_a_record()
    {
        Record.data[FloristEvent.Flowers] = [99];
        long wealth = Wealth;
        var popup = Open();
        PassDays(7);
        popup.OnReceiveItem(DailyGold);
        FloristHandler.OnFloristBuyMessage(new EventFloristMsg(Row.id + 1, FloristEvent.Goods[0], isFirstReward: true));
        Assert.Equal((wealth, 99), (Wealth, FloristEvent.FlowersOf(Record)));
    }

    [Fact]
    public void A_purchase_outlasts_a_kill()
    {
        Record.data[FloristEvent.Flowers] = [25];
        long gold = Count(Gold);
        Open().OnReceiveItem(DailyGold);
        Game.Frame();
        Game.Start();
        Assert.Equal((gold + 50, 15), (Count(Gold), FloristEvent.FlowersOf(Record)));
    }
}
