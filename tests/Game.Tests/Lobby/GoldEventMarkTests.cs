using Brambello.Game.Account;
using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.Lobby.Widgets;

namespace Brambello.Game.Tests.Lobby;

/// <summary>The mark on the lobby's start button that promises more diamonds.</summary>
public sealed class GoldEventMarkTests() : LobbyWindowTest(isOnline: true)
{
    private bool IsShown => SceneWorld.Find<UIEventScheduleGold>() is { mObject.Shown: true, mEventParm.Text: "x3" };

    private static void Announce(int begin, int end)
    {
        long now = TimeManager.Instance.GetCurrentServerTimeLong;
        Store.Events.SetEventMasterData([new() { name = nameof(LimitedEvent.GOLD), id = 1, begin = now + begin, end = now + end, param1 = 3 }]);
    }

    [Fact]
    public void It_comes_and_goes_while_the_player_stays_in_the_lobby()
    {
        Announce(begin: 60, end: 120);
        bool[] shown = [.. Enumerable.Range(0, 3).Select(_ => IsShownAfter(seconds: 45))];
        Assert.Equal([false, true, false], shown);

        bool IsShownAfter(int seconds)
        {
            Clock.Jump(TimeSpan.FromSeconds(seconds));
            Play("wait 0.2");
            return IsShown;
        }
    }

    [Fact]
    public void The_challenge_has_none_since_the_event_multiplies_nothing_there()
    {
        Announce(begin: -60, end: 120);
        Play("won 20\nwait 0.2");
        Assert.True(IsShown);
        Play("won all\nwait 1");
        Assert.False(IsShown);
    }

    [Fact]
    public void It_goes_with_the_session_since_no_stage_pays_more_without_one()
    {
        Announce(begin: -60, end: 120);
        Play("won 20\nwait 0.2");
        Assert.True(IsShown);
        GameAccountManager.Instance.OnLogout(signOut: false, stopRetry: true, callback: null);
        Play("wait 0.2");
        Assert.False(IsShown);
    }
}
