using System.Buffers;
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Brambello.Engine.Net;

/// <summary>Carries text frames over an open WebSocket, on the game's side and on the server's.</summary>
public static class WebSocketFrames
{
    private const int LongestFrame = 4 << 20;
    private static readonly TimeSpan farewell = TimeSpan.FromSeconds(1);

    /// <summary>Ends when the socket does. Completing <paramref name="outgoing"/> closes it.</summary>
    /// <param name="warn">Is told when the peer breaks the rules.</param>
    public static async Task Carry(WebSocket socket, Channel<string> outgoing, Action<string> receive, Action<string> warn, CancellationToken stopped)
    {
        using var ended = CancellationTokenSource.CreateLinkedTokenSource(stopped);
        var sending = UntilEnd(SendAll(socket, outgoing.Reader, ended), warn);
        await UntilEnd(ReceiveAll(socket, receive, ended.Token), warn);
        outgoing.Writer.TryComplete();
        ended.CancelAfter(farewell);
        await sending;
    }

    private static async Task SendAll(WebSocket socket, ChannelReader<string> frames, CancellationTokenSource ended)
    {
        try
        {
            await foreach (string frame in frames.ReadAllAsync(ended.Token))
                await socket.SendAsync(Encoding.UTF8.GetBytes(frame), WebSocketMessageType.Text, endOfMessage: true, ended.Token);
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, ended.Token);
        }
        finally
        {
            ended.CancelAfter(farewell);
        }
    }

    private static async Task ReceiveAll(WebSocket socket, Action<string> receive, CancellationToken ended)
    {
        var frame = new ArrayBufferWriter<byte>();
        while (await socket.ReceiveAsync(frame.GetMemory(4096), ended) is { MessageType: not WebSocketMessageType.Close } piece)
        {
            frame.Advance(piece.Count);
            if (piece.MessageType != WebSocketMessageType.Text)
                throw new InvalidDataException("It sent a frame that is no text.");
            if (frame.WrittenCount > LongestFrame)
                throw new InvalidDataException("It sent a frame that is too long.");
            if (!piece.EndOfMessage)
                continue;
            receive(Encoding.UTF8.GetString(frame.WrittenSpan));
            frame.ResetWrittenCount();
        }
    }

    private static async Task UntilEnd(Task work, Action<string> warn)
    {
        try
        {
            await work;
        }
        catch (Exception e) when (e is InvalidDataException or WebSocketException { WebSocketErrorCode: WebSocketError.Faulted })
        {
            // The socket itself is faulted by a frame that breaks its rules, such as a text that is no UTF-8.
            warn($"A connection is closed. {e.Message}");
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException)
        {
            // However a connection ends, both sides only learn that it did.
        }
    }
}
