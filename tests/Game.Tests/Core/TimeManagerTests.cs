/*
 * Checks how TimeManager tells days, time zones, server time and time scales, with a clock the
 * tests set by hand. FrameAt moves that clock to a UTC moment and runs one frame, in which the
 * manager notices what has passed. The day events write to heard, so a test can see both what
 * fired and how often. The player's zone is Seoul, nine hours ahead of UTC, unless a test changes
 * it.
 */
using System.Globalization;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Core;

public sealed class TimeManagerTests : RunTest
{
    private readonly SetClock clock = new();
    private readonly SceneWorld world;
    private readonly List<string> heard = [];
    private readonly TimeManager time;

    public TimeManagerTests()
    {
        world = new();
        // Replaces the clock that RunTest set, so that the tests hold the one in use. This and the
        // zone are in place before Instance is first asked for.
        Run.Set<TimeProvider>(clock);
        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.TimeZone, "Asia/Seoul");
        time = TimeManager.Instance;
        time.AddTimeEvent<EventLocalTimeDayChange>(_ => heard.Add($"local {time.DayExpire}"));
        time.AddTimeEvent<EventServerTimeDayChange>(_ => heard.Add("server"));
    }

    private void FrameAt(string utc)
    {
        clock.Now = DateTimeOffset.Parse(utc + "Z", CultureInfo.InvariantCulture).ToUnixTimeSeconds();
        world.Frame(1 / 60.0);
    }

    [Fact]
    public void The_day_ends_at_the_players_midnight()
    {
        // This is 05:00 on 3 March in Seoul, so the next midnight there is 15:00 UTC.
        FrameAt("2024-03-02 20:00");
        time.StartTime();
        FrameAt("2024-03-03 14:59:59");
        Assert.Empty(heard);
        FrameAt("2024-03-03 15:00:00");
        // A further frame after midnight must not report the same day again.
        FrameAt("2024-03-03 15:00:01");
        Assert.Equal(["local 20240305"], heard);
        // The new day is Monday 4 March, so the next day starts on the 5th, the next week on the
        // 11th and the next month on 1 April.
        Assert.Equal((new DateTimeOffset(2024, 3, 4, 15, 0, 0, default).ToUnixTimeSeconds(), 20240311, 20240401),
            (time.DayExprieLong, time.WeekExpire, time.MonthExpire));
    }

    /// <summary>
    /// Weeks begin on Monday: a Sunday has one day to go, a Monday a full seven. The last case
    /// crosses the year.
    /// </summary>
    [Theory]
    [InlineData("2024-03-10", 20240311, 20240311, 20240401)]
    [InlineData("2024-03-11", 20240312, 20240318, 20240401)]
    [InlineData("2024-12-31", 20250101, 20250106, 20250101)]
    public void Next_day_week_and_month(string today, int day, int week, int month)
    {
        var now = DateTime.Parse(today);
        Assert.Equal((day, week, month), (time.GetNextDayIntTime(now), time.GetNextWeekIntTime(now), time.GetNextMonthIntTime(now)));
    }

    [Fact]
    public void The_servers_day_counts_only_where_it_is_followed()
    {
        FrameAt("2024-03-03 00:00");
        time.StartTime();
        time.SetRealServerTime(1_000_000, isSetDayExpire: false);
        clock.Now += 3600; // the window was minimised
        world.Frame(0.1);
        // Server time follows the clock and not the 0.1 seconds of the frame. The getter that
        // checks for a login gives 0 here.
        Assert.Equal((1_003_600, 0), (time.GetRealServerTimeLongNotCheckLoggedIn, time.GetRealServerTimeLong));
        Assert.Empty(heard);
        time.FollowsServerDays = true;
        world.Frame(1);
        // The second frame shows that the event fires just once.
        world.Frame(1);
        Assert.Equal(["server"], heard);
    }

    [Fact]
    public void A_pause_leaves_the_servers_time_right_but_a_sleep_leaves_it_in_doubt()
    {
        time.SetRealServerTime(1_000_000, isSetDayExpire: false);
        clock.Now += 3600;
        Assert.False(time.IsServerTimeInDoubt);
        // Sleep, unlike a plain step of the clock, puts the server time in doubt until it is set
        // again, here to 1,000,000 + 3600 + 61.
        clock.Sleep(61);
        Assert.True(time.IsServerTimeInDoubt);
        time.SetRealServerTime(1_003_661, isSetDayExpire: false);
        Assert.False(time.IsServerTimeInDoubt);
    }

    [Fact]
    public void Free_offers_are_looked_at_when_one_comes_back()
    {
        var tables = GameTableManager.Instance;
        tables.RefreshFreeBadge = shop => heard.Add($"{shop}");
        tables.mRefresShopBadgeRefreshTime = DateTimeOffset.Parse("2024-03-03 10:00Z", CultureInfo.InvariantCulture).ToUnixTimeSeconds();
        // At the very second nothing happens yet; the badges are refreshed one second later, and
        // only once.
        FrameAt("2024-03-03 10:00:00");
        Assert.Empty(heard);
        FrameAt("2024-03-03 10:00:01");
        FrameAt("2024-03-03 10:00:02");
        Assert.Equal(["HEART", "NORMAL"], heard);
    }

    [Fact]
    public void The_zone_changes_once_in_seven_days()
    {
        FrameAt("2024-03-01 00:00");
        time.StartTime();
        // Seoul is already in use, so there is nothing to change.
        Assert.False(time.SetTimeZone("Asia/Seoul"));
        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.TimeZone, "Asia/Tokyo");
        FrameAt("2024-03-01 09:00");
        Assert.True(time.SetTimeZone("Asia/Tokyo"));
        // One hour short of seven days since the change is refused; exactly seven days is enough.
        FrameAt("2024-03-08 08:00");
        Assert.False(time.SetTimeZone("Asia/Seoul"));
        FrameAt("2024-03-08 09:00");
        Assert.True(time.SetTimeZone("Asia/Seoul"));
        // Nine hours in seconds.
        Assert.Equal(32400, CachingManager.Instance.Player.GetTimeGap());
    }

    [Fact]
    public void The_two_scales_multiply()
    {
        time.SetGameTimeScale(0.5f);
        time.SetEventTimeScale(0.5f);
        world.Frame(1);
        // One second times 0.5 times 0.5.
        Assert.Equal(0.25f, TimeManager.DeltaTime);
        time.StopTime();
        Assert.Equal(0, world.Clock.Scale);
        time.ResetTimeScale();
        Assert.Equal(1, world.Clock.Scale);
        Assert.Equal("01:02:05", TimeManager.TimeToString(3725.4f));
    }

    [Fact]
    public void A_manager_lives_on_an_object_of_its_own()
    {
        Assert.Equal(("_TimeManager", true), (time.Node.Name, time.Node.SurvivesSceneLoad));
        // After the node is destroyed IsInstance still holds, and a manager added to a placed node
        // becomes the Instance.
        time.Node.DestroyNow();
        Assert.True(TimeManager.IsInstance());
        var placed = world.AddRoot("placed").Add<TimeManager>();
        Assert.Same(placed, TimeManager.Instance);
    }
}
