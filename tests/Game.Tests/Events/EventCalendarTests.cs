using Brambello.Game.Events;
using Brambello.Game.State.Records;
using Brambello.Game.Tests.Net;

namespace Brambello.Game.Tests.Events;

public sealed class EventCalendarTests : OnlineTest
{
    /// <summary>Monday, 5 January 2026, 00:00 in UTC.</summary>
    private const long Monday = 1_767_571_200;

    private static List<EventMasterData> Schedule => Store.GameCache.eventCache.eventMasterDatas;

    [Fact]
    public void A_login_brings_four_weeks_that_begin_on_the_players_monday()
    {
        Clock.Now = Monday + 2 * Day;
        NewPlayer();
        long begin = Monday - Web.mRSLogin!.timeGap;
        var roulette = Schedule.Single(static row => row.id == 292210);
        Assert.Equal(("ROULETTE", begin, begin + 7 * Day), (roulette.name, roulette.begin, roulette.end));
        Assert.Equal((19, 5), (Schedule.Count, Schedule.Count(row => row.begin < Clock.Now && Clock.Now < row.end)));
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
