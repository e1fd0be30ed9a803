using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Game.Account;
using Brambello.Game.Account.Options;
using Brambello.Game.Core.Packing;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.Tools;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Net;

public sealed class ConnectionTests : OnlineTest
{
    private sealed class RQWithoutList : PacketBody
    {
        private List<int> list = null!;

        public override void Pack(ref Packer p) => p.Numbers(ref list);
    }

    private static string Reply<T>(int code) where T : PacketBody, new() => Frames.Write(typeof(T).Name, new RSPacket<T> { code = code }.ToSerialize());

    [Fact]
    public void A_lost_session_is_tried_three_times_and_no_sooner_than_three_seconds_after_the_login()
    {
        var game = NewGame();
        Accounts.OnAccountLogin(null);
        game.Until(GameAccountManager.IsLogging);
        double accepted = game.SceneWorld.Clock.RealNow;

        List<double> tries = [];
        Server.Core.Logins.Accepted += (_, _) =>
        {
            tries.Add(Math.Round(game.SceneWorld.Clock.RealNow - accepted));
            throw new InvalidOperationException("The store has failed.");
        };

        game.Seconds(0.5);
        game.Link.Cut();
        game.Frame();
        Assert.Equal((false, false), (GameAccountManager.IsLogging(), GameAccountManager.IsLogout()));

        game.Seconds(1.1);
        Assert.True(WebManager.IsConnectServer());
        game.Seconds(20);
        Assert.Equal([3, 4, 5], tries);
        Assert.False(Accounts.IsRetryLogging);
    }

    [Fact]
    public void A_server_that_falls_silent_is_given_up_after_the_fourth_ping()
    {
        var game = NewGame();
        int closed = 0;
        Web.Connection.CloseSocketEvent += () => closed++;
        game.Link.IsStalled = true;
        game.Seconds(12.5);
        Assert.Equal(0, closed);
        game.Seconds(0.7);
        Assert.Equal((1, false), (closed, WebManager.IsConnectServer()));
        game.Seconds(1.1);
        Assert.True(WebManager.IsConnectServer());
    }

    [Fact]
    public void The_developers_overlay_names_the_state_of_the_socket()
    {
        var game = NewGame();
        var overlay = new FpsLogger(new());
        Assert.Contains("connect:Connected ", overlay.CurrentText());
        game.Link.Cut();
        game.Frame();
        Assert.Contains("connect:Close ", overlay.CurrentText());
        game.Until(() => overlay.CurrentText().Contains("connect:Request "));
    }

    [Fact]
    public void A_late_reply_is_applied_but_reaches_neither_its_caller_nor_the_next()
    {
        Server.Core.Content.Settings.requestTimeOut = 7;
        var game = NewPlayer();
        List<RSCallBackData> first = [], second = [];
        game.Link.IsStalled = true;
        Web.RequestMailList(first.Add);
        game.Seconds(7.4);
        Assert.Empty(first);
        game.Seconds(0.2);
        Assert.NotNull(Shown<UINetworkErrorPopup>());

        Server.Core.Mailbox.Send(game.Key, new());
        Web.RequestMailList(second.Add);
        game.Link.IsStalled = false;
        game.Seconds(0.1);
        Assert.Equal(RSCallBackData.NoReply, Assert.Single(first).code);
        Assert.Equal(2, Assert.Single(second).GetBody<RSMailListPacketBody>()!.count);
    }

    [Fact]
    public void A_repeated_tap_is_dropped_by_the_games_own_time_and_requests_go_one_by_one()
    {
        var game = NewGame();
        Assert.False(Web.RequestMailList(static _ => Assert.Fail("Nobody is logged in.")));
        game.LogIn();
        game.Link.IsStalled = true;
        List<string> answered = [];
        Assert.True(Web.RequestMailList(_ => answered.Add("first")));
        game.Seconds(0.3);
        Assert.False(Web.RequestMailList(_ => answered.Add("repeat")));
        Clock.Now -= 60;
        game.Seconds(0.3);
        Assert.True(Web.RequestMailList(_ => answered.Add("second")));
        Assert.Equal(1, Server.Count<RQMailListPacketBody>());

        game.Link.IsStalled = false;
        game.Seconds(0.2);
        Assert.Equal(["first", "second"], answered);
        Assert.False(UIIndicator.IsIndicate());
    }

    [Fact]
    public void A_request_that_cannot_be_built_is_told_and_leaves_nobody_waiting()
    {
        var game = NewPlayer();
        List<RSCallBackData> answers = [];
        Assert.True(Web.SendPacket<RQWithoutList, PacketBody>("api/test", new(), answers.Add));
        game.Seconds(0.5);

        Assert.Equal([RSCallBackData.GetCallBackData()], answers);
        string error = Assert.Single(Log.Entries, static entry => entry.Level == LogLevel.Error).Text;
        Assert.Equal(error, Shown<UIWindowDialogCommon>()!.mDescription!.Text);
        Assert.False(UIIndicator.IsIndicate());
        Assert.True(game.Ask(static (web, done) => web.RequestMailList(done)).success);
    }

    [Theory]
    [InlineData("not Base64!")]
    [InlineData("wQ==")]
    [InlineData("")]
    public void An_unreadable_reply_fails_its_request_and_leaves_no_cover(string text)
    {
        var game = NewGame();
        game.Link.Garble = _ => $"42[\"RSLoginPacketBody\",\"{text}\"]";
        Assert.Equal(AuthErrorCode.REQUEST_FAILED, game.LogIn());
        Assert.False(UIIndicator.IsIndicate());
        game.Link.Garble = null;
        Assert.Equal(AuthErrorCode.SUCCESS, game.LogIn());
    }

