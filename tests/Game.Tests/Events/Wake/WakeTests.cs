using Brambello.Game.Core.Messages;
using Brambello.Game.Events;
using Brambello.Game.Events.Wake;

namespace Brambello.Game.Tests.Events.Wake;

public sealed class WakeTests() : EventPlayTest<UIEventWakePopup>(LimitedEvent.WAKE)
{
    [Fact]
    public void A_step_pays_once_when_the_gauge_has_just_reached_it()
    {
        int hits = WakeEvent.Steps()[0].requireCount;
        Record.last = hits;
        Assert.True(HasBadge);
        long gold = Count(Gold);
        for (int visits = 0; visits < 2; visits++)
        {
            foreach (var step in Open().mRewardItem)
                step.OnClick();
            Close<UIEventWakePopup>();
        }

        Assert.Equal((gold + WakeEvent.Steps()[0].rewardCount, false), (Count(Gold), HasBadge));
        Assert.Equal([hits], Record.data[2]);
    }

    [Fact]
    public void The_alarm_rings_at_the_last_step_and_the_popup_still_closes()
    {
        Record.last = WakeEvent.Steps()[^1].requireCount;
        Assert.Equal("alarm", Open().mEnableAni!.StateName);
        Game.Play("tap btn_close\nwait 0.4");
        Assert.Null(Shown<UIEventWakePopup>());
    }

    [Fact]
    public void A_battery_prize_is_remembered_for_the_day()
    {
        long gold = Count(Gold);
        new EventWakeMsg(Id, stageId: 4, new() { itemId = Gold, count = 50 }).Send();
        Assert.Equal(gold + 50, Count(Gold));
        Assert.Equal([4], Record.data[1]);
        PassDays(1);
        Assert.Empty(Record.data[1]);
    }
}
