using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Attendance;
using Brambello.Game.Daily.BattlePass;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Gacha;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Mails;
using Brambello.Game.Stage.Ready;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.WorldMap.Cameras;

namespace Brambello.Game.Tests.Lobby;

public sealed class ShortcutTests() : LobbyWindowTest(isOnline: true)
{
    private static readonly Dictionary<Shortcuts, Type> Places = new()
    {
        [Shortcuts.SHOP_CHAR] = typeof(UIWindowShop),
        [Shortcuts.SHOP_GOLD] = typeof(UIWindowShop),
        [Shortcuts.SHOP_DIA] = typeof(UIWindowShop),
        [Shortcuts.SHOP_PACKAGE] = typeof(UIWindowShop),
        [Shortcuts.SHOP_HEART] = typeof(UIWindowShopHeart),
        [Shortcuts.FRIEND] = typeof(UIWindowFriend),
        [Shortcuts.GACHA] = typeof(UIWindowGacha),
        [Shortcuts.DAILYQUEST] = typeof(UIWindowQuest),
        [Shortcuts.QUEST] = typeof(UIWindowQuest),
        [Shortcuts.MAIL] = typeof(UIWindowMail),
        [Shortcuts.BATTLEPASS] = typeof(UIWindowBattlePass),
        [Shortcuts.ATTENDANCE] = typeof(UIWindowAttendance),
        [Shortcuts.STAGE] = typeof(UIWindowStageReady),
        [Shortcuts.VIEWMODE] = typeof(UIViewMode),
    };

    private static readonly Shortcuts[] Nowhere =
        [Shortcuts.CHAR, Shortcuts.STAGELIST, Shortcuts.GOLD, Shortcuts.SCORE, Shortcuts.CONTINUE, Shortcuts.THEMESHOP];

    private static IEnumerable<Shortcuts> Events => Enum.GetValues<Shortcuts>().Except(Places.Keys).Except(Nowhere);

    private static Type? Top => UIManager.Instance.GetTopUI()?.GetType();

    [Fact]
    public void Each_leads_to_its_window_and_the_back_key_leads_home()
    {
        Store.Attendance.SetLoginRewardLastAttend();
        foreach (var (shortcut, window) in Places)
        {
            LobbyShortcuts.ShortcutsUI(shortcut);
            Play($"until {window.Name}\nwait 1");
            Assert.Equal(window, Top);
            Play($"key Escape\ngone {window.Name}\nwait 0.5");
            Assert.Equal(typeof(UIWindowLobby), Top);
        }

        foreach (var shortcut in Nowhere)
            LobbyShortcuts.ShortcutsUI(shortcut);
        Assert.Equal((typeof(UIWindowLobby), null), (Top, Shown<UIWindowToast>()));
    }

    [Fact]
    public void That_of_an_event_opens_its_popup_while_it_runs()
    {
        foreach (var shortcut in Events)
        {
            Schedule(shortcut);
            LobbyShortcuts.ShortcutsUI(shortcut);
            Play("wait 0.4");
            Assert.Equal($"UIEvent{shortcut}Popup", Top?.Name, ignoreCase: true);
            Play($"key Escape\ngone {Top!.Name}");
        }
    }

    [Theory]
    [InlineData(Shortcuts.BINGO, true)]
    [InlineData(Shortcuts.FLORIST, false)]
    public void That_of_an_event_needs_the_event_and_a_session(Shortcuts running, bool hasSession)
    {
        Schedule(running);
        TimeManager.Instance.HasLoginSession = hasSession;
        LobbyShortcuts.ShortcutsUI(Shortcuts.FLORIST);
        Assert.Equal((typeof(UIWindowLobby), GameTableManager.GetText(TextId.EventNotRunning)), (Top, Shown<UIWindowToast>()?.mLabelToastMessage!.Text));
    }

    /// <summary>Lets this event run, and no other.</summary>
    private static void Schedule(Shortcuts kind)
    {
        long now = TimeManager.Instance.GetRealServerTimeLong;
        Store.Events.SetEventMasterData([new() { id = 900 + (int)kind, name = $"{kind}", widget = 1, begin = now - 60, end = now + TimeSpan.SecondsPerDay }]);
        Store.Events.CheckEventData();
    }
}
