/*
 * Takes the player from the login to the next scene. SetInfo releases the buttons and fills in
 * version, logo and link state; a tap on login sends the request, and OnLoginResult either goes on
 * or asks about another try, which can lead to the question about offline play. Linking runs
 * beside this and ends in OnLinkResult, which renews the link buttons. Both taps respect
 * mLoginButtonLock.
 */
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Logs;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Account.Login;

/// <summary>The window in which the player logs in.</summary>
public sealed class UIWindowLogin : UIBaseWindow
{
    private const int OfflineQuestion = 100000172, Cancel = 100000078;
    private const int AlreadyLinked = 100000008, NotLinked = 100000162;

    /// <summary>The logos: the usual one, the Japanese and the Taiwanese.</summary>
    public Node[] mLogoObjects = [];
    public Label? mVersionLabel;
    public Button? mLoginButton, mAuthLinkButton, mAuthUnlinkButton;
    public AtlasSprite? mAuthLinkIcon;

    /// <summary>Points at the link button, for a player who came here to link.</summary>
    public Node? mAccountConnectObject;

    /// <summary>
    /// On from a login tap until its result, and again once the change of scene has begun; after
    /// that SetInfo releases it when the window is next set up.
    /// </summary>
    private bool mLoginButtonLock;

    private static GameAccountManager Account => GameAccountManager.Instance;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mLoginButtonLock = false;
        UpdateVersion();
        ShowLogoObjects();
        UpdateAccountLinkButton();
        OnShowTermsOfServicePopup();
        mAccountConnectObject.SetActiveSelf(TutorialManager.Instance.mIsEventAccountConnect);
        LogManager.SendOnce("A40_LoginView");
    }

    /// <summary>
    /// Without a game configuration the brackets behind the version stay empty.
    /// </summary>
    public void UpdateVersion() => mVersionLabel.SetText($"{AppInfo.Instance.Version}({Run.Get<GameConfiguration>()?.GetServerInfoDomainType()})");

    /// <summary>
    /// The number is a place in mLogoObjects, so the order there matters: "tw" gives 2, and a code
    /// other than "jp" or "tw" gives 0.
    /// </summary>
    public void ShowLogoObjects() =>
        mLogoObjects.ShowGroupArrayObject(LocailManager.Instance.LanguageTypeToCountryCode() switch { "jp" => 1, "tw" => 2, _ => 0 });

    public void UpdateAccountLinkButton()
    {
        bool isLinked = Account.IsSignedInAuth();
        mAuthLinkButton.SetActiveSelf(!isLinked);
        mAuthUnlinkButton.SetActiveSelf(isLinked);
        mAuthLinkIcon.ShowPlatform(Account.CurrentAuthUser());
    }

    public void OnShowTermsOfServicePopup() => Account.TermsOfAccount.OnTermsOfService();

    [Operation]
    public void OnAccountLoginClick()
    {
        if (mLoginButtonLock)
            return;

        LogManager.SendOnce("A41_LoginTab");
        // Set before the request is made: if the callback ran within that call, a lock set
        // afterwards would stay on with nothing to release it.
        mLoginButtonLock = true;
        AccountLinking.ShowBusy(true);
        Account.OnAccountLogin(OnLoginResult);
    }

    [Operation]
    public void OnAccountLinkClick()
    {
        if (mLoginButtonLock)
            return;

        LogManager.SendOnce("A42_LoginTabSNS");
        // The flag is cleared along with the pointer, or the next SetInfo would show it again.
        TutorialManager.Instance.mIsEventAccountConnect = false;
        mAccountConnectObject.SetActiveSelf(false);
        Account.OnAccountSignInWithLink(OnLinkResult);
    }

    /// <summary>Offers another try, and after that to play without a server.</summary>
    public void OnConnectRetryClick() => UICommonPopupTwoButton.Open(TextId.NoConnection, TextId.RetryQuestion, TextId.Retry, TextId.No, answer =>
    {
        // The new login passes the lock because OnLoginResult has released it before asking.
        if (answer == UICommonPopupTwoButton.Yes)
            OnAccountLoginClick();
        else
            OfferOfflinePlay();
    });

    private void OfferOfflinePlay() => UICommonPopupTwoButton.Open(OfflineQuestion, TextId.OfflineExplained, Cancel, TextId.Confirm, answer =>
    {
        // The answers are the other way round from the question before: the Cancel text stands in
        // the place of Yes. Yes therefore leaves the player at the login, and the other answer
        // goes on without a server.
        if (answer != UICommonPopupTwoButton.Yes)
            OnChangeNextScene();
    }, noGoesOn: true);

    private void OnLoginResult(AuthErrorCode code)
    {
        mLoginButtonLock = false;
        AccountLinking.ShowBusy(false);
        // With these two codes the player stays at the login, unlocked, and is offered neither
        // another try nor offline play.
        if (code is AuthErrorCode.VERSION_WRONG or AuthErrorCode.SYSTEM_MAINTENANCE)
            return;

        // The question needs both: no login and a cache that can't be used. After a failed login
        // with a valid cache the player goes on to the next scene without being asked.
        if (!GameAccountManager.IsLogging() && CachingManager.Instance.GameCache.Invalide())
            OnConnectRetryClick();
        else
            OnChangeNextScene();
    }

    private void OnLinkResult(AuthErrorCode code)
    {
        AccountLinking.ShowBusy(false);
        // Success and a cancelled sign-in pass without a toast. Other codes have their number put
        // in brackets behind the text, and ALREADY_LINKED has a text of its own.
        if (code is not (AuthErrorCode.SUCCESS or AuthErrorCode.CANCELED))
            UIWindowToast.Show($"{GameTableManager.GetText(code == AuthErrorCode.ALREADY_LINKED ? AlreadyLinked : NotLinked)}({(int)code})");
        // Done for failures too, as the buttons follow what the account manager says and not the
        // code.
        UpdateAccountLinkButton();
    }

    private void OnChangeNextScene()
    {
        // The window stays in view until the next scene covers it.
        mLoginButtonLock = true;
        UIEvent.Invoke<EventLocalMode>();
        GameSceneManager.Instance.ChangePatchScene();
    }

    [GallerySample(Seconds = 1)]
    internal static void Sample()
    {
        UIManager.Instance.OpenModalWindow<UIWindowLogin>();
        // SetInfo asks for the terms, whose popup would otherwise lie over the window in the
        // sample.
        UIManager.Instance.RemovePoolDestroy(UITermsOfServicePopup.Instance);
    }
}
