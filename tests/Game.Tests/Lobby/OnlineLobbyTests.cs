using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Lobby.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Mails;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Lobby;

/// <summary>The lobby of a player who is logged in and has won every stage.</summary>
public sealed class OnlineLobbyTests : OnlineTest
{
    private readonly TestGame game;

    public OnlineLobbyTests()
    {
        game = NewPlayer();
        Store.Stages.SetFinalStage((short)Store.Stages.GetNormalMaxStage());
        Store.WriteGameCaching(changeId: true);
        game.Upload();
        game.StartWholeGame(seed: 1);
        TutorialManager.Instance.IsOff = true;
        game.Play("until mLoginButton\ntap mLoginButton\nuntil UIWindowAttendance\nwait 4");
        BackToLobby();
    }

    private static bool IsOnTop => UIManager.Instance.GetTopUI() is UIWindowLobby;

    [Theory]
    [InlineData("btn_friends", "UIWindowFriend")]
    [InlineData("btn_guild", "UIWindowGuild")]
    [InlineData("btn_stage", "UIWindowStageChallenge")]
    public void A_button_opens_its_window_and_the_back_key_leads_home(string button, string window)
    {
        game.Play($"tap {button}\nuntil {window}\nwait 2");
        BackToLobby();
    }

    [Fact]
    public void It_shows_that_friends_hearts_and_a_guilds_invitation_wait_before_any_window_was_opened()
    {
        Assert.True(game.SceneWorld.Find<UIFriendButton>()!.mFriendBadge!.Shown);
        Assert.True(MailBadge.IsOn);
    }

    [Fact]
    public void Every_kind_of_event_has_an_icon_and_those_that_run_have_a_caption_and_open_their_popups()
    {
        Assert.All(LiveEvent.All, rules => Assert.NotNull(game.SceneWorld.Assets.Sprite($"e_{rules.Kind}".ToLowerInvariant())));

        var buttons = game.SceneWorld.Find<UILobbyEventGroup>()!.Node.GetAllBelow<UIEventWidget>();
        Assert.NotEmpty(buttons);
        foreach (var button in buttons)
        {
            Assert.NotEqual("", button.mCaption!.Text);
            button.OnClick();
            game.Seconds(2);
            Assert.IsAssignableFrom<UIEventBasePopup>(UIManager.Instance.GetTopUI());
            BackToLobby();
        }
    }

    [Fact]
    public void Nothing_that_the_lobby_asks_for_by_itself_complains_of_a_lost_connection()
    {
        WebManager.Instance.mRSLogin!.mailData = new() { id = 1 };
        Server.IsDown = true;
        game.Link.Cut();
        game.Seconds(1);
        LobbyEntry.Instance.LobbyEnterShowUI();
        TimeManager.Instance.SetTimeZone("Asia/Seoul", responseCallback: null);
        game.Seconds(2);
        Assert.Null(Shown<UINetworkErrorPopup>());
    }

    private void BackToLobby()
    {
        for (int presses = 0; presses < 10 && !IsOnTop; presses++)
            game.Play("key Escape\nwait 2");
        Assert.True(IsOnTop, $"{UIManager.Instance.GetTopUI()} stays.");
    }
}
