using Brambello.Engine.Time;
using Brambello.Game.Account;
using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.Lobby.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.Flow;

/// <summary>The lobby is open while the device sleeps, or is set to another date: the date moves, and the seconds since the start don't.</summary>
public sealed class SleepTests : WholeGameTest
{
    private const int Heart = 5;
    private const long Day = 86400;

    private readonly ShiftedClock serversClock = new(new SetClock());
    private readonly TestServer server;
    private readonly List<TestLink> links = [];
    private int disturbances;

    public SleepTests() : base("FirstScene")
    {
        server = new(serversClock);
        server.Attach(links.Add);
        Play($"{ToLobby}\nwon 30\nwait 2");
        UIEvent.AddEvent<EventLocalMode>(_ => disturbances++);
    }

    private static CachingManager Store => CachingManager.Instance;

    /// <summary>The ends of the events that have a button.</summary>
    private List<long> EventEnds => [.. SceneWorld.Find<UILobbyEventGroup>()!.Node.GetAllBelow<UIEventWidget>().Select(static button => button.mEndTime)];

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    /// <summary>Three days later is a week in which gold counts more.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(45)]
    public void Whoever_wakes_the_device_goes_on_in_the_present_and_notices_nothing_else(int days)
    {
        Store.Items.AddItem(Heart, -Store.Items.GetItemCount(Heart));
        List<RSCallBackData> answers = [];
        links[^1].IsStalled = true;
        WebManager.Instance.RequestMailList(answers.Add);

        SetDate(days);
        serversClock.Jump(TimeSpan.FromDays(days));
        Play("wait 3.5");
        links[^1].IsStalled = false;
        Play("wait 4");

        Assert.True(Assert.Single(answers).success);
        AssertPresent();
        Assert.Equal(GameTableManager.Instance.ContentsConf!.heartMax, Store.Items.GetItemCount(Heart));
    }

    [Theory]
    [InlineData(-2)]
    [InlineData(1000)]
    public void Another_date_on_the_device_changes_neither_the_events_nor_what_comes_after_it(int days)
    {
        SetDate(days);
        Play("wait 4");
        Assert.All(EventEnds, end => Assert.InRange(end, server.Core.Now, server.Core.Now + 7 * Day));
        SetDate(-days);
        Play("wait 4");
        AssertPresent();
    }

    private void SetDate(double days) => Clock.SetDate(Clock.GetUtcNow().AddDays(days));

    private void AssertPresent()
    {
        Assert.InRange(TimeManager.Instance.GetRealServerTimeLong, server.Core.Now, server.Core.Now + 60);
        Assert.NotEmpty(EventEnds);
        Assert.All(EventEnds, end => Assert.InRange(end, server.Core.Now, server.Core.Now + 7 * Day));
        Assert.Equal(Store.Events.GetEventMasterData(LimitedEvent.GOLD) is not null, SceneWorld.Find<UIEventScheduleGold>()!.mObject!.Shown);
        Assert.Equal(TimeManager.Instance.GetNextDayTimeUnixTimestampLong(server.Core.Now), Store.GameCache.questCache.expire);
        Assert.Equal((0, 1, true), (disturbances, links.Count, GameAccountManager.IsLogging()));
    }
}
