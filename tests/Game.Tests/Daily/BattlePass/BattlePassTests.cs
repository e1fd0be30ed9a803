using Brambello.Game.Core.Time;
using Brambello.Game.Daily.BattlePass;
using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Lobby;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Daily.BattlePass;

public sealed class BattlePassTests : LobbyWindowTest
{
    private const long Day = 86400;

    private static List<PlayPassTable> December => GameTableManager.Instance.GetSeasonPlayPassTables(12)!;

    private static (int Free, int Paid) Claims => (Store.PlayPass.GetPlayPassReceiveCount(isFree: true), Store.PlayPass.GetPlayPassReceiveCount(isFree: false));

    /// <summary>Sets the server's clock, in seconds from the beginning of 2026 in the player's zone.</summary>
    private static void SetServerTime(long fromNewYear)
    {
        var clock = TimeManager.Instance;
        clock.HasLoginSession = true;
        clock.SetRealServerTime(Calendar.ToUnix(new DateTime(2026, 1, 1)) - clock.GetTimeGap + fromNewYear, isSetDayExpire: true);
    }

    private UIWindowBattlePass OpenInDecember(int medals)
    {
        Store.GameCache.userCache.playPass.season = 0;
        SetServerTime(-3 * Day - 600);
        Store.PlayPass.AddPlayPassTicketItem(medals);
        return Open<UIWindowBattlePass>();
    }

    [Fact]
    public void A_level_is_reached_by_exactly_its_medals_and_its_free_reward_is_paid_once()
    {
        var (second, third) = (December[1], December[2]);
        var window = OpenInDecember(second.medalTotal);
        Assert.Equal(("3", $"0/{third.medal}"), (window.mPlayPassLevel!.Text, window.mPlayPassValue!.Text));
        Assert.Equal(UIUtils.GetRemainTime(3 * Day + 600, oneLine: true), window.mRemainTime!.Text);

        long expected = Count(second.rewardId) + second.rewardCount;
        window.OnReciveItem(second.index, isFree: true);
        window.OnReciveItem(second.index, isFree: true);
        window.OnReciveItem(second.index, isFree: false);
        window.OnReciveItem(third.index, isFree: true);
        window.OnReciveItem(index: 101, isFree: true);
        Assert.Equal((expected, (1, 0)), (Count(second.rewardId), Claims));
    }

    [Fact]
    public void The_lobbys_badge_shows_while_a_reward_waits_on_a_track_that_the_player_has()
    {
        var first = December[0];
        OpenInDecember(first.medalTotal - 1).OnClose();
        Assert.False(PlayPassBadge.PlayPassBadgeCheck());
        Store.PlayPass.AddPlayPassTicketItem(1);
        Assert.True(HasBadgeAfter(static _ => { }));
        Assert.False(HasBadgeAfter(window => window.OnReciveItem(first.index, isFree: true)));
        Store.Items.AddItem(GameTableManager.Instance.ContentsConf!.attendanceId, 1);
        Assert.True(HasBadgeAfter(static _ => { }));
        Assert.False(HasBadgeAfter(window => window.OnReciveItem(first.index, isFree: false)));

        bool HasBadgeAfter(Action<UIWindowBattlePass> visit)
        {
            var window = Open<UIWindowBattlePass>();
            visit(window);
            window.OnClose();
            return Shown<UIWindowLobby>()!.mEvnetGroup!.mBattlePassBadge!.Active;
        }
    }

    [Fact]
    public void A_claim_after_the_months_end_pays_nothing_and_shows_the_new_season()
    {
        var window = OpenInDecember(December[0].medalTotal);
        SetServerTime(fromNewYear: 5);
        window.OnReciveItem(December[0].index, isFree: true);
        Assert.Equal((202601, (0, 0), "1"), (Store.PlayPass.Season, Claims, window.mPlayPassLevel!.Text));
    }

    [Fact]
    public void A_season_that_lies_ahead_of_the_server_is_shown_but_neither_pays_nor_sells()
    {
        var window = OpenInDecember(December[0].medalTotal);
        SetServerTime(-40 * Day);
        window.OnReciveItem(December[0].index, isFree: true);
        window.OnBuyPaidClick();
        Play("wait 0.1");
        Assert.Equal(((0, 0), "2", ""), (Claims, window.mPlayPassLevel!.Text, window.mRemainTime!.Text));
        Assert.DoesNotContain(window.mPaidBuyButtons, static button => button!.Active);
        Assert.Equal((null, null), (Shown<UIShopBuyPopup>(), Shown<UIWindowDialogCommon>()));
    }

    [Fact]
    public void Without_any_season_the_window_is_empty_and_says_why()
    {
        var window = Open<UIWindowBattlePass>();
        Assert.Equal(("", 0, true), (window.mPlayPassLevel!.Text, window.mLevelPersentSlider!.Value, window.mNoSeason!.Active));
    }
}

public sealed class PaidTrackTests() : LobbyWindowTest(isOnline: true)
{
    [Fact]
    public void Buying_the_paid_track_opens_its_rewards()
    {
        Store.PlayPass.AddPlayPassTicketItem(9999);
        Store.Items.AddItem((int)GoodsType.Diamond, 1000);
        var window = Open<UIWindowBattlePass>();
        Assert.Equal((GameTableManager.GetText(1003012), false), (window.mPlayPassLevel!.Text, window.mPlayPassValue!.Node.Active));

        Play("tap mPaidBuyButtons\nuntil UIShopBuyPopup\nwait 0.4\ntap btn_buy\ngone UIShopBuyPopup");
        Assert.Equal([false, true], window.mPaidBuyButtons.Select(static button => button!.Active));
        short last = GameTableManager.Instance.GetSeasonPlayPassTables(Store.PlayPass.Season % 100)![^1].index;
        window.OnReciveItem(last, isFree: false);
        Assert.Equal([last], Store.PlayPass.GetPlayPassList(isFree: false));
    }
}
