using Brambello.Engine.Platform;
using Brambello.Game.Account.Options;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Account;

public sealed class TimeZoneTests : OnlineTest
{
    private const long HalfAYear = 181 * Day;

    private static void MoveDeviceTo(string zone) => LocalPrefs.SetStringFromKey(DesktopLocale.Keys.TimeZone, zone);

    [Theory]
    [InlineData("Europe/Berlin", "+01:00", "+02:00")]
    [InlineData("America/St_Johns", "-03:30", "-02:30")]
    [InlineData("Australia/Sydney", "+11:00", "+10:00")]
    [InlineData("Australia/Lord_Howe", "+11:00", "+10:30")]
    [InlineData("Asia/Kolkata", "+05:30", "+05:30")]
    public void Who_began_in_january_has_the_days_of_july_in_july_wherever_the_device_is(string zone, string january, string july)
    {
        var game = BeginIn(zone);
        AssertZone(zone, january, zone, january);

        Clock.Now += HalfAYear;
        game.Start().LogIn();
        AssertZone(zone, july, zone, july);

        MoveDeviceTo("Asia/Seoul");
        game.Start().LogIn();
        AssertZone(zone, july, "Asia/Seoul", "+09:00");
    }

    /// <summary>The summer's night has passed while the device slept, or the game was left on.</summary>
    [Fact]
    public void A_game_that_is_left_open_follows_at_its_next_login()
    {
        var game = BeginIn("Europe/Berlin");
        Clock.Now += HalfAYear;
        game.Link.Cut();
        game.Seconds(8);
        AssertZone("Europe/Berlin", "+02:00", "Europe/Berlin", "+02:00");
    }

    [Fact]
    public void Who_has_moved_still_lives_there_after_a_restart()
    {
        var game = BeginIn("Europe/Berlin");
        MoveDeviceTo("Asia/Seoul");
        UIManager.Instance.OpenModalWindow<UITimeZonePopup>()!.OnChangeClick();
        game.Seconds(1);

        game.Start().LogIn();
        AssertZone("Asia/Seoul", "+09:00", "Asia/Seoul", "+09:00");
    }

    private TestGame BeginIn(string zone)
    {
        var game = NewGame();
        MoveDeviceTo(zone);
        game.Start().LogIn();
        Store.WriteGameCaching(changeId: true);
        return game;
    }

    private void AssertZone(string zone, string gap, string offeredZone, string offeredGap)
    {
        var window = UIManager.Instance.OpenModalWindow<UITimeZonePopup>()!;
        Assert.Equal((zone, gap), (window.mCurrentTimezone!.Text, window.mCurrentAddTime!.Text));
        Assert.Equal((offeredZone, offeredGap), (window.mChangeTimezone!.Text, window.mChangeAddTime!.Text));
        Assert.Equal(Server.Core.Accounts.GapOf(zone), TimeManager.Instance.GetTimeGap);

        long monday = Store.GameCache.eventCache.eventMasterDatas[0].begin;
        Assert.Equal(monday, TimeManager.Instance.GetNextDayTimeUnixTimestampLong(monday - 1));
    }
}
