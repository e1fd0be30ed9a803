using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.Events.Roulette;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Events.Roulette;

public sealed class RouletteTests() : EventPlayTest<UIEventRoulettePopup>(LimitedEvent.ROULETTE)
{
    private static List<GachaTable> Prizes => GameTableManager.Instance.GetGachaGroup(RouletteEvent.GachaGroup)!;

    [Fact]
    public void The_wheel_has_a_prize_for_each_slot_with_keys_in_a_row() =>
        Assert.Equal(Enumerable.Range(Prizes[0].index, Open().mBoardItem.Length), Prizes.Select(prize => prize.index));

    [Fact]
    public void Two_quick_taps_spin_once_and_the_slot_under_the_pointer_is_what_was_paid()
    {
        var prize = Prizes[3];
        for (int i = 0; i < Prizes.Count; i++)
            Prizes[i] = Prizes[i] with { probability = i == 3 ? 1 : 0 };
        Record.data[1][2] = 2;
        long before = Count(prize.itemId);
        var popup = Open();
        popup.OnSpin();
        popup.OnSpin();
        Assert.Equal((before + prize.count, true), (Count(prize.itemId), UIUtils.GetClickLock()));
        Assert.Equal([0, 0, 1, 1], Record.data[1]);

        Game.Until(() => Shown<UIEventRewardPopup>() is not null);
        Assert.Equal(-1332, popup.mTweenRotation.value, tolerance: 0.01);
        Assert.Same(popup.mBoardItem[3], popup.mBoardItem.MaxBy(slot => slot.mItemParent!.Position.Y));
        Assert.False(UIUtils.GetClickLock());
    }

    [Fact]
    public void Stages_earn_tickets_that_are_taken_in_order()
    {
        for (int i = 0; i < 7; i++)
            Store.Events.UpdateStageEnd(isSuccess: i % 2 == 0);
        Open().OnTickets();
        var tickets = Shown<UIEventRouletteTicketPopup>()!.mTickets;
        foreach (int tapped in (int[])[1, 0, 0, 1, 2])
            tickets[tapped].OnTake();

        Assert.Equal([7, 2, 3, 0], Record.data[1]);
        Assert.Equal("7/10", tickets[2].mReciveRequireLabel!.Text);
        Assert.Equal("3", Shown<UIEventRoulettePopup>()!.mTicketLabel!.Text);
    }

    [Fact]
    public void Yesterdays_ticket_is_not_paid_after_midnight_and_the_gauge_stays()
    {
        Record.data[1] = [3, 0, 4, 7];
        Record.data[2] = [5];
        Open().OnTickets();
        PassDays(1);
        Shown<UIEventRouletteTicketPopup>()!.mTickets[0].OnTake();

        Assert.Equal([[TimeManager.Instance.ServerTimeDayExpireLong], [0, 0, 1, 7], [5]], Record.data);
    }

    [Fact]
    public void Only_the_go_button_leads_to_a_stage()
    {
        int stages = 0;
        UIEvent.AddEvent<EventStageReady>(_ => stages++);
        var popup = Open();
        foreach (string button in (string[])["mGoGameButton", "UIEventRouletteTicketPopup/btn_close"])
        {
            popup.OnTickets();
            Game.Play($"wait 0.4\ntap {button}\nwait 0.4");
            Assert.Equal((1, null), (stages, Shown<UIEventRouletteTicketPopup>()));
        }
    }

    [Fact]
    public void A_gauge_step_pays_once_also_without_a_session_and_outlasts_a_crash()
    {
        int required = RouletteEvent.Steps()[0].requireCount;
        Record.data[1] = [0, 0, 0, required];
        Assert.True(HasBadge);
        long gold = Count(Gold);
        var step = Open().mGaugeItem[0];
        TimeManager.Instance.HasLoginSession = false;
        step.OnClick();
        step.OnClick();

        Game.Start().LogIn();
        Assert.Equal(gold + RouletteEvent.Steps()[0].rewardCount, Count(Gold));
        Assert.Equal([required], Record.data[2]);
    }

    [Fact]
    public void Nothing_is_paid_after_the_events_end_or_without_its_record()
    {
        long gold = Count(Gold);
        new EventRouletteMsg(Id + 1, 1, new() { itemId = Gold, count = 5 }).Send();
        var popup = Open();
        PassDays(8);
        popup.OnSpin();
        Assert.Equal((gold, 0), (Count(Gold), Record.data[1][3]));
    }
}
