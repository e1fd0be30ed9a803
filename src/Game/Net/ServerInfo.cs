using System.Globalization;
using System.Text;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Time;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using MessagePack;
using Calendar = Brambello.Game.Core.Time.Calendar;

namespace Brambello.Game.Net;

/// <summary>Asks by web request where the game's server is, whether that serves this version now, and what time it is there.</summary>
internal sealed class ServerInfo(WebManager web)
{
    private const int TimeOut = 3, TimeAttempts = 4, Maintenance = 100000111;

    /// <summary>A request for the server information is under way.</summary>
    private bool mIsRequestHostInfo;

    public void RequestServerInfo(Action<ResponseError> response, bool caching)
    {
        if (caching && web.IsValidDomain)
        {
            response(ResponseError.NONE);
            return;
        }

        if (mIsRequestHostInfo)
        {
            response(ResponseError.ALREADY_REQUEST_HOST_INFO);
            return;
        }

        mIsRequestHostInfo = true;
        RequestServerInfoURL(Run.Get<GameConfiguration>()?.ServerInfoURL ?? "", result =>
        {
            mIsRequestHostInfo = false;
            response(result);
        }, TimeOut);
    }

    public void RequestServerInfoURL(string url, Action<ResponseError> callBack, int timeOut)
    {
        bool namesServer = Uri.TryCreate(url, UriKind.Absolute, out var address) && Transport.IsPrivate(address);
        if (namesServer && WebManager.IsConnectInternet())
            web.Start(AskInfo(url, callBack, timeOut));
        else
            callBack(ResponseError.DONT_CONNECT);
    }

    public void RequestServerTime(Action<bool>? callBack)
    {
        if (TimeManager.Instance.GetRealServerTimeLong != 0)
            callBack?.Invoke(true);
        else if (web.Service is { } service)
            web.Start(AskTime(service.Web + "/time", callBack));
        else
            callBack?.Invoke(false);
    }

    private IEnumerator<Wait> AskInfo(string url, Action<ResponseError> callBack, int timeOut)
    {
        var request = Http.Get(url);
        yield return Wait.For(WebYieldInstruction.SendWebRequestSync(request, timeOut));
        if (request.Error is { } error)
            Log.Warning($"{url} gives no server information: {error.GetBaseException().Message}");
        if (request.IsError() || Read(request.Result) is not { } info)
            callBack(ResponseError.DONT_CONNECT);
        else if (info.state == 0 && TimeManager.Instance.GetCurrentServerTimeLong < info.endDown)
            ShowMaintenance(info, callBack);
        else
            callBack(Adopt(info));
    }

    private static DomainInfo? Read(byte[]? bytes)
    {
        try
        {
            return bytes.ToDeserialize<DomainInfo>();
        }
        catch (MessagePackSerializationException e)
        {
            Log.Warning($"The server information can't be read: {e.Message}");
            return null;
        }
    }

    private ResponseError Adopt(DomainInfo info)
    {
        if (Run.Get<GameConfiguration>() is not { } configuration)
            return ResponseError.NONE;

        configuration.mWebRequestTimeOut = info.timeout;
        if (configuration.SetDomainAndVesionCheck(info))
            return web.SetDomain(info.service) ? ResponseError.NONE : ResponseError.DONT_CONNECT;
        string served = string.Join(", ", info.versions.Select(static version => version.version));
        Log.Warning($"The server is for version {served}, and this game is {AppInfo.Instance.Version}.");
        RequestErrors.ShowErrorPopup((int)ResponseError.VERSION_WRONG);
        return ResponseError.VERSION_WRONG;
    }

    private static void ShowMaintenance(DomainInfo info, Action<ResponseError> callBack)
    {
        object[] window = [.. OnDevice(info.beginDown), .. OnDevice(info.endDown)];
        string text = string.Format(CultureInfo.InvariantCulture, GameTableManager.GetText(Maintenance), window);

        // The first request of a run may end before any dialog can be opened.
        if (UIWindowDialogCommon.SystemMessageOpen(text, _ => callBack(ResponseError.DONT_CONNECT)) is null)
            callBack(ResponseError.DONT_CONNECT);
    }

    /// <summary>Month, day and time as the device's clock will show them.</summary>
    private static object[] OnDevice(long unixTime)
    {
        var time = Calendar.FromUnix(Math.Clamp(unixTime, 0, uint.MaxValue) + LocalNotification.GetNativeTimeZoneGMT());
        return [time.Month, time.Day, time.ToString("HH:mm", CultureInfo.InvariantCulture)];
    }

    private static IEnumerator<Wait> AskTime(string url, Action<bool>? callBack)
    {
        for (int attempt = 0; attempt < TimeAttempts; attempt++)
        {
            using var request = Http.Get(url);
            yield return WebYieldInstruction.Until(() => request.IsDone, TimeOut);
            string answer = Encoding.UTF8.GetString(request.Result ?? []);
            if (!long.TryParse(answer, CultureInfo.InvariantCulture, out long time) || !Calendar.IsTime(time))
                continue;

            TimeManager.Instance.SetRealServerTime(time, isSetDayExpire: false);
            callBack?.Invoke(true);
            yield break;
        }

        callBack?.Invoke(false);
    }
}
