using Brambello.Game.Events;
using Brambello.Game.State.Records;
using Brambello.Game.Tests.Net;

namespace Brambello.Game.Tests.Events;

public sealed class EventCalendarTests : OnlineTest
{
    /// <summary>Monday, 5 January 2026, 00:00 in UTC.</summary>
    private const long Monday = 1_767_571_200;

    /// <summary>The number of the week that begins then. Ids are made of it, and players' progress is found by them.</summary>
    private const long Week = 2922;

    private static List<EventMasterData> Schedule => Store.GameCache.eventCache.eventMasterDatas;

    [Fact]
    public void A_login_brings_four_weeks_that_begin_on_the_players_monday()
    {
        Clock.Now = Monday + 2 * Day;
        NewPlayer();
        long begin = Monday - Web.mRSLogin!.timeGap;
        var calendar = Server.Core.Content.ServerTable<EventCalendarTable>(EventCalendarTable.File).Values.ToList();
        var running = calendar.Where(static row => row.week == Week % EventCalendarTable.WeeksInRound);
        Assert.Equal(running.Select(row => (100 * Week + (int)row.kind, $"{row.kind}", begin, begin + 7 * Day)).Order(),
            Schedule.Where(row => row.begin < Clock.Now && Clock.Now < row.end).Select(static row => (row.id, row.name, row.begin, row.end)).Order());
        Assert.Equal(calendar.Count, Schedule.Count);
        Assert.Distinct(Schedule.Select(static row => row.id));
    }

    [Fact]
    public void A_round_has_every_kind_that_can_be_played()
    {
        NewPlayer();
        var kinds = Enum.GetValues<LimitedEvent>().Where(static kind => kind is >= LimitedEvent.GOLD and <= LimitedEvent.NIGHTSHIFT);
        Assert.Equal([LimitedEvent.WAKE, LimitedEvent.GACHA], kinds.Where(static kind => !Schedule.Exists(row => row.name == kind.ToString())));
    }

    /// <summary>The device doesn't sleep, and the connection holds.</summary>
    [Fact]
    public void Whoever_leaves_the_game_open_for_a_month_has_the_present_and_the_events_of_that_day()
    {
        var game = NewPlayer();
        long firstPresent = Web.mRSLogin!.mailData.id;
        Clock.Now += 30 * Day;
        game.Seconds(8);
        Assert.True(Web.mRSLogin!.mailData.id > firstPresent);
        Assert.Contains(Schedule, row => row.begin < Clock.Now && Clock.Now < row.end);
    }
}
