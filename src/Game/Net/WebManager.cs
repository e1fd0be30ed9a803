using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Engine.Platform;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Core.Packing;

namespace Brambello.Game.Net;

/// <summary>
/// Applies a reply and returns the outcome for the sender's callback. It also runs for a reply that comes after the sender was told that none came.
/// </summary>
/// <param name="request">The body of the request that this reply belongs to.</param>
public delegate RSCallBackData ReplyHandler<TRequest, TReply>(TRequest request, RSPacket<TReply> reply) where TReply : PacketBody, new();

/// <summary>
/// The game's only connection to its server. It knows no feature: each adds its requests as extension methods that call <see cref="SendPacket"/>.
/// </summary>
public sealed class WebManager : MonoSingleton<WebManager>
{
    private const double ResumeDelay = 1, ResumeTimeOut = 4;

    private readonly SocketClient socket = new(static address => Transport.Instance.OpenLink(address));
    private readonly RequestQueue queue;
    private readonly ServerInfo info;

    public WebManager()
    {
        queue = new(this, socket);
        info = new(this);
        Connection = new(this, socket);
        socket.On("close", _ => queue.OnClosed());
        socket.On(nameof(RSKickPacket), OnKick);
    }

    public SocketConnection Connection { get; }

    /// <summary>The address of the server; null until the server information has come.</summary>
    public ServiceAddress? Service { get; private set; }

    public bool IsValidDomain => Service is not null;

    /// <summary>The last login's reply; null when that login failed.</summary>
    public RSLoginPacketBody? mRSLogin { get; set; }

    protected override double DueIn => Connection.IsClosedSocket() && !queue.HasWaiting ? double.PositiveInfinity : 0;

    /// <summary>Whether the device has a network at all.</summary>
    public static bool IsConnectInternet() => PlatformServices.Instance.Network.IsReachable;

    /// <summary>There is a connection. For some seconds after it came back there is no session on it yet.</summary>
    public static bool IsConnectServer() => IsInstance() && Instance.Connection.IsConnected() && IsConnectInternet();

    /// <summary>Whether requests wait behind the one that is on its way.</summary>
    public static bool IsExistReqQueue() => IsInstance() && Instance.queue.HasWaiting;

    /// <summary>Whether a request is on its way.</summary>
    public bool IsRequestConnected() => queue.HasInFlight;

    public void Initialize() => queue.ForgetLastRequest();

    /// <summary>False for an address that the game won't talk to.</summary>
    public bool SetDomain(string service)
    {
        if (ServiceAddress.Parse(service) is not { } address)
        {
            Log.Warning($"The server \"{service}\" is neither https nor on this machine.");
            return false;
        }

        Service = address;
        return true;
    }

    /// <param name="caching">Whether a server that is known already is not asked again.</param>
    public void RequestServerInfo(Action<ResponseError> response, bool caching) => info.RequestServerInfo(response, caching);

    /// <summary>Makes sure that the server's time is known; it needs no login.</summary>
    public void RequestServerTime(Action<bool>? callBack) => info.RequestServerTime(callBack);

    /// <inheritdoc cref="SocketConnection.RequestConnect"/>
    public void RequestConnect(double timeout, bool indicator, Action<bool>? callback) => Connection.RequestConnect(timeout, indicator, callback);

    /// <summary>Sends a request in its envelope. The sender's callback runs once: with the reply, or to tell that none came.</summary>
    /// <param name="url">The path by which repeats and quiet failures are told apart.</param>
    /// <param name="callback">Applies the reply; without it the outcome is that of <see cref="RSCallBackData.Of"/>.</param>
    /// <returns>Whether the request was accepted. A repeated tap isn't, nor a request without a login; the sender's callback then doesn't run.</returns>
    public bool SendPacket<TRequest, TReply>(string url, TRequest body, Action<RSCallBackData>? responseCallBack,
        ReplyHandler<TRequest, TReply>? callback = null, bool isCheckUserKey = true, bool showsError = true)
        where TRequest : PacketBody, new() where TReply : PacketBody, new()
    {
        if (ConnectServer(url, Fill, body, responseCallBack, callback, showsError))
            return true;
        if (!RequestQueue.IsSyncPath(url))
        {
            // The session may have been lost while the window was open whose button asks for this.
            if (isCheckUserKey && !GameAccountManager.IsLogging() && !GameAccountManager.IsLogout())
                RequestErrors.ShowNetworErrorPopup(url);
            return false;
        }

        responseCallBack?.Invoke(RSCallBackData.GetCallBackData());
        return true;

        IPacked? Fill()
        {
            var packet = new RQPacket<TRequest>();
            packet.SetRQPacketData(body, isCheckUserKey);
            return packet.body is null ? null : packet;
        }
    }

