using Brambello.Engine.Net;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Web;

/// <summary>The link to a server in the same thread, for scripts and tests: the reply is there when sending returns.</summary>
public sealed class MemoryLink : ILink
{
    private readonly Queue<string?> incoming = new([Frames.Opened]);
    private readonly RequestRouter router;
    private readonly Peer peer;
    private bool hasEnded;

    public MemoryLink(GameServer server)
    {
        router = server.Router;
        peer = router.Connect(incoming.Enqueue, Dispose);
    }

    public bool Send(string frame)
    {
        if (hasEnded)
            return false;
        router.Receive(peer, frame);
        return true;
    }

    public bool TryReceive(out string? frame) => incoming.TryDequeue(out frame);

    public void Dispose()
    {
        if (hasEnded)
            return;

        hasEnded = true;
        router.Disconnect(peer);
        incoming.Enqueue(null);
    }
}
