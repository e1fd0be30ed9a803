using Brambello.Game.Account;
using Brambello.Game.Account.Login;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Core;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Account;

public sealed class AccountLinkingTests : OnlineTest
{
    private const string Google = "tap mGooglePlayButton", Change = "tap btn_change; tap mFacebookButton";

    private static readonly string secret = new('g', 32), otherSecret = new('f', 32);

    [Theory]
    [InlineData("key escape", AuthErrorCode.CANCELED, LoginType.DeviceID)]
    [InlineData("tap mFacebookButton", AuthErrorCode.FAILED_SIGNED, LoginType.DeviceID)]
    [InlineData(Google, AuthErrorCode.SUCCESS, LoginType.GooglePlay)]
    public void A_guest_links_a_free_identity(string steps, AuthErrorCode code, LoginType identity)
    {
        var game = NewGame();
        LocalPrefs.SetStringFromKey(GooglePlayAuthProvider.Setting, secret);
        Assert.Equal((code, identity), (Link(game, steps), Accounts.CurrentAuthUser()!.authType));
    }

    [Theory]
    [InlineData("tap btn_keep", AuthErrorCode.SUCCESS, false)]
    [InlineData("tap btn_other; type confir; key enter; key escape; key escape", AuthErrorCode.CANCELED, false)]
    [InlineData("tap btn_other; type confirm😀; tap mBtnLoad", AuthErrorCode.SUCCESS, true)]
    public void A_guest_chooses_between_two_games(string steps, AuthErrorCode code, bool loads)
    {
        long owner = Owner(GooglePlayAuthProvider.Setting, secret, Google);
        var game = NewPlayer();
        LocalPrefs.SetStringFromKey(GooglePlayAuthProvider.Setting, secret);

        Assert.Equal(code, Link(game, $"{Google}; {steps}"));
        Assert.Equal((loads ? owner : game.Key, loads ? 50 + 777 : 50), (Accounts.GetUserKey(), Store.Purse.GetDiamondCount()));
    }

    [Theory]
    [InlineData(false, "key escape", AuthErrorCode.CANCELED, LoginType.GooglePlay)]
    [InlineData(false, Change + "; tap btn_cancel", AuthErrorCode.CANCELED, LoginType.GooglePlay)]
    [InlineData(false, Change + "; tap btn_link", AuthErrorCode.SUCCESS, LoginType.Facebook)]
    [InlineData(true, Change + "; tap btn_keep", AuthErrorCode.CANCELED, LoginType.GooglePlay)]
    [InlineData(true, Change + "; tap btn_other", AuthErrorCode.SUCCESS, LoginType.Facebook)]
    public void A_linked_player_signs_in_with_another_identity(bool isTaken, string steps, AuthErrorCode code, LoginType identity)
    {
        long owner = isTaken ? Owner(FacebookAuthProvider.Setting, otherSecret, "tap mFacebookButton") : 0;
        var game = NewPlayer();
        LocalPrefs.SetStringFromKey(GooglePlayAuthProvider.Setting, secret);
        LocalPrefs.SetStringFromKey(FacebookAuthProvider.Setting, otherSecret);
        Link(game, Google);

        Assert.Equal((code, identity), (Link(game, steps), Accounts.CurrentAuthUser()!.authType));
        Assert.Equal(isTaken && code == AuthErrorCode.SUCCESS ? owner : game.Key, Accounts.GetUserKey());
    }

    [Fact]
    public void The_back_key_does_not_call_off_a_change_of_account_that_is_on_its_way()
    {
        long owner = Owner(GooglePlayAuthProvider.Setting, secret, Google);
        var game = NewPlayer();
        LocalPrefs.SetStringFromKey(GooglePlayAuthProvider.Setting, secret);
        Server.Once<RQLoginPacket>(static link =>
        {
            link.IsStalled = true;
            Web.RealTimeDelayAction(1.2, () => link.IsStalled = false);
        });

        Assert.Equal(AuthErrorCode.SUCCESS, Link(game, $"{Google}; tap btn_other; type confirm; tap mBtnLoad; key escape"));
        Assert.Equal(owner, Accounts.GetUserKey());
    }

    /// <summary>Returns the only result of the whole way. No popup and no cover may be left.</summary>
    private static AuthErrorCode Link(TestGame game, string steps)
    {
        List<AuthErrorCode> answers = [];
        game.Enter();
        Accounts.OnAccountSignInWithLink(answers.Add);
        game.Play($"wait 1\n{steps.Replace(";", "\nwait 0.7\n")}\nwait 1");
        Assert.Equal((null, false), (UIManager.Instance.GetTopUI(), UIIndicator.IsIndicate()));
        return Assert.Single(answers);
    }

    private long Owner(string setting, string identity, string steps)
    {
        var game = NewPlayer();
        Store.Purse.AddDiamondCount(777, paid: false);
        Store.WriteGameCaching(changeId: true);
        game.Upload();
        LocalPrefs.SetStringFromKey(setting, identity);
        Assert.Equal(AuthErrorCode.SUCCESS, Link(game, steps));
        return game.Key;
    }
}
