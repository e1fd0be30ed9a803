using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Threading.Channels;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Game.Core;
using Brambello.Game.Net;
using Brambello.LocalServer;
using Map = System.Collections.Generic.Dictionary<object, object?>;

namespace Brambello.Game.Tests.Net;

/// <summary>What only a real port and a real file show.</summary>
public sealed class SocketTests : IDisposable
{
    private const string Device = "0123456789abcdef0123456789abcdef";

    private readonly string folder = Directory.CreateTempSubdirectory("brambello").FullName;
    private readonly HttpClient web = new(new SocketsHttpHandler { UseProxy = false });
    private RunningServer server;

    public SocketTests() => server = Start(port: 0);

    private static CancellationToken Cancelled => TestContext.Current.CancellationToken;

    private string Store => folder + "/store.db";

    private Uri Socket => new ServiceAddress(server.Address).Socket;

    private RunningServer Start(int port) => new(folder, TestServer.Content(), TimeProvider.System, new(port));

    private RawClient Player()
    {
        var client = new RawClient(new LockstepLink(new WebSocketLink(Socket)));
        client.LogIn(Device);
        return client;
    }

    public void Dispose()
    {
        web.Dispose();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_large_state_outlasts_the_server()
    {
        using var before = Player();
        object[] items = [.. Enumerable.Range(1, 3000).Select(static id => new Map { ["itemId"] = id, ["quantity"] = id })];
        before.Ask("RQCacheUploadAllPacket", "RSCacheAllUploadPacket", before.Wrap(new() { ["item"] = new Map { ["items"] = items } }));
        Assert.Throws<IOException>(() => Start(port: 0));
        Assert.False(File.Exists(Store + ".damaged1"));

        server.Dispose();
        server = Start(Socket.Port);
        using var after = Player();
        Assert.Equal(3000, ((object[])((Map)after.Download()["item"]!)["items"]!).Length);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(100_000)]
    public void A_damaged_store_is_kept_and_a_new_one_begins(int at)
    {
        long first;
        using (var player = Player())
        {
            first = server.Game.Store.Id;
            for (int mail = 0; mail < 1000; mail++)
                server.Game.Mailbox.SendGoods(player.Key, itemId: 10, count: 1, title: 0);
        }

        server.Dispose();
        using (var file = File.OpenWrite(Store))
        {
            file.Position = at;
            file.Write(Enumerable.Repeat<byte>(0xaa, 8192).ToArray());
        }

        server = Start(port: 0);
        Assert.NotEqual(first, server.Game.Store.Id);
        Assert.Equal(0xaa, File.ReadAllBytes(Store + ".damaged1")[at]);
        using var after = Player();
        Assert.NotEmpty(after.Download());
    }

    [Fact]
    public void A_backup_that_was_copied_over_the_store_of_a_killed_game_locks_nobody_out()
    {
        using (Player())
            server.Dispose();
        byte[] backup = File.ReadAllBytes(Store);
        File.Delete(Store);
        string changes = folder + "/changes";
        for (int run = 0; run < 2; run++)
        {
            server = Start(port: 0);
            using var stranger = new RawClient(new LockstepLink(new WebSocketLink(Socket)));
            stranger.LogIn(Device.Replace('0', '1'));
            File.Copy(Store + "-wal", changes, overwrite: true);
            server.Dispose();
        }

        File.WriteAllBytes(Store, backup);
        File.Move(changes, Store + "-wal");
        server = Start(port: 0);
        using var after = Player();
        Assert.NotEmpty(after.Download());
    }

    [Fact]
    public void When_all_places_are_taken_the_oldest_connection_without_a_login_gives_way()
    {
        using var player = Player();
        var link = new WebSocketLink(Socket);
        using var stranger = new RawClient(new LockstepLink(link));
        List<TcpClient> idle = [];
        for (int i = 0; i < 300; i++)
            idle.Add(new("127.0.0.1", Socket.Port));

        using var late = new RawClient(new LockstepLink(new WebSocketLink(Socket)));
        late.LogIn(Device.Replace('0', '1'));
        Assert.NotEmpty(late.Download());
        Assert.NotEmpty(player.Download());
        // The stranger's side hears of it a moment later.
        Assert.True(SpinWait.SpinUntil(() => link.TryReceive(out string? frame) && frame is null, TimeSpan.FromSeconds(10)));
        idle.ForEach(static connection => connection.Dispose());
    }

    [Fact]
    public void An_oversized_frame_closes_its_socket_and_no_other()
    {
        using var greedy = Player();
        greedy.Send($"42[\"RQLoginPacket\",\"{new string('A', 5 << 20)}\"]");
        Assert.Null(greedy.Receive("nothing"));
        using var other = Player();
        Assert.NotEmpty(other.Download());
    }

    [Theory]
    [InlineData(WebSocketMessageType.Binary, (byte)'2')]
    [InlineData(WebSocketMessageType.Text, 0xff)]
    public async Task A_frame_that_is_no_text_ends_its_socket_with_a_line_in_the_log(WebSocketMessageType type, byte content)
    {
        var wire = new MemoryStream();
        using var sender = WebSocket.CreateFromStream(wire, new() { IsServer = false });
        await sender.SendAsync(new[] { content }, type, endOfMessage: true, Cancelled);
        wire.Position = 0;

        // The whole frame is there at once, so it is read on this thread, whose run has a log.
        using var receiver = WebSocket.CreateFromStream(wire, new() { IsServer = true });
        Task carried;
        using (new Run().Enter())
        {
            carried = WebSocketFrames.Carry(receiver, Channel.CreateUnbounded<string>(), Assert.Fail, Log.Warning, Cancelled);
            Assert.Single(Log.Entries);
        }

        await carried;
    }

    [Fact]
    public async Task A_page_in_a_browser_gets_neither_a_socket_nor_a_file()
    {
        using var socket = new ClientWebSocket { Options = { Proxy = null } };
        socket.Options.SetRequestHeader("Origin", "https://example.org");
        await Assert.ThrowsAsync<WebSocketException>(() => socket.ConnectAsync(Socket, Cancelled));
        web.DefaultRequestHeaders.Add("Origin", "https://example.org");
        Assert.Equal(HttpStatusCode.Forbidden, (await web.GetAsync(server.Address + "/time", Cancelled)).StatusCode);
    }

    [Fact]
    public async Task Behind_a_proxy_the_server_names_the_address_by_which_it_was_asked()
    {
        web.DefaultRequestHeaders.Host = "play.example.org";
        web.DefaultRequestHeaders.Add("X-Forwarded-Proto", "https");
        var info = (await web.GetByteArrayAsync(server.Address + "/production", Cancelled)).ToDeserialize<DomainInfo>()!;
        Assert.All([info.service, info.resource, info.versions[0].resource], static address => Assert.Equal("https://play.example.org", address));
    }

    [Theory]
    [InlineData("/aos/version.txt", HttpStatusCode.OK)]
    [InlineData("/aos/..%2Fserver", HttpStatusCode.NotFound)]
    [InlineData("/aos/..%5Cserver", HttpStatusCode.NotFound)]
    [InlineData("/server", HttpStatusCode.NotFound)]
    public async Task Only_the_games_content_is_handed_out(string path, HttpStatusCode status) =>
        Assert.Equal(status, (await web.GetAsync(server.Address + path, Cancelled)).StatusCode);
}
