using Brambello.Engine.Platform;
using Brambello.Game.Account;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby.Notices;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Lobby.Notices;

public sealed class NoticeBoardTests : WholeGameTest
{
    private const long Now = 1_800_000_000, Day = 86400;

    public NoticeBoardTests() : base("FirstScene")
    {
        Play(ToLobby);
        GameAccountManager.Instance.mLoginSession = true;
        TimeManager.Instance.SetRealServerTime(Now, isSetDayExpire: false);
    }

    private static CachingManager Store => CachingManager.Instance;

    private static BannerData Banner(string name, short priority = 1, long begin = -Day, long end = Day, BannerAction action = default, string link = "") =>
        new() { name = name, priority = priority, begin = Now + begin, end = Now + end, action = (short)action, linkEn = link };

    private void Open(params BannerData[] banners)
    {
        Store.Events.SetBannerData(banners);
        UIManager.Instance.OpenModalWindow<UIBoardWindow>();
        Play("wait 0.4");
    }

    [Fact]
    public void Running_banners_are_sorted_by_priority_then_begin_then_name()
    {
        Store.Events.SetBannerData(
            [Banner("last", priority: 2), Banner("b"), Banner("a"), Banner("older", begin: -2 * Day), Banner("soon", begin: 60), Banner("over", end: 0)]);
        Assert.Equal(["older", "a", "b", "last"], Store.Events.GetSortBannerData().Select(static banner => banner.name));
    }

    [Fact]
    public void A_banner_that_runs_for_long_shows_no_time()
    {
        Open(Banner("a", end: 30 * Day), Banner("b", end: 31 * Day));
        Play("until mBoardList/0/mTimeGroup 0\nuntil mBoardList/1 0\ngone mBoardList/1/mTimeGroup 0");
    }

    [Theory]
    [InlineData("bn_coupon", "https://example.org/coupon", "https://example.org/coupon?name=QSti&lang=en")]
    [InlineData("news", "https://example.org/news", "https://example.org/news")]
    [InlineData("news", "file:///etc/passwd", null)]
    [InlineData("bn_coupon", "", null)]
    public void Only_web_addresses_reach_the_browser(string name, string link, string? opened)
    {
        Store.Player.SetUserName("A b");
        Open(Banner(name, action: BannerAction.Browser, link: link));
        Play("tap mBoardList/0");
        Assert.Equal(opened, PlatformServices.Instance.Browser.Opened.SingleOrDefault());
    }

    [Fact]
    public void A_shortcut_opens_its_window_when_the_board_is_gone()
    {
        Open(Banner("gacha", action: BannerAction.Shortcut, link: "GACHA"));
        Play("tap mBoardList/0\ngone UIWindowGacha 0\ngone UIBoardWindow\nuntil UIWindowGacha 0");
    }
}
