using System.Text;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Net;

/// <summary>Requests to web servers. Plain http goes to this machine only.</summary>
public static class Http
{
    /// <summary>The most bytes of a response, unless its length was announced.</summary>
    public const long LongestResponse = 16 << 20;

    private const int BlockLength = 1 << 16;

    /// <summary>A server that sends nothing for so long counts as gone.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(20);

    private static readonly HttpMessageInvoker remote = new(new SocketsHttpHandler());

    /// <summary>A proxy can't reach this machine's loopback.</summary>
    private static readonly HttpMessageInvoker loopback = new(new SocketsHttpHandler { UseProxy = false });

    /// <summary>The body of the response. It fails when the server can't be reached, returns an error or sends too much.</summary>
    /// <param name="longest">The most bytes that it may send.</param>
    public static Background<byte[]> Get(string address, long longest = LongestResponse) => Fetch(address, longest, prepare: null);

    /// <summary>Sends a JSON text with these headers, and returns the response like <see cref="Get"/>.</summary>
    public static Background<byte[]> PostJson(string address, string json, params (string Name, string Value)[] headers) =>
        Fetch(address, LongestResponse, request =>
        {
            request.Method = HttpMethod.Post;
            request.Content = new StringContent(json, Encoding.UTF8, "application/json");
            foreach (var (name, value) in headers)
                request.Headers.Add(name, value);
        });

    /// <param name="web">The run's <see cref="Transport.Web"/>, which a background thread can't ask for.</param>
    /// <param name="longest">The most bytes that the server may send.</param>
    /// <param name="prepare">Changes the request, which is a plain GET without it.</param>
    /// <exception cref="HttpRequestException">The server can't be reached, returns an error or sends too much.</exception>
    internal static async Task Download(HttpMessageInvoker? web, string address, Stream target, long longest, Action<float> progress,
        CancellationToken cancellation, Action<HttpRequestMessage>? prepare = null)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || !Transport.IsPrivate(uri))
            throw new HttpRequestException($"\"{address}\" is neither https nor on this machine.");

        using var stopped = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        stopped.CancelAfter(patience);
        using var request = new HttpRequestMessage(HttpMethod.Get, uri);
        prepare?.Invoke(request);
        try
        {
            await Download(web ?? (uri.IsLoopback ? loopback : remote), request, target, longest, progress, stopped);
        }
        catch (OperationCanceledException e) when (!cancellation.IsCancellationRequested)
        {
            throw new HttpRequestException($"{address} sends nothing.", e);
        }
    }

    private static Background<byte[]> Fetch(string address, long longest, Action<HttpRequestMessage>? prepare)
    {
        var web = Transport.Instance.Web;
        return new(async (progress, cancellation) =>
        {
            var answer = new MemoryStream();
            await Download(web, address, answer, longest, progress, cancellation, prepare);
            return answer.ToArray();
        });
    }

    private static async Task Download(HttpMessageInvoker web, HttpRequestMessage request, Stream target, long longest, Action<float> progress,
        CancellationTokenSource stopped)
    {
        using var answer = await web.SendAsync(request, stopped.Token);
        answer.EnsureSuccessStatusCode();
        using var content = await answer.Content.ReadAsStreamAsync(stopped.Token);
        float length = answer.Content.Headers.ContentLength ?? float.PositiveInfinity;
        byte[] block = new byte[BlockLength];
        for (long received = 0; await content.ReadAsync(block, stopped.Token) is > 0 and int count;)
        {
            received += count;
            if (received > longest)
                throw new HttpRequestException($"{request.RequestUri} sends more than {longest} bytes.");
            await target.WriteAsync(block.AsMemory(0, count), stopped.Token);
            progress(received / length);
            stopped.CancelAfter(patience);
        }
    }
}
