using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.Events.Roulette;
using Brambello.Game.State.Records;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.Events;

/// <summary>What all kinds share, tried on the wheel.</summary>
public sealed class EventRecordTests() : EventPlayTest<UIEventRoulettePopup>(LimitedEvent.ROULETTE)
{
    private static EventProgress Events => Store.Events;

    private static IEnumerable<long> Wheels => Store.GameCache.eventCache.events.Values.Where(r => r.name == "ROULETTE").Select(r => r.eventId).Order();

    private EventMasterData Row(long id, long from, long to, string name = "ROULETTE", short widget = 1) =>
        new() { id = id, name = name, widget = widget, param1 = 2, begin = Clock.Now + from, end = Clock.Now + to };

    private void PassSeconds(long seconds)
    {
        Clock.Now += seconds;
        TimeManager.Instance.SetRealServerTime(Clock.Now, isSetDayExpire: false);
        Game.Frame();
    }

    [Fact]
    public void A_record_lasts_while_its_row_runs_and_the_next_is_made_as_soon_as_that_begins()
    {
        int redraws = 0;
        UIEvent.AddEvent<AllEventWidgetBadge>(_ => redraws++);
        TimeManager.Instance.FollowsServerDays = true;
        Record.data[1][3] = 9;
        Events.SetEventMasterData([Row(Id, -60, 100), Row(78, -30, 500), Row(79, 100, 500)]);
        PassSeconds(0);
        PassSeconds(99);
        Assert.Equal([Id, 78], Wheels);
        Assert.Equal((Id, 9, 1), (Events.IsOpenedEvent(LimitedEvent.ROULETTE), Record.data[1][3], redraws));

        PassSeconds(1);
        Assert.Equal([78], Events.GetSortEventMasterData(1).Select(row => row.id));
        PassSeconds(1);
        Assert.Equal([78, 79], Wheels);
        Assert.Equal(3, redraws);
    }

    [Fact]
    public void Short_records_are_filled_up_and_lost_lists_begin_anew()
    {
        long dayEnd = TimeManager.Instance.ServerTimeDayExpireLong;
        Record.data = [[dayEnd], [4, 1]];
        Events.CheckEventData();
        Assert.Equal([[dayEnd], [4, 1, 0, 0], []], Record.data);

        Record.data = [];
        Events.CheckEventData();
        Assert.Equal([[dayEnd], [0, 0, 1, 0], []], Record.data);
    }

    [Fact]
    public void A_passive_event_has_no_record_and_nothing_counts_without_a_session()
    {
        Events.SetEventMasterData([Row(Id, -60, 100), Row(5, -60, 100, "gold", widget: 0)]);
        Events.CheckEventData();
        Assert.Equal((2, null), (Events.GetEventFirstParam(LimitedEvent.GOLD), Events.GetEventData(5)));

        TimeManager.Instance.HasLoginSession = false;
        Events.UpdateStageEnd(isSuccess: true);
        Assert.Equal((0, 0, false), (Events.GetEventFirstParam(LimitedEvent.GOLD), Record.data[1][0], HasBadge));
        Assert.Empty(Events.GetSortEventMasterData(1));
    }

    [Fact]
    public void Progress_comes_back_from_the_server()
    {
        Open().OnSpin();
        Game.Seconds(6);
        Game.Upload();
        Game.DeleteSaves();
        Game.Start().LogIn();
        Assert.Equal([0, 0, 0, 1], Record.data[1]);
    }
}
