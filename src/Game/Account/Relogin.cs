/*
 * Runs one routine at a time that logs the player in again, and reports a single outcome to the
 * callback. OnRetryAccountLogin answers at once when there is nothing to try; otherwise
 * RetryAccountLogging makes up to three attempts, and Judge decides after each whether its answer
 * is final. OnLoginAccepted must be told of logins, since the first attempt keeps its distance
 * from the last one.
 */
using Brambello.Engine.Time;
using Brambello.Game.Net;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Account;

/// <summary>Gets a logged-in player a new session, in a few attempts.</summary>
internal sealed class Relogin(GameAccountManager account)
{
    private const int Attempts = 3;

    /// <summary>The seconds that must pass after a login before the next, and between two attempts.</summary>
    private const double LoginGap = 3, AttemptGap = 1;

    private Routine? mRetryLoggingRoutine;
    private double mRetryLoginLastTime;

    public bool IsRunning => mRetryLoggingRoutine is { Ended: false };

    private double Now => account.SceneWorld.Clock.RealNow;

    public void OnLoginAccepted() => mRetryLoginLastTime = Now;

    /// <summary>Ends the attempts without calling their callback.</summary>
    public void Stop() => account.Stop(mRetryLoggingRoutine);

    public void OnRetryAccountLogin(Action<AuthErrorCode>? callback)
    {
        if (!WebManager.IsConnectServer())
            callback?.Invoke(AuthErrorCode.NETWORK_ERROR);
        else if (GameAccountManager.IsLogout())
            callback?.Invoke(AuthErrorCode.NOT_SIGNED);
        else if (GameAccountManager.IsLogging())
            callback?.Invoke(AuthErrorCode.SUCCESS);
        else if (IsRunning)
            callback?.Invoke(AuthErrorCode.ALREADY_REQUEST);
        else
            mRetryLoggingRoutine = account.Start(RetryAccountLogging(callback));
    }

    private IEnumerator<Wait> RetryAccountLogging(Action<AuthErrorCode>? callback)
    {
        // With a login accepted at 100 and the clock at 101.2 this waits 1.8 seconds; from 103 on
        // it doesn't wait.
        yield return Wait.Real(Math.Max(mRetryLoginLastTime + LoginGap - Now, 0));
        AuthErrorCode? outcome = null;
        for (int attempt = 0; attempt < Attempts && outcome is null; attempt++)
        {
            if (attempt > 0)
                yield return AttemptGap;
            // Declared inside the loop, so each attempt's callback has its own variable and a late
            // answer can't pass for the next attempt's.
            AuthErrorCode? answer = null;
            if (GameAccountManager.IsLogout())
                answer = AuthErrorCode.NOT_SIGNED;
            else
                account.RequestAccountLogin(code => answer = code, retry: true);
            yield return Wait.Until(() => answer is not null || !WebManager.IsConnectServer());
            outcome = Judge(answer ?? AuthErrorCode.UNKNOWN);
        }

        // Cleared before the callback, which may then ask for another login without getting
        // ALREADY_REQUEST.
        mRetryLoggingRoutine = null;
        callback?.Invoke(outcome ?? AuthErrorCode.TIME_OUT);
        if (outcome == AuthErrorCode.SUCCESS)
            UIEvent.Invoke<EventLocalMode>();
    }

    /// <summary>Null when another attempt may do better.</summary>
    private AuthErrorCode? Judge(AuthErrorCode code)
    {
        // Comes before the check for success: a player who logged out during the wait stays logged
        // out, whatever the answer.
        if (GameAccountManager.IsLogout())
            return AuthErrorCode.NOT_SIGNED;
        if (code == AuthErrorCode.SUCCESS)
            return code;

        if (code is AuthErrorCode.SYSTEM_MAINTENANCE or AuthErrorCode.VERSION_WRONG or AuthErrorCode.CACHE_DATA_WRONG)
        {
            // The call comes from within the retry routine, which must still go on to its
            // callback, hence stopRetry is false.
            account.OnLogout(signOut: false, stopRetry: false, callback: null);
            return code;
        }

        return WebManager.IsConnectServer() ? null : AuthErrorCode.NETWORK_ERROR;
    }
}
