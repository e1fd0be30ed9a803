using Brambello.Game.Account.Platforms;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Account;

/// <summary>
/// Who plays, and whether the server knows. A player who has logged in but has no session is in local mode:
/// play goes on, and the session is restored when the connection is back.
/// </summary>
public sealed class GameAccountManager : MonoSingleton<GameAccountManager>
{
    private const double SessionConnectTime = 5;

    private readonly Relogin relogin;
    private bool mLoggedIn;

    /// <summary>The id of the connection that carries the session.</summary>
    private string mLoginSessionID = "";

    /// <summary>When the account was linked to a platform, and when login was last pressed.</summary>
    private long mConnectTime, mOfflineLoggedInTime;

    public GameAccountManager() => relogin = new(this);

    public AccountInfo LoginAccount { get; } = new();

    public AccountTerms TermsOfAccount { get; } = new();

    /// <summary>The reply that opened the session.</summary>
    public RSCallBackData? LoginResponseData { get; private set; }

    public AccountPlatform? CurrentAuthPlatform { get; private set; }

    /// <summary>A lost session is being restored.</summary>
    public bool IsRetryLogging => relogin.IsRunning;

    internal bool mLoginSession
    {
        get;
        set => TimeManager.Instance.HasLoginSession = field = value;
    }

    private static WebManager Web => WebManager.Instance;

    private static CachingManager Store => CachingManager.Instance;

    private static bool IsLoginOfEarlierDay =>
        Web.mRSLogin is { } login && TimeManager.Instance.GetNextDayTimeUnixTimestampLong(login.time) <= TimeManager.Instance.GetRealServerTimeLong;

    /// <summary>There is a session. During the first login's sync that is so before the player counts as logged in.</summary>
    public static bool IsLogging() => IsInstance() && Instance.mLoginSession;

    /// <summary>The player has not completed a login.</summary>
    public static bool IsLogout() => !IsInstance() || !Instance.mLoggedIn;

    public bool IsSignedInAuth() => CurrentAuthPlatform?.IsAuthSupport() ?? false;

    public AuthUserInfo? CurrentAuthUser() => CurrentAuthPlatform?.CurrentAuthUser();

    public bool HasUserKey() => HasUserKey(out _);

    public bool HasUserKey(out long userKey) => (userKey = GetUserKey()) != 0;

    /// <summary>Returns 0 without a session.</summary>
    public long GetUserKey() => LoginAccount.userKey;

    public string GetPID() => LoginAccount.pid;

    public string GetSessionId() => LoginAccount.sessionId;

    /// <summary>The account is linked to a platform.</summary>
    public bool IsAccountConnected() => mConnectTime != 0;

    public void Initialize()
    {
        Release();
        mConnectTime = 0;
        CurrentAuthPlatform = new();
        CurrentAuthPlatform.Initialize();
        Web.Connection.ConnectSocketEvent += OnConnectSocket;
        Web.Connection.CloseSocketEvent += OnClosedSocket;
        Web.Connection.PongEvent += RenewServerTime;
    }

    public void Release()
    {
        StopRetryLogging();
        EndSession();
        mLoggedIn = false;
        mOfflineLoggedInTime = 0;
        mLoginSessionID = "";
        CurrentAuthPlatform?.Release();
        Web.Connection.ConnectSocketEvent -= OnConnectSocket;
        Web.Connection.CloseSocketEvent -= OnClosedSocket;
        Web.Connection.PongEvent -= RenewServerTime;
    }

    /// <summary>Logs in with the identity in use, and syncs the state.</summary>
    public void OnAccountLogin(Action<AuthErrorCode>? callback)
    {
        mOfflineLoggedInTime = TimeManager.Instance.GetCurrentServerTimeLong;
        if (CurrentAuthPlatform is null)
        {
            callback?.Invoke(AuthErrorCode.NOT_SIGNED);
            return;
        }

        if (mLoggedIn)
            OnLogout(signOut: false, stopRetry: true, callback: null);
        RequestAccountLogin(code =>
        {
            if (code == AuthErrorCode.SUCCESS && LoginResponseData is not { body: RSLoginPacketBody, syncId: not 0 })
                code = AuthErrorCode.REQUEST_FAILED;
            if (code == AuthErrorCode.SUCCESS)
                mLoggedIn = true;
            callback?.Invoke(code);
        }, retry: false);
    }

