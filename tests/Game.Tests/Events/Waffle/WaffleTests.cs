using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.Events.Waffle;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Events.Waffle;

public sealed class WaffleTests() : BoothTest<UIEventWafflePopup>(LimitedEvent.WAFFLE, param1: 2)
{
    private static EventWaffleGachaTable Box => GameTableManager.Instance.GetWaffleGachaTable()[0];

    [Fact]
    public void Waffles_equal_to_the_price_buy_one_draw_on_any_day()
    {
        QuestManager.Instance.AddWaffleCount(Box.gachaPrice);
        EndStage(won: true);
        PassDays(2);
        Assert.True(HasBadge);

        long wealth = Wealth;
        var popup = Open();
        popup.OnClickGachaReward(Box);
        popup.OnClickGachaReward(Box);
        Assert.Equal([[Row.end], [0], [1], []], Record.data);
        Assert.True(Wealth > wealth);
        Assert.False(HasBadge);
    }

    [Fact]
    public void A_milestone_pays_once_and_not_before_it_is_reached()
    {
        var milestones = GameTableManager.Instance.GetWaffleTable();
        int second = milestones[1].requireCount, third = milestones[2].requireCount;
        Record.data[WaffleEvent.Draws] = [second + 1];
        long wealth = Wealth;
        var popup = Open();
        Assert.Equal($"{second + 1}/{third}", Text(popup.mRewardCount));
        Assert.Equal(1f / (third - second), popup.mGaugeItem[2].mProgressBar!.Value, precision: 3);

        foreach (int i in new[] { 0, 0, 2 })
            popup.OnClickReward(milestones[i]);
        Assert.Equal([milestones[0].index], Record.data[WaffleEvent.Claimed]);
        Assert.Equal(wealth + milestones[0].rewardCount, Wealth);
    }

    [Fact]
    public void Nothing_is_drawn_after_the_end()
    {
        Record.data[WaffleEvent.Waffles] = [99];
        var popup = Open();
        PassDays(7);
        popup.OnClickGachaReward(Box);
        Assert.Equal(99, WaffleEvent.WafflesOf(Record));
    }
}
