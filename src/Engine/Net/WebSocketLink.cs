using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Threading.Channels;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Net;

/// <summary>The link to a server over the network.</summary>
public sealed class WebSocketLink : ILink
{
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(4);

    private readonly Channel<string> outgoing = Channel.CreateUnbounded<string>();
    private readonly ConcurrentQueue<string?> incoming = new();

    public WebSocketLink(Uri address) => Task.Run(() => Live(address));

    public bool Send(string frame) => outgoing.Writer.TryWrite(frame);

    public bool TryReceive(out string? frame) => incoming.TryDequeue(out frame);

    public void Dispose() => outgoing.Writer.TryComplete();

    private async Task Live(Uri address)
    {
        try
        {
            using var socket = new ClientWebSocket();
            if (address.IsLoopback)
                socket.Options.Proxy = null;

            using var cancellation = new CancellationTokenSource(patience);
            await socket.ConnectAsync(address, cancellation.Token);

            incoming.Enqueue(Frames.Opened);
            await WebSocketFrames.Carry(socket, outgoing, incoming.Enqueue, Log.Warning, CancellationToken.None);
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException)
        {
            // Nobody answers there: the game hears of it as the link's end.
        }
        finally
        {
            outgoing.Writer.TryComplete();
            incoming.Enqueue(null);
        }
    }
}
