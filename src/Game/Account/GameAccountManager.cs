using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.Flow;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Account;

/// <summary>Who plays, and whether the server knows.</summary>
public sealed class GameAccountManager : MonoSingleton<GameAccountManager>
{
    internal bool mIsLogging
    {
        get;
        set => TimeManager.Instance.HasLoginSession = field = value;
    }

    public void Initialize() => mIsLogging = false;

    /// <summary>Whether the server knows the player in this session.</summary>
    public static bool IsLogging() => IsInstance() && Instance.mIsLogging;

    public static bool IsLogout() => !IsLogging();

    /// <summary>0 while nobody is logged in.</summary>
    public long GetUserKey() => 0;

    /// <summary>There are no accounts yet: a server that has told where its content lies lets everybody in.</summary>
    public void OnAccountLogin(Action<AuthErrorCode>? callback)
    {
        mIsLogging = GameSceneManager.Instance.Configuration?.mDomainInfo is not null;
        callback?.Invoke(mIsLogging ? AuthErrorCode.SUCCESS : AuthErrorCode.NETWORK_ERROR);
    }

    /// <param name="signOut">Also leaves the platform's account.</param>
    /// <param name="stopRetry">Gives up a login that is being tried again.</param>
    public void OnLogout(bool signOut, bool stopRetry, Action? callback)
    {
        bool wasLoggedIn = mIsLogging;
        mIsLogging = false;
        callback?.Invoke();
        if (wasLoggedIn) UIEvent.Invoke<EventLocalMode>();
    }

    /// <summary>Brings back a login that was lost.</summary>
    /// <param name="indicator">Shows that it takes time.</param>
    public void RequestLoginSession(bool indicator, Action<AuthErrorCode>? callback) => callback?.Invoke(AuthErrorCode.NETWORK_ERROR);

    /// <summary>Asks a player who has been offline for long whether he wants to log in again.</summary>
    public void RequestOfflineOut(Action<bool>? callback) => callback?.Invoke(false);
}
