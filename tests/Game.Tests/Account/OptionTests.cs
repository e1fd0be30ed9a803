using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Engine.Platform;
using Brambello.Game.Account;
using Brambello.Game.Account.Options;
using Brambello.Game.Assets.Media;
using Brambello.Game.Core;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Account;

public sealed class OptionTests : OnlineTest
{
    private const string ToCoupon = "tap tab_help; tap mCoupon", ToZone = "tap tab_game; tap btn_zone";

    private static string? Toast => Shown<UIWindowToast>()?.mLabelToastMessage?.Text;

    [Fact]
    public void Each_switch_has_its_effect_and_shows_it_the_next_time()
    {
        var game = NewPlayer();
        Open(game, "tap mSound; tap mVibrate; tap quality_0; tap tab_help; key escape");
        Assert.Equal((true, false, false), (SoundManager.FXSoundMute, SoundManager.BGMSoundMute, VibrationManager.IsVibrate));
        Assert.False(game.SceneWorld.AddRoot("sun").Add<Sun>().Lighting.Shadows);

        HostSettings.Instance.Quality = 1;
        Open(game, "until mCoupon 0; tap tab_account");
        var page = game.SceneWorld.Find<UIOptionSettings>()!;
        Assert.Equal((false, true, page.mTogglesList[1]), (page.mSound!.mIsActive, page.mMusic!.mIsActive, page.mTogglesList[0].ActiveOfGroup));
    }

