using Brambello.Engine.Widgets;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Account.Login;

/// <summary>Goes on after a sign-in with a platform: finds that identity's account, and then links it or changes to it.</summary>
public static class AccountLinking
{
    private const double FindConnectTime = 4;

    private static WebManager Web => WebManager.Instance;

    extension(GameAccountManager account)
    {
        /// <summary>Opens a session, which doesn't yet log the player in, and asks for a platform.</summary>
        public void OnAccountSignInWithLink(Action<AuthErrorCode> callback)
        {
            ShowBusy(true);
            account.RequestAccountLogin(code =>
            {
                ShowBusy(false);
                if (code != AuthErrorCode.SUCCESS)
                    callback(code);
                else if (account.IsSignedInAuth())
                    UIAccountLoadSavePopup.Open(AfterSignIn(account.AttemptAccountChange, callback));
                else
                    UIAccountLoadLinkPopup.Open(AfterSignIn(account.AttemptAccountLink, callback));
            }, retry: false);
        }

        /// <summary>A player with a platform's identity has signed in with another.</summary>
        public void AttemptAccountChange(AuthUserInfo identity, Action<AuthErrorCode> callback) => Find(identity, callback, found =>
        {
            if (found.result == 0)
                Require(UIAccountLoadRelinkPopup.Open(identity, callback), callback);
            else if (IsCurrent(found))
                callback(AuthErrorCode.CANCELED);
            else
                Require(UIAccountLoadChangePopup.Open(identity, found, callback), callback);
        });

        /// <summary>A guest has signed in with a platform.</summary>
        public void AttemptAccountLink(AuthUserInfo identity, Action<AuthErrorCode> callback) => Find(identity, callback, found =>
        {
            if (found.result == 0)
                account.RequestAccountLink(identity, callback);
            else if (IsCurrent(found))
                callback(AuthErrorCode.SUCCESS);
            else if (account.IsSignedInAuth())
                LoadAccount(identity, callback);
            else
                Require(UIAccountLoadChoicePopup.Open(found, callback), callback);
        });

        /// <summary>Asks which accounts these identities have. The callback gets a result for each identity, or null.</summary>
        public void RequestAccountFind(IEnumerable<AuthUserInfo?>? identities, Action<List<AccountFindResData>?> callback)
        {
            var users = (identities ?? []).OfType<AuthUserInfo>();
            var queries = users.Select(static user => new AccountFindReqData { loginType = (short)user.authType, uid = user.userId }).ToList();
            if (queries.Count == 0)
            {
                callback(null);
                return;
            }

            Web.RequestConnect(FindConnectTime, indicator: false, connected =>
            {
                if (!connected || !Web.RequestAccountFind(OnReply, queries))
                    callback(null);
            });

            void OnReply(RSCallBackData reply) =>
                callback(reply is { success: true, body: RSFindLoginPacketBody found } && found.accounts.Count >= queries.Count ? found.accounts : null);
        }

        /// <summary>Links the identity to the account that has the session, and makes it the one in use.</summary>
        public void RequestAccountLink(AuthUserInfo? identity, Action<AuthErrorCode>? callback)
        {
            if (identity is null || !Web.RequestAccountLink(identity.userId, identity.authType, OnReply))
                callback?.Invoke(AuthErrorCode.REQUEST_FAILED);

            void OnReply(RSCallBackData reply)
            {
                var code = reply.GetBody<RSBAccountLinkPacketBody>() switch
                {
                    null => AuthErrorCode.REQUEST_FAILED,
                    { lv: RSBAccountLinkPacketBody.Linked } => AuthErrorCode.SUCCESS,
                    _ => AuthErrorCode.ALREADY_LINKED,
                };
                if (code == AuthErrorCode.SUCCESS)
                    account.CurrentAuthPlatform?.ChangeAuthProvider(identity);
                callback?.Invoke(code);
            }
        }
    }

    internal static void LoadAccount(AuthUserInfo? identity, Action<AuthErrorCode> callback)
    {
        ShowBusy(true);
        GameAccountManager.Instance.RequestAccountLoginWithLink(identity, linkIdentity: null,
            isLoaded => callback(isLoaded ? AuthErrorCode.SUCCESS : AuthErrorCode.REQUEST_FAILED));
    }

    internal static void ShowBusy(bool isBusy) => UIIndicator.SetIndicator(isBusy, isImmediate: false);

    /// <summary>Shows the icon of the identity's platform, or the device's without an identity.</summary>
    internal static void ShowPlatform(this AtlasSprite? icon, AuthUserInfo? identity) =>
        icon.SetSprite(AuthProvider.GetAuthPlatformIconName(identity?.authType ?? LoginType.DeviceID));

    private static Action<AuthUserInfo?, AuthErrorCode> AfterSignIn(Action<AuthUserInfo, Action<AuthErrorCode>> attempt, Action<AuthErrorCode> callback) =>
        (identity, code) =>
        {
            if (code == AuthErrorCode.SUCCESS && identity is not null)
                attempt(identity, callback);
            else
                callback(code);
        };

    private static void Find(AuthUserInfo identity, Action<AuthErrorCode> failed, Action<AccountFindResData> found)
    {
        ShowBusy(true);
        GameAccountManager.Instance.RequestAccountFind([identity], answers =>
        {
            ShowBusy(false);
            if (answers is [var first, ..])
                found(first);
            else
                failed(AuthErrorCode.REQUEST_FAILED);
        });
    }

    private static bool IsCurrent(AccountFindResData found) => GameAccountManager.Instance.CurrentAuthUser()?.IsEqualUser(found.uid) ?? false;

    private static void Require(UIBaseWindow? popup, Action<AuthErrorCode> callback)
    {
        if (popup is null)
            callback(AuthErrorCode.REQUEST_FAILED);
    }
}
