using Brambello.Engine.Hosting;
using Brambello.Game.Account.Options;
using Brambello.Game.Core;
using Brambello.Game.Flow;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Net;

/// <summary>Tells the player when a request fails for a reason that is not its feature's own.</summary>
public static class RequestErrors
{
    private const int SessionExpired = 100000110;
    private const int Blocked = 100000143, Withdrawn = 100001101, LoggedInElsewhere = 100001100, Outdated = 100000058;
    private const int StageNotPlayed = 11000256, AlreadyRewarded = 11003013, MailExpired = 11000257;

    private static readonly string[] mDontAutoLogin =
    [
        "time", "api/account/login", "api/account/logout", "api/account/find", "api/user/push/agree", "api/stage/local", "api/user/lobby",
        "api/user/detail", "api/user/attend", "api/user/tutorial", "api/quest/daily", "api/user/cs/request/guest",
    ];

    private static readonly string[] mDontShowNetworkErrorPopup =
    [
        "api/account/all", "api/stage/start", "api/stage/restart", "api/stage/end", "api/user/buddy", "api/friend/all", "api/stage/freecontinue",
        "api/mail/news", "api/user/timezone",
    ];

    public static bool IsAccountError(int code) => (ResponseError)code is ResponseError.ACCOUNT_BLOCKED or ResponseError.ACCOUNT_WITHDRAW
        or ResponseError.SESSION_WRONG or ResponseError.OVERLAP_LOGIN or ResponseError.ALREADY_DELETE;

    /// <summary>The server's copy of the state is not the one that this device last synced with.</summary>
    public static bool IsAnsyncCacheError(int code) => code == (int)ResponseError.ASYNC_CACHE_ID;

    /// <summary>Opens the dialog of a reply's code. Most codes have none.</summary>
    public static void ShowErrorPopup(int code)
    {
        switch ((ResponseError)code)
        {
            case ResponseError.ACCOUNT_BLOCKED:
                WebManager.Instance.OnOfflineEnter();
                RequestExceptionCommon(Blocked, code, LeaveForLogin);
                break;
            case ResponseError.ACCOUNT_WITHDRAW:
                WebManager.Instance.OnOfflineEnter();
                RequestExceptionCommon(Withdrawn, code);
                break;
            case ResponseError.OVERLAP_LOGIN:
                WebManager.Instance.OnOfflineEnter();
                RequestExceptionCommon(LoggedInElsewhere, code, UIOptionPopup.SendLoginScene);
                break;
            case ResponseError.VERSION_WRONG:
                RequestExceptionCommon(Outdated, code, OpenStore)?.SetDontClose(isDontCloseConfirm: true, isDontCloseCancel: true);
                break;
            case ResponseError.STAGE_NOTPLAY:
                RequestExceptionCommon(StageNotPlayed, code);
                break;
            case ResponseError.ALREADY_FLOOR_REWARD:
                RequestExceptionCommon(AlreadyRewarded, code);
                break;
            case ResponseError.MAIL_EXPIRED:
                RequestExceptionCommon(MailExpired, code);
                break;
        }
    }

    /// <summary>Tells that a request got no reply, unless it is one that fails quietly.</summary>
    public static void ShowNetworErrorPopup(string url)
    {
        if (mDontAutoLogin.Contains(url) || mDontShowNetworkErrorPopup.Contains(url))
            return;
        UINetworkErrorPopup.OpenModal(TextId.Notice, TextId.NetworkError, TextId.Confirm, callBack: null);
    }

    public static void RequestException(string message, Action? callback) => UIWindowDialogCommon.SystemMessageOpen(message, _ => callback?.Invoke());

    /// <summary>Asks the player to try again, also while clicks are locked. The game doesn't use it yet.</summary>
    public static void OpenResendPopup(Action? callback)
    {
        bool wasLocked = UIUtils.GetClickLock();
        UIUtils.SetClickLock(false);
        UIIndicator.SetIndicator(isShow: false, isImmediate: false);
        UIWindowDialogCommon.SystemMessageOpen(TextId.NetworkError, _ =>
        {
            UIUtils.SetClickLock(wasLocked);
            callback?.Invoke();
        });
    }

    public static bool IsExistResendPopup() => UIManager.Instance.FindUIWindow<UIWindowDialogCommon>(active: true) is { IsResendPopup: true };

    internal static void ShowSessionExpired() => RequestExceptionCommon(SessionExpired, SessionExpired, UIOptionPopup.SendLoginScene);

    private static UIWindowDialogCommon? RequestExceptionCommon(int text, int code, Action? onAnswer = null) =>
        UIWindowDialogCommon.SystemMessageOpen($"{GameTableManager.GetText(text)}[{code}]", _ => onAnswer?.Invoke());

    private static void LeaveForLogin()
    {
        if (GameSceneManager.Instance.GetCurSceneType() != GameSceneType.LoginScene)
            UIOptionPopup.SendLoginScene();
    }

    private static void OpenStore() => WebPages.Open(Run.Get<GameConfiguration>()?.GoogleStoreURL);
}
