using Brambello.Engine.Hosting;

namespace Brambello.Engine.Net;

/// <summary>Requests to web servers.</summary>
public static class Http
{
    private const int BlockLength = 1 << 16;

    /// <summary>A server that sends nothing for so long counts as gone.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(20);

    private static readonly HttpClient client = new() { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>The whole answer. It fails when the server can't be reached or answers with an error.</summary>
    public static Background<byte[]> Get(string address) => new(async (progress, cancellation) =>
    {
        var answer = new MemoryStream();
        await Download(address, answer, progress, cancellation);
        return answer.ToArray();
    });

    /// <exception cref="HttpRequestException">The server can't be reached or answers with an error.</exception>
    internal static async Task Download(string address, Stream target, Action<float> progress, CancellationToken cancellation)
    {
        using var stopped = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        stopped.CancelAfter(patience);
        try
        {
            await Download(address, target, progress, stopped);
        }
        catch (OperationCanceledException e) when (!cancellation.IsCancellationRequested)
        {
            throw new HttpRequestException($"{address} sends nothing.", e);
        }
    }

    private static async Task Download(string address, Stream target, Action<float> progress, CancellationTokenSource stopped)
    {
        using var answer = await client.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, stopped.Token);
        answer.EnsureSuccessStatusCode();
        using var content = await answer.Content.ReadAsStreamAsync(stopped.Token);
        float length = answer.Content.Headers.ContentLength ?? float.PositiveInfinity;
        byte[] block = new byte[BlockLength];
        for (long received = 0; await content.ReadAsync(block, stopped.Token) is > 0 and int count;)
        {
            await target.WriteAsync(block.AsMemory(0, count), stopped.Token);
            received += count;
            progress(received / length);
            stopped.CancelAfter(patience);
        }
    }
}