    [Theory]
    [InlineData("GB", "tap mPushManage; tap mPushManage", true, false)]
    [InlineData("KR", "tap mPushManage; tap mPushManage", false, false)]
    [InlineData("KR", "tap mPushManage; tap mPushHeart", false, true)]
    [InlineData("KR", "tap mPushManage; tap mPushNight", true, false)]
    public void Notices_come_back_at_night_only_where_that_needs_no_consent(string country, string steps, bool night, bool hearts)
    {
        var game = NewGame();
        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.Country, country);
        Open(game, $"tap tab_game; {steps}");
        Assert.Equal((true, night, hearts), (PushManager.Instance.IsManage, PushManager.Instance.IsNight, PushManager.Instance.IsHeartFull));
    }

    [Fact]
    public void The_first_name_is_free_and_the_second_is_paid_once_and_saved()
    {
        var game = NewPlayer();
        Open(game, "tap btn_name; type Clo😀ver Leaf");
        Shown<UINicknamePopup>()!.mInput.Insert(" ");
        Play(game, "key enter; tap mButtonText");
        Assert.Equal(("Clover Leaf", 50), (game.SceneWorld.Find<UIOptionSettings>()!.mUserName!.Text, Store.Purse.GetDiamondCount()));

        Play(game, "tap btn_name; type Daisy");
        game.Link.IsStalled = true;
        Shown<UINicknamePopup>()!.OnConfirm();
        game.Seconds(0.2);
        Shown<UINicknamePopup>()!.OnConfirm();
        game.Link.IsStalled = false;
        game.Seconds(1);
        Assert.Equal((2, null), (Server.Count<RQBUserNameChangePacketBody>(), Toast));
        Assert.Equal(UIUtils.StringFormat(1001040, 30), Shown<UIWindowDialogCommon>()!.mDescription!.Text);

        game.Start();
        Assert.Equal(("Daisy", 20, "Daisy"), (Store.Player.GetUserName(), Store.Purse.GetDiamondCount(), Server.Core.Accounts.Get(game.Key).Name));
    }

    [Theory]
    [InlineData(1, "key enter; wait 1; key enter", "wait 1", 70)]
    [InlineData(1, "key enter; wait 6; key escape", "wait 1; tap btn_pay", 70)]
    [InlineData(1, "key enter; wait 6; key escape; tap btn_pay", "wait 1", 70)]
    [InlineData(0, "key enter; wait 6; key escape; type s; tap btn_free", "wait 1", 100)]
    [InlineData(0, "key enter; wait 6; key escape", "wait 1; type s; tap btn_free", 100)]
    public void A_name_costs_what_its_button_says_however_slow_the_server_is(short changes, string beforeReply, string afterReply, int left)
    {
        var game = NewPlayer();
        Store.Player.SetUserNameCount(changes);
        Server.Core.Store.Run("UPDATE accounts SET name_changes = ?1", changes);
        Store.Purse.AddDiamondCount(50, paid: false);
        Open(game, "tap btn_name; type Daisy");
        game.Link.IsStalled = true;
        Play(game, beforeReply);
        game.Link.IsStalled = false;
        Play(game, afterReply);
        Assert.StartsWith("Daisy", Store.Player.GetUserName());
        Assert.Equal(left, Store.Purse.GetDiamondCount());
    }

    [Theory]
    [InlineData("tap btn_name; type Daisy", "tap btn_free")]
    [InlineData(ToCoupon + "; type welcome", "tap btn_redeem")]
    [InlineData("tap mWithdrawButton; type CONFIRM", "tap btn_withdraw")]
    public void A_session_that_was_lost_while_typing_is_told(string typing, string sending)
    {
        var game = NewPlayer();
        Open(game, typing);
        Server.Core.Logins.Accepted += static (_, _) => throw new IOException("The disk is full.");
        game.Link.Cut();
        game.Seconds(8);
        Play(game, sending);
        Assert.True(WebManager.IsConnectServer());
        Assert.NotNull(Shown<UINetworkErrorPopup>());
    }

    [Theory]
    [InlineData("key end", 1200008)]
    [InlineData("type ÄPFEL", 1200037)]
    [InlineData("type Mine", 1200009)]
    public void A_name_is_refused(string typing, int text)
    {
        NewPlayer().Ask(static (web, done) => web.RequestUserNameChange(" äpfel ", done));
        var game = NewPlayer();
        Store.Player.SetUserName("Mine");
        Open(game, $"tap btn_name; {typing}; tap btn_free");
        Assert.Equal((GameTableManager.GetText(text), "Mine"), (Toast, Store.Player.GetUserName()));
    }

    [Theory]
    [InlineData("type welcome", 1200033, 2)]
    [InlineData("tap btn_paste; tap btn_redeem; tap btn_paste", 1000105, 2)]
    [InlineData("type nonsense", 1000104, 0)]
    [InlineData("type harvest24", 1000131, 0)]
    [InlineData("key end", 1000103, 0)]
    public void A_coupon_pays_once_and_by_mail(string typing, int text, int mails)
    {
        var game = NewPlayer();
        PlatformServices.Instance.Clipboard.Text = " WELCOME\n";
        Open(game, $"{ToCoupon}; {typing}; tap btn_redeem");
        Assert.Equal(GameTableManager.GetText(text), Toast);
        Assert.Equal(mails, Server.Core.Mailbox.List(game.Key, "").Count(static mail => mail.title == MailTitles.Coupon));
        Assert.Equal(mails > 0, MailBadge.IsOn);
    }

    [Fact]
    public void A_player_who_is_logged_out_is_asked_to_log_in()
    {
        Open(NewGame(), ToCoupon);
        Assert.Equal(GameTableManager.GetText(100001005), Shown<UIWindowDialogCommon>()!.mDescription!.Text);
    }

    [Fact]
    public void The_zone_follows_the_device_and_then_has_to_wait()
    {
        var game = NewPlayer();
        Open(game, $"{ToZone}; tap btn_change");
        Assert.Equal(GameTableManager.GetText(1000117), Toast);

        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.TimeZone, "America/St_Johns");
        Play(game, "key escape; tap btn_zone; tap btn_change; tap mButtonText");
        Assert.Equal(("-03:30", "America/St_Johns"), (game.SceneWorld.Find<UIOptionSystem>()!.mAddTimeText!.Text, Server.Core.Accounts.Get(game.Key).Zone));
        Assert.True(Store.Player.IsEqualServerTimeZone());

        Play(game, "tap btn_zone");
        Assert.Null(Shown<UITimeZonePopup>());
        Play(game, "key escape; days 8; wait 5; tap btn_zone");
        Assert.NotNull(Shown<UITimeZonePopup>());
    }

    [Theory]
    [InlineData("logged in", "tap btn_topic; tap topic_1", 2)]
    [InlineData("logged out", "tap btn_topic; key escape", 4)]
    [InlineData("new", "tap btn_topic; tap topic_0", 1)]
    public void An_inquiry_reaches_the_server_in_plain_words_with_or_without_a_login(string player, string topic, int type)
    {
        var game = player == "new" ? NewGame() : NewPlayer();
        if (player == "logged out")
            game.Start();
        Open(game, $"tap tab_help; tap btn_contact; {topic}; tap mInquireInput; type Help, 고양이!; tap mMailInput; type a@b; tap btn_send");
        Assert.Equal(GameTableManager.GetText(1000107), Toast);
        Play(game, "tap mMailInput; type .example; tap btn_send");
        Assert.Null(Shown<UIServiceCenterPopup>());

        const string Device = @"SystemMemory : .+MB\\nGraphicsMemory : .+\\nReservedMemory : .+ / .+\\nDisk : .+\\nGraphicsDevice : .*\\n";
        string kept = Server.Core.Store.Ask<string>("SELECT CAST(record AS TEXT) FROM logs WHERE kind LIKE 'RQCustomer%'")!;
        Assert.Matches($$"""^{"type":{{type}},"request":"Help, 고양이!\\n\\n{{Device}}","email":"a@b.example"(,"udid":"",.+)?}$""", kept);
        game.LogIn();
        Assert.Equal(game.Key, Server.Core.Store.Ask<long>("SELECT account FROM logs WHERE kind LIKE 'RQCustomer%'"));
    }

    [Fact]
    public void A_guests_inquiry_has_arrived_also_when_another_server_says_so_by_the_code_alone()
    {
        var game = NewGame();
        game.Link.Garble = static frame =>
            Frames.IsEvent(frame) ? Frames.Write(nameof(RSCustomerSatisfactionGuestBody), new RSPacketBase().ToSerialize()) : frame;
        Open(game, "tap tab_help; tap btn_contact; tap mInquireInput; type Help me; tap mMailInput; type a@b.example; tap btn_send");
        Assert.Null(Shown<UIServiceCenterPopup>());
    }

    [Fact]
    public void An_inquiry_without_a_connection_says_so_and_stays()
    {
        var game = NewPlayer();
        Open(game, "tap tab_help; tap btn_contact; tap mInquireInput; type Help me; tap mMailInput; type a@b.example");
        Server.IsDown = true;
        game.Link.Cut();
        Play(game, "wait 1; tap btn_send; until UINetworkErrorPopup");
        Assert.Equal("Help me", Shown<UIServiceCenterPopup>()!.mInquireInput.Value);
    }

    [Theory]
    [InlineData("GB", "btn_community btn_terms btn_privacy mBtnManage")]
    [InlineData("JP", "mBtnMoneyLaw mBtnSpecificCommerce mBtnServiceCurrency")]
    public void Every_link_leads_to_a_page_of_its_own(string country, string buttons)
    {
        var game = NewGame();
        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.Country, country);
        foreach (string button in buttons.Split(' '))
            Open(game, $"tap tab_help; tap {button}; key escape");

        var opened = PlatformServices.Instance.Browser.Opened.Distinct().ToList();
        Assert.Equal(buttons.Split(' ').Length, opened.Count);
        Assert.All(opened, page => Assert.StartsWith("text/html", Server.Core.Site.Get(TestServer.Address, new Uri(page).AbsolutePath)?.Type));
    }

    [Fact]
    public void A_player_is_found_by_name_and_a_consent_is_taken()
    {
        var other = NewPlayer();
        string name = Store.Player.GetUserName().ToLowerInvariant();
        var game = NewPlayer();
        Assert.Equal(other.Key, game.Ask((web, done) => web.RequestUserFind(name, done)).GetBody<RSUserFindPacketBody>()!.friendKey);
        Assert.Equal((int)ResponseError.USER_NOT_FOUND, game.Ask(static (web, done) => web.RequestUserFind("nobody", done)).code);
        Assert.True(game.Ask(static (web, done) => web.RequestPushAgree(push: true, night: false, done)).success);
    }

    private static void Open(TestGame game, string steps)
    {
        game.Enter();
        UIManager.Instance.OpenModalWindow<UIOptionPopup>();
        Play(game, $"wait 0; {steps}");
    }

    private static void Play(TestGame game, string steps) => game.Play($"{steps};".Replace(";", "\nwait 0.6\n"));
}
