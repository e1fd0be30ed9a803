using System.Globalization;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Game.Core.Packing;
using Brambello.Game.Net;

namespace Brambello.LocalServer.Requests;

/// <summary>
/// Routes every request to its handler. It takes them one at a time, checks who sends each, runs the handler as one change of the store,
/// and replies exactly once, after that change is on disk.
/// </summary>
public sealed class RequestRouter(GameServer server)
{
    private const int OtherDevice = 1, LongestLoggedName = 60;

    private sealed record Route(string Reply, Func<Caller, string, PacketBody> Handle);

    /// <summary>An envelope for a body of any class.</summary>
    private sealed class Reply(PacketBody? body) : RSPacketBase
    {
        public override void Pack(ref Packer p)
        {
            base.Pack(ref p);
            p.Record(ref body);
        }
    }

    private readonly Lock turn = new();
    private readonly HashSet<Peer> peers = [];
    private readonly Dictionary<string, Route> routes = [];

    /// <summary>The server has no timers: whatever moves by itself catches up with the time here, within the request's change.</summary>
    public event Action? BeforeRequest;

    /// <summary>Serves a request that needs a login. The events are named like the two classes; a <see cref="Refusal"/> is sent as its code.</summary>
    public void On<TRequest, TReply>(Func<Caller, TRequest, TReply> handler) where TRequest : PacketBody, new() where TReply : PacketBody =>
        Add<TRequest, TReply>((caller, text) => handler(caller, Unwrap<TRequest>(caller, text, needsLogin: true)));

    /// <summary>The same for one whose reply only confirms. Its handler gets the caller's account.</summary>
    public void OnCommand<TRequest, TReply>(Action<long, TRequest> handler) where TRequest : PacketBody, new() where TReply : PacketBody, new() =>
        On<TRequest, TReply>((caller, request) =>
        {
            handler(caller.Account, request);
            return new();
        });

    /// <summary>The same for one that may come before a login.</summary>
    public void OnGuest<TRequest, TReply>(Func<Caller, TRequest, TReply> handler) where TRequest : PacketBody, new() where TReply : PacketBody =>
        Add<TRequest, TReply>((caller, text) => handler(caller, Unwrap<TRequest>(caller, text, needsLogin: false)));

    /// <summary>The same for one without an envelope, which needs no login either.</summary>
    public void OnBare<TRequest, TReply>(Func<Caller, TRequest, TReply> handler) where TRequest : PacketBody, new() where TReply : PacketBody =>
        Add<TRequest, TReply>((caller, text) => handler(caller, RequestReader.Read<TRequest>(text)));

    /// <param name="send">Must not wait.</param>
    public Peer Connect(Action<string> send, Action close)
    {
        var peer = new Peer(send, close);
        lock (turn)
            peers.Add(peer);
        send($$"""{{Frames.Open}}{"sid":"{{peer.Id}}","upgrades":[],"pingInterval":3000,"pingTimeout":10000}""");
        send(Frames.Write(nameof(RSConnected), new RSConnected { socketid = peer.Id }.ToSerialize()));
        return peer;
    }

    public void Disconnect(Peer peer)
    {
        lock (turn)
            peers.Remove(peer);
    }

    public void Receive(Peer peer, string frame)
    {
        lock (turn)
        {
            if (!peers.Contains(peer))
                return;

            if (frame == Frames.Ping)
                peer.Send(Frames.Pong);
            else if (frame == Frames.Join)
                peer.Send(Frames.Join + $$"""{"sid":"{{peer.Id}}"}""");
            else if (frame is Frames.Leave or Frames.Close)
                Drop(peer);
            else if (Frames.Read(frame) is not var (name, argument))
                Reject(peer, "a frame that can't be read");
            else if (routes.TryGetValue(name, out var route))
                Answer(peer, route, argument);
            else
                Reject(peer, $"the unknown request \"{string.Concat(name.Where(char.IsAsciiLetterOrDigit).Take(LongestLoggedName))}\"");
        }
    }

    /// <summary>Closes every connection, and returns when no request is being handled any more.</summary>
    public void DropAll()
    {
        lock (turn)
        {
            foreach (var peer in peers.ToArray())
                Drop(peer);
        }
    }

