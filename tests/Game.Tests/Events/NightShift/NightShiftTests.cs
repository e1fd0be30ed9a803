using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.Events.NightShift;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Events.NightShift;

public sealed class NightShiftTests() : BoothTest<UIEventNightShiftPopup>(LimitedEvent.NIGHTSHIFT)
{
    private EventNightShiftQuestTable Today => NightShiftEvent.TodayOf(Record)!.Value;

    [Theory]
    [InlineData(1, 10002)]
    [InlineData(4, 10005)]
    [InlineData(5, 10001)]
    public void The_quest_rows_go_round(int days, int row)
    {
        Row.begin = TimeManager.Instance.ServerTimeDayExpireLong;
        PassDays(days);
        Assert.Equal(row, Record.last);
    }

    [Fact]
    public void Three_quests_pay_once_each_and_earn_the_first_reward()
    {
        var reward = GameTableManager.Instance.GetNightShiftTable()[0];
        for (int earlier = 3; earlier < reward.requireCount; earlier++)
            NightShiftEvent.CountQuest(Record);
        long wealth = Wealth, total = NightShiftEvent.TotalOf(Record) + 3;
        var popup = Open();
        popup.OnClickQuestReward(0);
        popup.OnClickReward(reward.index);
        Assert.Equal(wealth, Wealth);

        EndStage(won: true, [.. Today.target!.Zip(Today.require!)]);
        Assert.True(HasBadge);
        foreach (int place in new[] { 0, 0, 1, 2, 3 })
            popup.OnClickQuestReward(place);
        popup.OnClickReward(reward.index);
        popup.OnClickReward(reward.index);
        Assert.Equal((wealth + Today.rewardCount!.Sum() + reward.rewardCount, $"{total}"), (Wealth, Text(popup.mTotalRewardCount)));
        Assert.False(HasBadge);

        PassDays(1);
        Assert.Equal(total, NightShiftEvent.TotalOf(Record));
        Assert.Equal([[reward.index], [0, 0, 0], []], Record.data[1..]);
    }

    [Fact]
    public void Yesterdays_quest_is_not_paid_from_todays_blocks()
    {
        long wealth = Wealth;
        var popup = Open();
        PassDays(1);
        Record.data[NightShiftEvent.Collected] = [999, 999, 999];
        popup.OnClickQuestReward(0);
        Assert.Equal(wealth, Wealth);
    }
}
