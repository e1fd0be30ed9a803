using Brambello.Game.Account;
using Brambello.Game.Account.Login;
using Brambello.Game.Account.Options;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Core;
using Brambello.Game.Net;
using Brambello.Game.State.Saves;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Account;

public sealed class AccountTests : OnlineTest
{
    private const string Secret = "a secret that nobody would ever guess";
    private const int Diamond = 6;

    private static AuthUserInfo Google => new(LoginType.GooglePlay, Secret);

    private static AuthErrorCode Link(TestGame game) => game.Await<AuthErrorCode>(static done => Accounts.RequestAccountLink(Google, done));

    private static AccountFindResData Find(TestGame game) =>
        game.Await<List<AccountFindResData>?>(static done => Accounts.RequestAccountFind([Google], done))![0];

    private static bool Switch(TestGame game) => game.Await<bool>(static done => Accounts.RequestAccountLoginWithLink(Google, null, done));

    private TestGame LinkedPlayer()
    {
        var game = NewPlayer();
        Store.Stages.SetFinalStage(10004);
        Store.WriteGameCaching(changeId: true);
        game.Upload();
        Assert.Equal(0, Find(game).result);
        Assert.Equal(AuthErrorCode.SUCCESS, Link(game));
        return game;
    }

    [Theory]
    [InlineData("lost store", 10005)]
    [InlineData("lost store in play", 10005)]
    [InlineData("lost store, and a kill in the upload", 10005)]
    [InlineData("withdrawal", 0)]
    public void An_account_from_another_device_outlives_a_lost_store_but_not_its_withdrawal(string end, int stage)
    {
        var first = LinkedPlayer();
        var second = NewPlayer();
        Assert.True(Switch(second));
        Store.Stages.SetFinalStage(10005);
        Store.WriteGameCaching(changeId: true);

        if (end == "withdrawal")
        {
            first.Start().LogIn();
            Assert.True(first.Ask(static (web, done) => web.RequestUserWithDraw(done)).success);
        }
        else
        {
            Server.LoseStore();
        }

        if (end.Contains("in play"))
            second.Seconds(10);
        else
            second.Start();
        if (end.Contains("kill"))
        {
            Server.Once<RQCacheUploadAllPacket>(static link => link.Cut());
            second.LogIn();
            second.Start();
        }

        Assert.Equal(AuthErrorCode.SUCCESS, second.LogIn());

        Assert.Equal((stage, stage), (Store.GameCache.stageCache.final, Server.Core.States.Find(second.Key)!.star.finalStage));
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 10005)]
    public void A_withdrawal_without_a_reply_leaves_nothing_of_the_account_unless_the_server_never_heard_of_it(bool isCut, int stage)
    {
        var game = LinkedPlayer();
        Store.Stages.SetFinalStage(10005);
        Store.DirtyCaching();
        Server.Once<RQUserWithDrawPacket>(isCut ? static link => link.Cut() : static link => link.LoseReply());
        Assert.False(game.Ask(static (web, done) => web.RequestUserWithDraw(done)).success);
        game.Start().LogIn();
        Assert.Equal((stage, stage), (Store.GameCache.stageCache.final, Server.Core.States.Find(game.Key)!.star.finalStage));
        Assert.Empty(Directory.GetFiles(GameCacheFile.GetCachingPath(""), "*.replaced*"));
        Assert.False(GamePlayFile.Read()!.isWithdrawing);
    }

    /// <summary>The device that comes back first has no link to the other, or less than it, or nothing at all.</summary>
    [Theory]
    [InlineData("as a guest", 10050, 500)]
    [InlineData("linked", 10050, 800)]
    [InlineData("linked", 10004, 800)]
    [InlineData("without its saves", 10050, 800)]
    public void After_a_lost_store_the_further_state_counts_whoever_comes_first(string how, int furthest, long firstEndsWith)
    {
        var first = LinkedPlayer();
        if (how == "as a guest")
            Accounts.OnLogout(signOut: true, stopRetry: true, null);
        var second = NewPlayer();
        Switch(second);
        Store.Stages.SetFinalStage(furthest);
        Store.Purse.AddGoldCount(300, paid: false);
        Store.WriteGameCaching(changeId: true);
        second.Upload();
        Server.LoseStore();

        if (how == "without its saves")
            first.DeleteSaves();
        first.Start().LogIn();
        first.Ask(static (web, done) => web.RequestAccountAll(done));
        second.Start().LogIn();
        Assert.Equal((furthest, 800L), (Store.GameCache.stageCache.final, Server.Core.States.Find(second.Key)!.gold.gold));
        first.Start().LogIn();
        Assert.Equal(firstEndsWith, Store.Purse.GetGoldCount());
    }

    [Fact]
    public void After_the_store_got_another_number_a_device_can_still_change_to_an_account_that_is_behind()
    {
        LinkedPlayer();
        var second = NewPlayer();
        Store.Stages.SetFinalStage(10050);
        Store.WriteGameCaching(changeId: true);
        second.Upload();
        second.Ask(static (web, done) => web.RequestAccountAll(done));
        Store.GameCache.storeId = Store.TableCache.storeId = Server.Core.Store.Id + 1;
        Store.GameCache.Write();
        Store.TableCache.Write();

        second.Start().LogIn();
        Assert.True(Switch(second));
        Assert.Equal(10004, Store.GameCache.stageCache.final);
    }

    [Fact]
    public void A_link_is_rewarded_once_and_lasts_until_the_player_signs_out()
    {
        var game = LinkedPlayer();
        long key = game.Key;
        Assert.Equal(AuthErrorCode.SUCCESS, Link(game));
        Assert.Equal(2, game.Ask(static (web, done) => web.RequestAccountAll(done)).GetBody<RSAccountAllPacketBody>()!.accounts.Count);
        Assert.True(game.Ask(static (web, done) => web.RequestAccountUnlink(done)).success);
        Assert.Equal(AuthErrorCode.SUCCESS, Link(game));
        Assert.Single(Server.Core.Mailbox.List(key, ""), static mail => mail.itemId == Diamond);

        game.Start().LogIn();
        Assert.Equal((key, true, true), (game.Key, Accounts.IsSignedInAuth(), Accounts.IsAccountConnected()));
        Accounts.OnLogout(signOut: true, stopRetry: true, null);
        game.LogIn();
        Assert.Equal((key, false), (game.Key, Accounts.IsSignedInAuth()));
    }

    [Fact]
    public void Another_device_takes_the_account_and_the_first_is_kicked()
    {
        var first = LinkedPlayer();
        var second = NewPlayer();
        var found = Find(second);
        Assert.Equal((1, 4, 0L), ((int)found.result, (int)found.lv, found.userKey));
        Assert.Equal(AuthErrorCode.ALREADY_LINKED, Link(second));
        Assert.True(Switch(second));
        Assert.Equal(10004, Store.Stages.GetBestClearStageNormal());
        Store.Stages.SetFinalStage(10005);
        Store.WriteGameCaching(changeId: true);
        second.Upload();

        first.Seconds(5);
        Assert.True(GameAccountManager.IsLogout());
        Assert.EndsWith("[100000110]", Shown<UIWindowDialogCommon>()!.mDescription!.Text);
        first.LogIn();
        Assert.Equal(10005, Store.Stages.GetBestClearStageNormal());
    }

    [Fact]
    public void A_device_that_was_offline_meanwhile_does_not_take_the_account_back_by_itself()
    {
        var first = LinkedPlayer();
        first.Link.Cut();
        var second = NewPlayer();
        Switch(second);
        first.Seconds(5);
        Assert.True(GameAccountManager.IsLogout());
        Assert.EndsWith("[100000110]", Shown<UIWindowDialogCommon>()!.mDescription!.Text);
        second.Seconds(1);
        Assert.True(GameAccountManager.IsLogging());
    }

    [Fact]
    public void A_failed_sign_in_leaves_the_identity_in_use()
    {
        var game = LinkedPlayer();
        Assert.Equal(AuthErrorCode.FAILED_SIGNED, SignIn());
        Assert.Equal(Secret, Accounts.CurrentAuthUser()!.userId);
        LocalPrefs.SetStringFromKey(GooglePlayAuthProvider.Setting, "another " + Secret);
        Assert.Equal(AuthErrorCode.SUCCESS, SignIn());
        Assert.Equal(Secret, Accounts.CurrentAuthUser()!.userId);

        AuthErrorCode SignIn() =>
            game.Await<AuthErrorCode>(static done => Accounts.OnSignInAuth(LoginType.GooglePlay, authenticated: true, (_, code) => done(code)));
    }

    [Fact]
    public void A_token_is_moved_out_of_the_settings_into_a_file_of_the_users_own()
    {
        var game = NewGame();
        LocalPrefs.SetStringFromKey("PREFS_STRING_AUTH_ACCTOKEN", "token");
        Assert.Equal("token", AuthUserInfo.GetCache().accessToken);
        Assert.False(LocalPrefs.HasKey("PREFS_STRING_AUTH_ACCTOKEN"));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Directory.GetFiles(game.Folder + "/credentials").Single()));
    }

    [Fact]
    public void Only_a_player_whose_progress_never_reached_the_server_is_reminded_to_log_in()
    {
        Server.IsDown = true;
        var game = NewGame();
        game.LogIn();
        Store.Stages.SetFinalStage(10001);
        Assert.False(game.Await<bool>(Accounts.RequestOfflineOut));

        Clock.Now += Day;
        bool? leaves = null;
        Accounts.RequestOfflineOut(answer => leaves = answer);
        Shown<UIWindowDialogCommon>()!.OnClose();
        game.Seconds(1);
        Assert.True(leaves);
    }
}