    private void Add<TRequest, TReply>(Func<Caller, string, PacketBody> handle) => routes.Add(typeof(TRequest).Name, new(typeof(TReply).Name, handle));

    private T Unwrap<T>(Caller caller, string text, bool needsLogin) where T : PacketBody, new()
    {
        var request = RequestReader.Read<RQPacket<T>>(text);
        bool isOwnSession = caller.Session is { } session && request.userKey == session.Account && request.sessionId == session.Id;
        if (!isOwnSession && (needsLogin || request.userKey != 0))
            throw new Refusal(ResponseError.SESSION_WRONG);

        if (isOwnSession)
            server.States.NoteSyncId(caller.Account, request.syncId);
        caller.SyncId = request.syncId;
        return request.body ?? throw new Refusal(ResponseError.SYSTEM_ERROR, "The request has no body.");
    }

    private void Answer(Peer peer, Route route, string argument)
    {
        var caller = new Caller(peer);
        byte[] reply;
        try
        {
            reply = server.Store.Change(() => Handle(caller, route, argument));
        }
        catch (Refusal refusal)
        {
            if (IsWorthLogging(refusal.Code))
                server.Complaints.Add($"The server answers {route.Reply} with {refusal.Message}");
            Refuse(peer, route, refusal.Code);
            return;
        }
        catch (Exception e)
        {
            Log.Exception($"The server fails to answer with {route.Reply}.", e);
            Refuse(peer, route, ResponseError.SYSTEM_ERROR);
            return;
        }

        peer.Session = caller.Session;
        peer.Send(Frames.Write(route.Reply, reply));
        DropEarlierSessions(peer);
    }

    /// <summary>Nobody has asked for this, so nobody's request fails with it.</summary>
    private void CatchUp()
    {
        if (server.Store.Try(() => BeforeRequest?.Invoke()) is { } fault)
            Log.Exception("The server fails to catch up with the time.", fault);
    }

    private byte[] Handle(Caller caller, Route route, string request)
    {
        CatchUp();
        long asker = caller.Account;
        PacketBody body;
        try
        {
            body = route.Handle(caller, request);
        }
        catch (Refusal refusal) when (refusal.KeepsChanges)
        {
            return new Reply(body: null) { code = (int)refusal.Code }.ToSerialize();
        }

        long account = caller.Session is null ? asker : caller.Account;
        string syncId = server.Accounts.Find(account)?.SyncId.ToString(CultureInfo.InvariantCulture) ?? "";
        return new Reply(body) { syncId = syncId }.ToSerialize();
    }

    private void Refuse(Peer peer, Route route, ResponseError code)
    {
        peer.Send(Frames.Write(route.Reply, new Reply(body: null) { code = (int)code }.ToSerialize()));

        // A game logs in again only when its socket has closed.
        if (code == ResponseError.SESSION_WRONG)
            Drop(peer);
    }

    /// <summary>Whether a code comes only of requests that no game sends. A taken name or a used coupon is part of play.</summary>
    private static bool IsWorthLogging(ResponseError code) => code is ResponseError.SYSTEM_ERROR or ResponseError.SESSION_WRONG
        or ResponseError.WRONG_DEVICE_ID or ResponseError.NOT_VERIFIED_ACCOUNT or ResponseError.NOT_ALLOWED_ACCESS;

    /// <summary>There is no reply that could carry a code, so the closed socket is the answer.</summary>
    private void Reject(Peer peer, string what)
    {
        server.Complaints.Add($"A connection is closed: it sent {what}.");
        Drop(peer);
    }

    /// <summary>An account has one connection. Its player is told when another device has taken it.</summary>
    private void DropEarlierSessions(Peer latest)
    {
        if (latest.Session is not { } session)
            return;

        foreach (var earlier in peers.Where(peer => peer != latest && peer.Session?.Account == session.Account).ToArray())
        {
            if (!earlier.Session!.Device.SequenceEqual(session.Device))
                earlier.Send(Frames.Write(nameof(RSKickPacket), new Reply(new RSKickPacket { reason = OtherDevice }).ToSerialize()));
            Drop(earlier);
        }
    }

    private void Drop(Peer peer)
    {
        peers.Remove(peer);
        peer.Close();
    }
}
