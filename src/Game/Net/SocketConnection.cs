using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Engine.Time;
using Brambello.Game.Flow;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Net;

/// <summary>The states of the connection. An open socket counts as <see cref="Request"/> until the server has greeted it.</summary>
public enum SocketIOState { Close, ReqHost, Request, Connected }

/// <summary>Keeps the socket to the server open: whenever it closes, it is opened again a second later.</summary>
public sealed class SocketConnection
{
    private const double ReconnectDelay = 1;

    private readonly WebManager web;
    private readonly SocketClient sioSocket;

    /// <summary>The service's address at first; a greeting may name another for the rest of the run.</summary>
    private ServiceAddress? gameServer;

    /// <summary>The log has the present trouble already: there is another attempt every second.</summary>
    private bool hasReportedFailure;

    internal SocketConnection(WebManager web, SocketClient socket)
    {
        this.web = web;
        sioSocket = socket;
        socket.On("open", _ => ChangeConnectState(SocketIOState.Request));
        socket.On("close", _ => OnClose());
        socket.On("pong", _ => PongEvent?.Invoke());
        socket.On(nameof(RSConnected), OnConnected);
    }

    /// <summary>The server has greeted a new connection.</summary>
    public event Action? ConnectSocketEvent;

    /// <summary>The socket has closed, or an attempt to open it has failed.</summary>
    public event Action? CloseSocketEvent;

    /// <summary>The server has answered a ping, as it does every few seconds: the connection is sound.</summary>
    public event Action? PongEvent;

    public SocketIOState CurrentSocketState { get; private set; }

    /// <summary>The server's id of the present connection, or of the last one.</summary>
    public string mWebSocketID { get; private set; } = "";

    public bool IsConnected() => CurrentSocketState == SocketIOState.Connected;

    public bool IsClosedSocket() => CurrentSocketState == SocketIOState.Close;

    public Uri? GetSocketConnectURL() => gameServer?.Socket;

    /// <summary>Begins to connect, unless there is a socket. The callback doesn't wait for the server's greeting.</summary>
    public void ConnectToSocket(Action? callback)
    {
        if (!IsClosedSocket() || !WebManager.IsConnectInternet())
        {
            callback?.Invoke();
            return;
        }

        web.RequestServerInfo(result =>
        {
            SetHostURL(web.Service, isOverride: false);
            if (result == ResponseError.NONE && IsClosedSocket() && GetSocketConnectURL() is { } address)
            {
                ChangeConnectState(SocketIOState.Request);
                sioSocket.Connect(address);
            }

            callback?.Invoke();
        }, caching: true);
    }

    /// <summary>Makes sure of a connection. The attempt goes on after the time-out.</summary>
    public void RequestConnect(double timeout, bool indicator, Action<bool>? callback) => ConnectToSocket(() =>
    {
        if (callback is null)
            return;

        if (CurrentSocketState == SocketIOState.Request)
            web.Start(WaitForConnect(timeout, indicator, callback));
        else
            callback(IsConnected());
    });

    public void RequestWaitForConnect(double waitTime, Action<bool>? callback, double timeOut)
    {
        if (GameSceneManager.IsPlaying())
            web.RealTimeDelayAction(waitTime, () => RequestConnect(timeOut, indicator: false, callback));
    }

    public void CloseToSocket() => sioSocket.Close();

    /// <summary>Closes the socket only if it still is that connection.</summary>
    public bool CloseToSocketID(string socketID)
    {
        if (socketID.Length == 0 || socketID != mWebSocketID || !sioSocket.IsConnected)
            return false;
        CloseToSocket();
        return true;
    }

    public void RemoveAllListeners() => ConnectSocketEvent = CloseSocketEvent = PongEvent = null;

    private void SetHostURL(ServiceAddress? address, bool isOverride)
    {
        if (isOverride || gameServer is null)
            gameServer = address;
    }

    private void ChangeConnectState(SocketIOState state) => CurrentSocketState = state;

    private IEnumerator<Wait> WaitForConnect(double timeout, bool indicator, Action<bool> callback)
    {
        bool covers = indicator && !UIIndicator.IsIndicate();
        if (covers)
            UIIndicator.SetIndicator(isShow: true, isImmediate: false);
        yield return WebYieldInstruction.Until(IsConnected, timeout);
        if (covers)
            UIIndicator.SetIndicator(isShow: false, isImmediate: false);
        callback(IsConnected());
    }

    private void OnConnected(string text)
    {
        if (WebManager.MakePacketToClass<RSConnected>(text) is not { } greeting)
            return;

        if (greeting.svrip.Length > 0)
        {
            if (gameServer?.MovedTo(greeting.svrip, greeting.realport) is { } moved)
                SetHostURL(moved, isOverride: true);
            else
                Log.Warning($"The game stays where it is: {greeting.svrip} can't be reached safely.");
        }

        hasReportedFailure = false;
        mWebSocketID = greeting.socketid;
        ChangeConnectState(SocketIOState.Connected);
        ConnectSocketEvent?.Invoke();
    }

    private void OnClose()
    {
        if (!IsConnected() && !hasReportedFailure)
        {
            Log.Warning($"{GetSocketConnectURL()} takes no connection.");
            hasReportedFailure = true;
        }

        ChangeConnectState(SocketIOState.Close);
        if (!GameSceneManager.IsPlaying())
            return;
        web.RealTimeDelayAction(ReconnectDelay, () => ConnectToSocket(callback: null));
        CloseSocketEvent?.Invoke();
    }
}
