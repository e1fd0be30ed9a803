namespace Brambello.LocalServer.Requests;

/// <summary>Who a request comes from, as the router has checked it.</summary>
public sealed class Caller(Peer peer)
{
    /// <summary>A handler that changes it logs the connection in or out, once the request has succeeded.</summary>
    public Session? Session { get; set; } = peer.Session;

    /// <summary>0 without a login.</summary>
    public long Account => Session?.Account ?? 0;

    public string Connection => peer.Id;

    /// <summary>The sync id that the request's envelope carried.</summary>
    public long SyncId { get; internal set; }
}