    /// <param name="signOut">Also leaves the platform's account.</param>
    /// <param name="stopRetry">Gives up a login that is being tried again.</param>
    public void OnLogout(bool signOut, bool stopRetry, Action? callback)
    {
        if (stopRetry)
            StopRetryLogging();
        if (!mLoggedIn)
        {
            callback?.Invoke();
            return;
        }

        mLoggedIn = false;
        EndSession();
        if (signOut)
            OnSignOutAuth(_ => callback?.Invoke());
        else
            callback?.Invoke();
        UIEvent.Invoke<EventLocalMode>();
    }

    /// <summary>Signs in with a platform. The identity in use stays.</summary>
    public void OnSignInAuth(LoginType loginType, bool authenticated, Action<AuthUserInfo?, AuthErrorCode> callback)
    {
        if (CurrentAuthPlatform?.IsAuthSupportType(loginType) != true)
            callback(null, AuthErrorCode.FAILED_SIGNED);
        else if (!WebManager.IsConnectServer())
            callback(null, AuthErrorCode.NETWORK_ERROR);
        else
            CurrentAuthPlatform.RequestSignIn(loginType, authenticated, callback);
    }

    public void OnSignOutAuth(Action<AuthErrorCode>? callback)
    {
        if (IsSignedInAuth())
            CurrentAuthPlatform!.RequestSignOut(callback);
        else
            callback?.Invoke(AuthErrorCode.FAILED_SIGNED);
    }

    /// <summary>Brings back a session that was lost. The callback isn't called when the socket closes meanwhile.</summary>
    /// <param name="indicator">Shows that connecting takes time.</param>
    public void RequestLoginSession(bool indicator, Action<AuthErrorCode>? callback)
    {
        if (!WebManager.IsConnectInternet())
        {
            callback?.Invoke(AuthErrorCode.NETWORK_ERROR);
            return;
        }

        bool wasConnected = WebManager.IsConnectServer();
        Web.RequestConnect(SessionConnectTime, indicator, connected =>
        {
            if (wasConnected || (connected && mLoggedIn))
                relogin.OnRetryAccountLogin(callback);
            else
                callback?.Invoke(AuthErrorCode.NETWORK_ERROR);
        });
    }

    public void StopRetryLogging() => relogin.Stop();

    public void SetConnectTime(long time)
    {
        mConnectTime = time;
        relogin.OnLoginAccepted();
    }

    /// <summary>Closes the session's connection; false when that one is gone. The game doesn't use it yet.</summary>
    public bool CloseToSocket()
    {
        if (!Web.Connection.CloseToSocketID(mLoginSessionID))
            return false;
        mLoginSessionID = "";
        return true;
    }

    /// <summary>Reminds a player whose progress has never reached a server to log in. The callback gets true when the reminder was shown.</summary>
    public void RequestOfflineOut(Action<bool>? callback)
    {
        long offlineFor = TimeManager.Instance.GetCurrentServerTimeLong - mOfflineLoggedInTime;
        if (!mLoginSession && Store.IsOfflineCaching() && offlineFor >= GameTableManager.Instance.ContentsConf?.returnLoginPage)
            UIWindowDialogCommon.SystemMessageOpen(
                $"{GameTableManager.GetText(TextId.OfflineReminder)}[{TextId.OfflineReminder}]", _ => callback?.Invoke(true));
        else
            callback?.Invoke(false);
    }

    /// <summary>Opens a session with the identity in use, unless there is one. By itself it doesn't make the player logged in.</summary>
    public void RequestAccountLogin(Action<AuthErrorCode> callback, bool retry) => Web.RequestServerInfo(result =>
    {
        if (result != ResponseError.NONE)
            callback(ToAuthError(result));
        else if (CurrentAuthUser() is not { } user)
            callback(AuthErrorCode.FAILED_SIGNED);
        else if (mLoginSession)
            callback(AuthErrorCode.SUCCESS);
        else
            Web.RequestLogin(user, linkAuth: null, retry, reply => OnLoginReply(reply, callback));
    }, caching: true);

