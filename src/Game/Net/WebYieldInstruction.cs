using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Net;

/// <summary>Waits for the server, with the screen covered or not.</summary>
public static class WebYieldInstruction
{
    /// <summary>Seconds that a wait lasts beyond its time-out.</summary>
    private const float Grace = 0.5f;

    /// <summary>Waits for a web request behind the busy indicator, and gives it up after the time-out.</summary>
    public static IEnumerator<Wait> SendWebRequestSync(Background<byte[]> request, int timeout)
    {
        using (request)
            yield return Wait.For(Busy(() => request.IsDone, timeout));
    }

    /// <summary>Waits behind the busy indicator. A time-out of 0 is the configured one.</summary>
    internal static IEnumerator<Wait> Busy(Func<bool> isDone, int timeout)
    {
        float abortTime = GetTimeOut(timeout) + Grace;
        UIIndicator.Instance.StartIndicator(isImmediate: false, abortTime, TextId.PleaseWait);
        yield return Until(isDone, abortTime);
        UIIndicator.Instance.StopIndicator(isCheckPacket: true);
    }

    private static int GetTimeOut(int timeout) => timeout > 0 ? timeout : GameTableManager.Instance.WebRequestTimeOut;

    /// <summary>Waits until it is done, for at most so many real seconds.</summary>
    internal static Wait Until(Func<bool> isDone, double seconds)
    {
        var clock = SceneWorld.Current.Clock;
        double end = clock.RealNow + seconds;
        return Wait.Until(() => isDone() || clock.UntilReal(end) == 0);
    }
}

public static class WebRequestExtention
{
    /// <summary>Whether there is no result, after an error or because the request isn't done yet.</summary>
    public static bool IsError(this Background<byte[]>? request) => request?.Result is null;
}
