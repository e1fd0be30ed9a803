using System.Net;
using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;

namespace Brambello.Engine.Tests.Net;

public sealed class HttpTests : IDisposable
{
    private const string Address = "http://127.0.0.1:4000/endless";

    /// <summary>Zeros without an end.</summary>
    private sealed class Endless : Stream
    {
        public override bool CanRead => true;
        public override bool CanSeek => false;
        public override bool CanWrite => false;
        public override long Length => throw new NotSupportedException();
        public override long Position { get; set; }

        public override int Read(byte[] buffer, int offset, int count)
        {
            Position += count;
            return count;
        }

        public override void Flush() { }
        public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
        public override void SetLength(long value) => throw new NotSupportedException();
        public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
    }

    private sealed class Server(Stream content) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
            Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = new StreamContent(content) });
    }

    private readonly Run run = new Run().Enter();
    private readonly Endless response = new();
    private readonly string folder = Directory.CreateTempSubdirectory("http").FullName;

    public HttpTests() => Transport.Instance.Web = new(new Server(response));

    [Fact]
    public void A_response_without_an_end_fails_at_the_length_that_was_announced_or_else_at_16_megabytes()
    {
        Assert.InRange(ReadUntilFailure(() => Http.Get(Address)), 16 << 20, 17 << 20);
        Assert.InRange(ReadUntilFailure(() => Http.Get(Address, longest: 300_000)), 300_000, 400_000);

        var cache = new ArchiveCache();
        cache.Use(folder);
        Assert.InRange(ReadUntilFailure(() => cache.Load(Address, "tables", new('0', 32), size: 300_000)), 300_000, 400_000);
        Assert.Empty(Directory.GetFiles(folder, "*", SearchOption.AllDirectories));
    }

    private long ReadUntilFailure<T>(Func<Background<T>> begin) where T : class
    {
        long before = response.Position;
        using var request = begin();
        Assert.True(SpinWait.SpinUntil(() => request.IsDone, 10_000));
        Assert.IsType<HttpRequestException>(request.Error);
        return response.Position - before;
    }

    public void Dispose()
    {
        run.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
