using Brambello.Engine.Platform;
using Brambello.Game.Core;

namespace Brambello.Game.Net;

/// <summary>The connection to the game server.</summary>
public sealed class WebManager : MonoSingleton<WebManager>
{
    public void Initialize() { }

    /// <summary>Whether a request has a chance at all.</summary>
    public static bool IsConnectInternet() => PlatformServices.Instance.Network.IsReachable;

    public static bool IsConnectServer() => false;

    public void RequestServerTime(Action<bool>? callBack) => callBack?.Invoke(false);

    public void RequestUserTimeZone(string timeZone, Action? callback) { }

    /// <summary>Whether requests wait behind the one that is on its way.</summary>
    public static bool IsExistReqQueue() => false;
}