    /// <summary>Sends one of the few requests that have no envelope, because they come before a login.</summary>
    public bool SendBarePacket<TRequest, TReply>(string url, TRequest body, Action<RSCallBackData>? responseCallBack,
        ReplyHandler<TRequest, TReply>? callback = null) where TRequest : PacketBody where TReply : PacketBody, new() =>
        ConnectServer(url, () => body, body, responseCallBack, callback, showsError: true);

    /// <summary>The account can't be used any more: fails what waits, and logs out.</summary>
    public void OnOfflineEnter()
    {
        queue.ClearWebRequest();
        GameAccountManager.Instance.OnLogout(signOut: true, stopRetry: true, queue.CheckStopIndicator);
    }

    /// <summary>Lets go of the request in flight and fails those that wait.</summary>
    public void Terminate()
    {
        queue.ForgetInFlight();
        queue.ClearWebRequest();
    }

    internal static T? MakePacketToClass<T>(string data) where T : class, IPacked, new() => Convert.FromBase64String(data).ToDeserialize<T>();

    internal static RSPacket<T>? OnResponsePacket<T>(byte[] bytes, bool showsError) where T : PacketBody, new()
    {
        var reply = bytes.ToDeserialize<RSPacket<T>>();
        if (reply is not null && showsError)
            RequestErrors.ShowErrorPopup(reply.code);
        return reply;
    }

    protected override void OnFirstFrame() => Connection.ConnectToSocket(callback: null);

    protected override void OnFrame()
    {
        queue.DequeueWebRequest();
        socket.Pump(SceneWorld.Clock.RealNow);
    }

    protected override void OnPause(bool paused)
    {
        if (!paused)
            Connection.RequestWaitForConnect(ResumeDelay, callback: null, ResumeTimeOut);
    }

    protected override void OnQuit() => socket.Dispose();

    protected override void OnDestroy()
    {
        Connection.RemoveAllListeners();
        socket.Dispose();
    }

    /// <param name="fill">Makes what is sent, or null for a request that must not go out.</param>
    private bool ConnectServer<TRequest, TReply>(string url, Func<IPacked?> fill, TRequest body, Action<RSCallBackData>? responseCallBack,
        ReplyHandler<TRequest, TReply>? callback, bool showsError) where TReply : PacketBody, new()
    {
        byte[]? packet;
        try
        {
            packet = fill()?.ToSerialize();
        }
        catch (Exception e)
        {
            // Nothing was sent, so no reply or time-out would ever reach the sender.
            Log.Exception(e);
            RequestErrors.RequestException(e.Message, callback: null);
            responseCallBack?.Invoke(RSCallBackData.GetCallBackData());
            return true;
        }

        return packet is not null && queue.ConnectServer(new(url, typeof(TRequest), typeof(TReply), packet, Read) { responseCallBack = responseCallBack });

        RSCallBackData Read(byte[] bytes) => OnResponsePacket<TReply>(bytes, showsError) is { } reply
            ? callback?.Invoke(body, reply) ?? RSCallBackData.Of(reply)
            : RSCallBackData.GetCallBackData();
    }

    private void OnKick(string text)
    {
        if (OnResponsePacket<RSKickPacket>(Convert.FromBase64String(text), showsError: true)?.body is null)
            return;
        GameAccountManager.Instance.OnLogout(signOut: false, stopRetry: true, OnWebRequestSessionExpire);
    }

    private void OnWebRequestSessionExpire()
    {
        Terminate();
        RequestErrors.ShowSessionExpired();
    }
}