    /// <summary>Changes to the account of another identity.</summary>
    public void RequestAccountLoginWithLink(AuthUserInfo? identity, AuthUserInfo? linkIdentity, Action<bool>? callback)
    {
        if (identity is null)
            callback?.Invoke(false);
        else
            Web.RequestLogin(identity, linkIdentity, isRetry: false, reply => OnLoginReply(reply, code => callback?.Invoke(code == AuthErrorCode.SUCCESS)));
    }

    private static AuthErrorCode ToAuthError(ResponseError serverInfoResult) => serverInfoResult switch
    {
        ResponseError.SYSTEM_MAINTENANCE => AuthErrorCode.SYSTEM_MAINTENANCE,
        ResponseError.VERSION_WRONG => AuthErrorCode.VERSION_WRONG,
        _ => AuthErrorCode.NETWORK_ERROR,
    };

    private void OnLoginReply(RSCallBackData reply, Action<AuthErrorCode> callback)
    {
        if (reply.success)
        {
            OnConnect(reply, connected => callback(connected ? AuthErrorCode.SUCCESS : AuthErrorCode.REQUEST_FAILED));
        }
        else if (RequestErrors.IsAnsyncCacheError(reply.code))
        {
            // Who plays on here unknowingly would lose it all to the other device's state at the next login.
            OnLogout(signOut: false, stopRetry: false, RequestErrors.ShowSessionExpired);
            callback(AuthErrorCode.CACHE_DATA_WRONG);
        }
        else
        {
            OnDisconnect();
            callback(AuthErrorCode.REQUEST_FAILED);
        }
    }

    private void OnConnect(RSCallBackData reply, Action<bool> callback)
    {
        if (reply.body is not RSLoginPacketBody login)
        {
            callback(false);
            return;
        }

        mLoginSession = true;
        mLoginSessionID = Web.Connection.mWebSocketID;
        LoginAccount.Set(login);
        LoginResponseData = reply;
        SetConnectTime(login.linked);
        TimeManager.Instance.SetRealServerTime(login.time, isSetDayExpire: false);
        CurrentAuthPlatform?.OnLogin(login);
        Store.Sync.RequestSyncCaching(reply, (synced, _) =>
        {
            // A download replaces the state, so the reply's own data go into it afterwards.
            if (synced)
                Store.Player.SetUserCaching(login);
            else
                OnDisconnect();
            callback(synced);
            if (!synced)
                RequestLoginSession(indicator: false, callback: null);
        });
    }

    /// <summary>Drops to local mode.</summary>
    private void OnDisconnect()
    {
        if (!mLoginSession)
            return;
        EndSession();
        UIEvent.Invoke<EventLocalMode>();
    }

    private void EndSession()
    {
        mLoginSession = false;
        LoginResponseData = null;
        LoginAccount.Reset();
    }

    /// <summary>
    /// A connection can outlive the device's sleep, or the day. Another login on it brings the present time, its events and the day's present,
    /// while the player goes on with the session that there is.
    /// </summary>
    private void RenewServerTime()
    {
        bool isSettled = mLoggedIn && mLoginSession && !Web.IsRequestConnected();
        if (!isSettled || !(TimeManager.Instance.IsServerTimeInDoubt || IsLoginOfEarlierDay) || CurrentAuthUser() is not { } user)
            return;

        Web.RequestLogin(user, linkAuth: null, isRetry: true, reply => OnLoginReply(reply, code =>
        {
            if (code != AuthErrorCode.SUCCESS)
                RequestLoginSession(indicator: false, callback: null);
        }));
    }

    private void OnConnectSocket()
    {
        if (mLoggedIn)
            RequestLoginSession(indicator: false, callback: null);
    }

    private void OnClosedSocket()
    {
        StopRetryLogging();
        mLoginSessionID = "";
        OnDisconnect();
    }
}
