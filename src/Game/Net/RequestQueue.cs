using Brambello.Engine.Net;
using Brambello.Engine.Time;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Net;

/// <summary>Sends requests one at a time and gives each its reply. A request that fails is never sent again.</summary>
internal sealed class RequestQueue(WebManager web, SocketClient socket)
{
    private const double RepeatTime = 0.5, ConnectTime = 4;

    /// <summary>
    /// The bytes that a slow line still carries in a second: a long request gets so much more time.
    /// Without it the upload of a whole state would fail there, and begin anew with each login.
    /// </summary>
    private const int SlowestLine = 2000;

    /// <summary>The bytes of a long state. A download asks for one in a few bytes, and waits for the reply as an upload waits for the request.</summary>
    private const int LongState = 10_000;

    private static readonly string[] repeatablePaths =
    [
        "api/account/login", "api/account/find", "api/account/device", "api/user/recover", "api/user/detail", "api/user/lobby",
        "api/user/tutorial", "api/user/cs/request/guest",
    ];

    private readonly Queue<WebRequestEvent> mWebReqQueue = new();

    /// <summary>
    /// What was sent on this connection and has no reply yet, by the class of that reply.
    /// The server answers in order, so a late reply finds its own request and not the next of that kind.
    /// </summary>
    private readonly Dictionary<Type, Queue<WebRequestEvent>> resphandlers = [];

    private (string Url, double Time)? mPreWebRequestData;
    private WebRequestEvent? inFlight;

    public bool HasWaiting => mWebReqQueue.Count > 0;

    public bool HasInFlight => inFlight is not null;

    /// <summary>Whether the request is about the state: the sync waits for each of its replies.</summary>
    public static bool IsSyncPath(string url) => url.StartsWith("api/table/", StringComparison.Ordinal);

    public void ForgetLastRequest() => mPreWebRequestData = null;

    public void ForgetInFlight() => inFlight = null;

    /// <summary>No reply comes on a connection that has closed.</summary>
    public void OnClosed()
    {
        foreach (var sent in resphandlers.Values)
            sent.Clear();
    }

    /// <summary>Returns false when the request is dropped as the repeat of a tap.</summary>
    public bool ConnectServer(WebRequestEvent request)
    {
        if (IsOverlapRequestPacket(request.url))
            return false;

        web.RequestConnect(ConnectTime, indicator: false, connected =>
        {
            if (connected)
            {
                mWebReqQueue.Enqueue(request);
                DequeueWebRequest();
                return;
            }

            ForgetInFlight();
            ClearWebRequest();
            Fail(request);
        });
        return true;
    }

    public void DequeueWebRequest()
    {
        if (inFlight is null && mWebReqQueue.TryDequeue(out inFlight))
            web.Start(SendWebRequest(inFlight));
    }

    /// <summary>Fails all that wait behind the request in flight.</summary>
    public void ClearWebRequest()
    {
        while (mWebReqQueue.TryDequeue(out var request))
            RequestCallBack(request);
    }

    public void CheckStopIndicator()
    {
        if (!HasWaiting || RequestErrors.IsExistResendPopup())
            UIIndicator.SetIndicator(isShow: false, isImmediate: false);
    }

    private bool IsOverlapRequestPacket(string url)
    {
        if (repeatablePaths.Any(url.Contains))
            return false;

        var clock = web.SceneWorld.Clock;
        if (mPreWebRequestData is { } last && last.Url == url && clock.UntilReal(last.Time + RepeatTime) > 0)
            return true;
        mPreWebRequestData = (url, clock.RealNow);
        return false;
    }

    private IEnumerator<Wait> SendWebRequest(WebRequestEvent request)
    {
        if (WebManager.IsConnectServer() && socket.EmitEncode(request.packetType.Name, request.packet))
        {
            RegisterResponse(request);
            int length = request.replyType == typeof(RSCacheDownloadAllPacket) ? LongState : request.packet.Length;
            int timeout = GameTableManager.Instance.WebRequestTimeOut + length / SlowestLine;
            yield return Wait.For(WebYieldInstruction.Busy(() => request.IsAnswered || !WebManager.IsConnectServer(), timeout));

            // Nobody knows what the server has now. The next login finds out, and no late reply gets in its way.
            if (!request.IsAnswered && IsSyncPath(request.url))
                socket.Close();
        }

        if (ReferenceEquals(inFlight, request))
            ForgetInFlight();
        if (!request.IsAnswered)
            Fail(request);
    }

    private void RegisterResponse(WebRequestEvent request)
    {
        if (!resphandlers.TryGetValue(request.replyType, out var sent))
        {
            resphandlers.Add(request.replyType, sent = new());
            socket.On(request.replyType.Name, text => RecvPacketParse(sent, text));
        }

        sent.Enqueue(request);
    }

    /// <summary>The socket logs what can't be read; the sender is then told that no reply came.</summary>
    private static void RecvPacketParse(Queue<WebRequestEvent> sent, string text)
    {
        if (!sent.TryDequeue(out var request))
        {
            WebManager.OnResponsePacket<PacketBody>(Convert.FromBase64String(text), showsError: true);
            return;
        }

        var data = RSCallBackData.GetCallBackData();
        try
        {
            data = request.callback(Convert.FromBase64String(text));
        }
        finally
        {
            request.Answer(data);
        }
    }

    private void Fail(WebRequestEvent request)
    {
        RequestErrors.ShowNetworErrorPopup(request.url);
        RequestCallBack(request);
    }

    private void RequestCallBack(WebRequestEvent request)
    {
        CheckStopIndicator();
        request.Answer(RSCallBackData.GetCallBackData());
    }
}