    [Theory]
    [InlineData(long.MaxValue, 0)]
    [InlineData(1_800_000_000, long.MaxValue)]
    public void A_login_with_a_time_that_no_clock_shows_fails_and_can_be_tried_again(long time, long timeGap)
    {
        var game = NewGame();
        Server.Core.Logins.Accepted += Spoil;
        Assert.Equal(AuthErrorCode.REQUEST_FAILED, game.LogIn());
        Server.Core.Logins.Accepted -= Spoil;
        Assert.Equal(AuthErrorCode.SUCCESS, game.LogIn());

        void Spoil(RQLoginPacket login, RSLoginPacketBody reply) => (reply.time, reply.timeGap) = (time, timeGap);
    }

    [Theory]
    [InlineData(1001, true, true)]
    [InlineData(1002, true, true)]
    [InlineData(1009, true, true)]
    [InlineData(1004, true, false)]
    [InlineData(1013, false, false)]
    [InlineData(2005, false, false)]
    public void Some_codes_have_a_dialog_and_some_end_the_login(int code, bool hasDialog, bool logsOut)
    {
        var game = NewPlayer();
        game.Link.Garble = _ => Reply<RSMailListPacketBody>(code);
        Assert.Equal(new(success: false, code), game.Ask(static (web, done) => web.RequestMailList(done)));
        Assert.Equal(hasDialog, Shown<UIWindowDialogCommon>()?.mDescription!.Text.EndsWith($"[{code}]") ?? false);
        Assert.Equal(logsOut, GameAccountManager.IsLogout());
    }

    [Fact]
    public void Maintenance_is_told_and_the_game_logs_in_when_it_is_over()
    {
        var settings = Server.Core.Content.Settings;
        settings.beginDown = Clock.Now - 60;
        settings.endDown = Clock.Now + 5400;
        var game = NewGame();
        var dialog = Shown<UIWindowDialogCommon>()!;
        Assert.Contains("09:30", dialog.mDescription!.Text);
        Assert.Equal(AuthErrorCode.NETWORK_ERROR, game.LogIn());

        dialog.OnConfirmClick();
        game.Seconds(1);
        Clock.Now += 5400;
        Assert.Equal(AuthErrorCode.SUCCESS, game.LogIn());
    }

    [Fact]
    public void A_version_that_the_server_does_not_list_can_not_log_in()
    {
        Server.IsDown = true;
        var game = NewGame();
        Engine.Hosting.Run.Set(new Engine.Hosting.AppInfo("0.0.1"));
        Server.IsDown = false;
        Assert.Equal(AuthErrorCode.VERSION_WRONG, game.LogIn());
        Assert.EndsWith("[1004]", Shown<UIWindowDialogCommon>()!.mDescription!.Text);
    }

    [Fact]
    public void Everybody_who_asks_for_the_time_is_answered_once()
    {
        var game = NewGame();
        List<string> answered = [];
        Web.RequestServerTime(known => answered.Add($"first {known}"));
        Web.RequestServerTime(known => answered.Add($"second {known}"));
        game.Seconds(0.1);
        Assert.Equal(Clock.Now, TimeManager.Instance.GetRealServerTimeLongNotCheckLoggedIn);
        Server.IsDown = true;
        Web.RequestServerTime(known => answered.Add($"third {known}"));
        game.Seconds(0.2);
        Assert.Equal(["first True", "second True", "third False"], answered.Order());
    }

    [Fact]
    public void An_idle_connection_allocates_nothing()
    {
        var game = NewPlayer();
        game.Seconds(10);
        Assert.Equal(0, Allocation.Of(game.Frame));
    }

    [Theory]
    [InlineData("127.0.0.1:4000", "ws://127.0.0.1:4000")]
    [InlineData("localhost", "ws://localhost")]
    [InlineData("https://example.org", "wss://example.org")]
    [InlineData("https://example.org:8443", "wss://example.org:8443")]
    [InlineData("example.org", null)]
    [InlineData("http://127.0.0.1@example.org", null)]
    [InlineData("file:///etc", null)]
    [InlineData("", null)]
    public void Plain_text_goes_to_this_machine_only(string service, string? socket) =>
        Assert.Equal(socket is null ? null : socket + "/socket.io/?EIO=4&transport=websocket", ServiceAddress.Parse(service)?.Socket.AbsoluteUri);

    [Theory]
    [InlineData(10, false)]
    [InlineData(10_000, true)]
    public void A_slow_line_gets_more_time_for_a_long_request(int length, bool succeeds)
    {
        var game = NewPlayer();
        RSCallBackData? outcome = null;
        game.Link.IsStalled = true;
        Web.RequestCustomerSatisfactionSend(type: 1, new('a', length), "a@b.example", reply => outcome = reply);
        game.Seconds(8);
        game.Link.IsStalled = false;
        game.Seconds(1);
        Assert.Equal(succeeds, outcome?.success);
    }

    [Fact]
    public void A_slow_line_gets_more_time_for_a_state_that_comes_down()
    {
        var game = NewPlayer();
        game.DeleteSaves();
        game.Start();
        Server.Once<RQCacheDownloadAllPacket>(static link => link.IsStalled = true);
        AuthErrorCode? outcome = null;
        Accounts.OnAccountLogin(code => outcome = code);
        game.Seconds(8);
        Assert.Null(outcome);
        game.Link.IsStalled = false;
        game.Seconds(1);
        Assert.Equal(AuthErrorCode.SUCCESS, outcome);
    }
}
