using Brambello.Engine.Platform;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Account.Login;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Flow;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Tests.Account;

/// <summary>The ways into the game and back to its login, with all its scenes.</summary>
public sealed class LoginWindowTests : WholeGameTest
{
    private const string ToOptions = "tap btn_menu\nwait 0.6\ntap btn_settings\nwait 0.5";

    private readonly TestServer server;

    /// <summary>What stands on the green button on the right, which goes on.</summary>
    private static string GreenButton => UIManager.Instance.FindUIWindow<UICommonPopupTwoButton>(active: true)!.Node.GetAllBelow<Button>()
        .Single(static button => button is { NormalSprite: "button_green", Node.LocalPosition.X: > 0 }).Node.GetBelow<Label>()!.Text;

    public LoginWindowTests() : base("FirstScene")
    {
        ChoosesOfflinePlay = false;
        server = new(Clock);
        server.Attach();
    }

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData("KR", true)]
    [InlineData("de", true)]
    [InlineData("US", false)]
    public void The_terms_are_asked_once_where_the_law_wants_it(string country, bool isAsked)
    {
        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.Country, country);
        Play("until mLoginButton\nwait 3");
        Assert.Equal(isAsked, UITermsOfServicePopup.Instance is not null);
        if (!isAsked)
            return;

        var words = UITermsOfServicePopup.Instance!.mDescriptionText!;
        var link = words.Node.ToWorldPoint(new(words.PlaceOf(words.Text.IndexOf("ivacy Pol", StringComparison.Ordinal)), 0));
        Play(FormattableString.Invariant($"tap {540 + link.X},{960 - link.Y}\nkey escape\nwait 0.5\ntap mConfirm\nwait 0.5"));
        Assert.Equal([TestServer.Address + "/pages/privacy"], PlatformServices.Instance.Browser.Opened);
        LoginScene.ShowLogin();
        Assert.Null(UITermsOfServicePopup.Instance);
    }

    [Fact]
    public void A_new_player_tries_again_when_the_server_has_come_up()
    {
        server.IsDown = true;
        Play("until mLoginButton\ntap mLoginButton\nuntil btn_yes\nwait 0.5");
        server.IsDown = false;
        Play("tap btn_yes\nuntil btn_stage");
        Assert.True(GameAccountManager.IsLogging());
    }

    [Fact]
    public void A_game_that_starts_during_maintenance_tells_of_it_and_logs_in_afterwards()
    {
        var settings = server.Core.Content.Settings;
        settings.endDown = server.Core.Now + 3600;
        Play("until mLoginButton\nwait 3");
        Assert.Matches(@"\d\d:\d\d", SceneWorld.Find<UIWindowDialogCommon>()!.mDescription!.Text);

        settings.endDown = 0;
        Play($"tap mButtonText\nwait 1\n{ToLobby}");
        Assert.True(GameAccountManager.IsLogging());
    }

    [Fact]
    public void Offline_play_takes_two_answers_and_the_second_can_be_taken_back()
    {
        const string Decline = "until mLoginButton\ntap mLoginButton\nuntil btn_no\nwait 0.5\ntap btn_no\nwait 1";
        server.IsDown = true;
        Play(Decline);
        Assert.Equal(GameTableManager.GetText(100000079), GreenButton);
        Play("tap btn_yes\nwait 2");
        Assert.Equal(GameSceneType.LoginScene, Game.GetCurSceneType());
        Play("tap mLoginButton\nuntil btn_no\nwait 0.5");
        Assert.Equal(GameTableManager.GetText(100000145), GreenButton);
        Play("tap btn_no\nwait 1\ntap btn_no\nuntil btn_stage");
        Assert.True(GameAccountManager.IsLogout());
    }

    [Fact]
    public void A_deleted_account_is_gone_on_both_sides_and_the_device_begins_anew()
    {
        Play(ToLobby);
        long key = GameAccountManager.Instance.GetUserKey(), gold = CachingManager.Instance.Purse.GetGoldCount();
        CachingManager.Instance.Purse.AddGoldCount(77, paid: false);
        Play($"{ToOptions}\ntap mWithdrawButton\nwait 0.5\ntype confirm");
        Assert.Null(SceneWorld.Find("btn_withdraw"));

        SceneWorld.Input.Focus!.Value = "";
        Play($"type CONFIRM\ntap btn_withdraw\nuntil mLoginButton\nwait 2\n{ToLobby}");
        Assert.Null(server.Core.Accounts.Find(key));
        Assert.NotEqual(key, GameAccountManager.Instance.GetUserKey());
        Assert.Equal((true, gold), (GameAccountManager.IsLogging(), CachingManager.Instance.Purse.GetGoldCount()));
    }

    [Fact]
    public void Another_language_is_spoken_after_the_question_and_the_player_stays_logged_in()
    {
        Play($"{ToLobby}\n{ToOptions}\ntap tab_game\ntap btn_language\ntap language_korean\nwait 0.5\nkey escape\nwait 0.5");
        Assert.Equal(LanguageType.English, LocailManager.Instance.GetLanguageCode());

        Play("tap language_korean\nwait 0.5\ntap mButtonText\ngone btn_stage\nuntil btn_stage");
        Assert.Equal(("설정", LanguageType.Korean), (GameTableManager.GetText(2020000), LocailManager.Instance.GetPrefsLanguageType()));
        Assert.True(GameAccountManager.IsLogging());
    }

    [Fact]
    public void A_logout_during_a_fade_still_reaches_the_login()
    {
        Play(ToLobby);
        UIFade.FadeInOut(FadeState.ALPHA, null, duration: 1, startDelay: 0, delayTillEnd: 0);
        UIAccountConnectPopup.Open()!.OnConnectClick();
        Play("until mAccountConnectObject");
    }
}
