using Brambello.Engine.Widgets;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Account.Login;

/// <summary>Decides which popup follows a sign-in with a platform: to link the account, or to change to another.</summary>
public static class AccountLinking
{
    extension(GameAccountManager account)
    {
        /// <summary>Opens a session, which doesn't yet log the player in, and asks for a platform.</summary>
        public void OnAccountSignInWithLink(Action<AuthErrorCode> callback)
        {
            ShowBusy(true);
            account.RequestAccountLogin(code =>
            {
                ShowBusy(false);
                if (code != AuthErrorCode.SUCCESS) callback(code);
                else if (account.IsSignedInAuth()) UIAccountLoadSavePopup.Open(AfterSignIn(account.AttemptAccountChange, callback));
                else UIAccountLoadLinkPopup.Open(AfterSignIn(account.AttemptAccountLink, callback));
            }, retry: false);
        }

        /// <summary>A player with a platform's identity has signed in with another.</summary>
        public void AttemptAccountChange(AuthUserInfo identity, Action<AuthErrorCode> callback) => Find(identity, callback, found =>
        {
            if (found.result == 0) Require(UIAccountLoadRelinkPopup.Open(identity, callback), callback);
            else if (IsCurrent(found)) callback(AuthErrorCode.CANCELED);
            else Require(UIAccountLoadChangePopup.Open(identity, found, callback), callback);
        });

        /// <summary>A guest has signed in with a platform.</summary>
        public void AttemptAccountLink(AuthUserInfo identity, Action<AuthErrorCode> callback) => Find(identity, callback, found =>
        {
            if (found.result == 0) account.RequestAccountLink(identity, callback);
            else if (IsCurrent(found)) callback(AuthErrorCode.SUCCESS);
            else if (account.IsSignedInAuth()) LoadAccount(identity, callback);
            else Require(UIAccountLoadChoicePopup.Open(found, callback), callback);
        });
    }

    internal static void LoadAccount(AuthUserInfo? identity, Action<AuthErrorCode> callback)
    {
        ShowBusy(true);
        GameAccountManager.Instance.RequestAccountLoginWithLink(identity, linkIdentity: null,
            isLoaded => callback(isLoaded ? AuthErrorCode.SUCCESS : AuthErrorCode.REQUEST_FAILED));
    }

    internal static void ShowBusy(bool isBusy) => UIIndicator.SetIndicator(isBusy, isImmediate: false);

    /// <summary>Without an identity it shows the device.</summary>
    internal static void ShowPlatform(this AtlasSprite? icon, AuthUserInfo? identity) =>
        icon.SetSprite(AuthProvider.GetAuthPlatformIconName(identity?.authType ?? LoginType.DeviceID));

    private static Action<AuthUserInfo?, AuthErrorCode> AfterSignIn(Action<AuthUserInfo, Action<AuthErrorCode>> attempt, Action<AuthErrorCode> callback) =>
        (identity, code) =>
        {
            if (code == AuthErrorCode.SUCCESS && identity is not null) attempt(identity, callback);
            else callback(code);
        };

    private static void Find(AuthUserInfo identity, Action<AuthErrorCode> failed, Action<AccountFindResData> found)
    {
        ShowBusy(true);
        GameAccountManager.Instance.RequestAccountFind([identity], answers =>
        {
            ShowBusy(false);
            if (answers is [var first, ..]) found(first);
            else failed(AuthErrorCode.REQUEST_FAILED);
        });
    }

    private static bool IsCurrent(AccountFindResData found) => GameAccountManager.Instance.CurrentAuthUser()?.IsEqualUser(found.uid) ?? false;

    private static void Require(UIBaseWindow? popup, Action<AuthErrorCode> callback)
    {
        if (popup is null) callback(AuthErrorCode.REQUEST_FAILED);
    }
}
