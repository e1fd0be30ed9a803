using System.Net.WebSockets;
using System.Text;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Game.Account;
using Brambello.Game.Net;
using Brambello.LocalServer.Requests;
using Brambello.LocalServer.Web;
using Map = System.Collections.Generic.Dictionary<object, object?>;

namespace Brambello.Game.Tests.Net;

/// <summary>The server as a stranger's client meets it, on a thread that plays no run.</summary>
public sealed class WireTests : IDisposable
{
    private const string Device = "0123456789abcdef0123456789abcdef", OtherDevice = "fedcba9876543210fedcba9876543210";
    private const string Change = "RQCacheChangeUploadPacket", Changed = "RSCacheChangeUploadPacket";
    private const string Logs = "RQLogsUploadPacket", Logged = "RSLogsUploadPacket";
    private const string Replace = "RQCacheUploadAllPacket", Replaced = "RSCacheAllUploadPacket";

    private sealed class RQFault : PacketBody;

    private sealed class RSFault : PacketBody;

    private readonly SetClock clock = new();
    private readonly TestServer server;

    public WireTests() => server = new(clock);

    private static Map Gold(int count) => new() { ["gold"] = new Map { ["gold"] = count } };

    private static int GoldOf(RawClient client) => Convert.ToInt32(((Map)client.Download()["gold"]!)["gold"]);

    private RawClient Connect() => new(new MemoryLink(server.Core));

    private RawClient Player(string device = Device, string uid = "")
    {
        var client = Connect();
        Assert.Equal(0, RawClient.Code(client.LogIn(device, uid)));
        return client;
    }

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_login_and_a_download_have_every_member_by_its_name()
    {
        var client = Player();
        Assert.Equal("socketid svrip realport strcypher sessionKey", string.Join(' ', client.Greeting!.Keys));
        Assert.Equal(
            "loginType uid userKey isJoin sessionId pid name timeZone timeGap banners eventMasters itemConfigs shopConfigs gachaConfigs lastTime "
            + "giftId giftQty time linked mailData relogin signature storeId isOutdated", string.Join(' ', client.Login.Keys));
        Assert.Equal((client.Key.ToString(), 9 * 3600), ((string)client.Login["uid"]!, Convert.ToInt32(client.Login["timeGap"])));
        Assert.DoesNotContain(null, client.Login.Values);
        Assert.Equal(
            "heart gold diamond star user item shop quest evt adreward adrewardServerTime attend playpass challenge theme beginner lastTime",
            string.Join(' ', client.Download().Keys));
    }

    [Fact]
    public void A_change_is_merged_into_the_copy_with_that_sync_id()
    {
        var client = Player();
        Assert.Equal(1000, RawClient.Code(client.Ask(Change, Changed, client.Wrap(Gold(1)))));
        client.Download();
        var stale = client.Wrap(Gold(2));
        stale["syncId"] = 5;
        Assert.Equal(1111, RawClient.Code(client.Ask(Change, Changed, stale)));
        var reply = client.Ask(Change, Changed, client.Wrap(new() { ["gold"] = null, ["user"] = new Map { ["name"] = "Mallory" } }));
        Assert.Equal((0, client.Key.ToString(), 0), (RawClient.Code(reply), (string)reply!["syncId"]!, RawClient.Body(reply).Count));
        Assert.Equal(server.Core.Content.AccountConf.goldInit, GoldOf(client));
        Assert.Equal(client.Login["name"], ((Map)client.Download()["user"]!)["name"]);
    }

    [Fact]
    public void An_account_is_new_until_its_sync_id_has_come_back_and_only_then_refuses_a_whole_state()
    {
        var first = Player();
        Assert.Equal(0, RawClient.Code(first.Ask(Replace, Replaced, first.Wrap(Gold(1)))));
        var second = Player();
        Assert.Null(first.Receive("nothing, not even a kick"));
        Assert.Equal(1, Convert.ToInt32(second.Login["isJoin"]));
        Assert.Equal(1, GoldOf(second));

        var third = Player();
        Assert.Equal(0, Convert.ToInt32(third.Login["isJoin"]));
        Assert.Equal(1008, RawClient.Code(third.Ask(Replace, Replaced, third.Wrap(Gold(2)))));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_stolen_envelope_opens_nothing_and_costs_the_connection(bool thiefIsLoggedIn)
    {
        var owner = Player();
        owner.Download();
        var thief = thiefIsLoggedIn ? Player(OtherDevice) : Connect();
        Assert.Equal(1003, RawClient.Code(thief.Ask(Change, Changed, owner.Wrap(Gold(1)))));
        Assert.Null(thief.Receive("nothing"));
        Assert.Equal(server.Core.Content.AccountConf.goldInit, GoldOf(owner));
    }

    [Fact]
    public void A_key_opens_no_account_and_only_its_own_device_gets_it_back_from_a_lost_store()
    {
        long key = Player().Key;
        Assert.NotEqual(key, Player(OtherDevice, key.ToString()).Key);
        Assert.NotEqual(0, RawClient.Code(Connect().LogIn(OtherDevice, key.ToString(), loginType: 3)));
        Assert.NotEqual(0, RawClient.Code(Connect().LogIn("short")));
        server.LoseStore();
        Assert.NotEqual(key, Player(OtherDevice, key.ToString()).Key);
        Assert.Equal(key, Player(Device, key.ToString()).Key);
    }

    [Fact]
    public void Accounts_are_found_only_after_a_login_and_one_at_a_time()
    {
        Map query = new() { ["loginType"] = 3, ["uid"] = OtherDevice };
        Assert.Equal(1008, Find(Connect(), query));
        Assert.Equal(1008, Find(Player(), query, query));
        Assert.Equal(0, Find(Player(), query));

        static int Find(RawClient client, params object[] finds) =>
            RawClient.Code(client.Ask(nameof(RQFindLoginPacket), nameof(RSFindLoginPacketBody), new() { ["finds"] = finds }));
    }

    [Fact]
    public void The_devices_id_is_kept_nowhere()
    {
        Player();
        var logs = new Map { ["body"] = new Map { ["udid"] = Device } };
        Assert.Equal(0, RawClient.Code(Connect().Ask("RQLogsUploadPacket", "RSLogsUploadPacket", logs)));
        Assert.DoesNotContain(Device, Encoding.ASCII.GetString(server.Core.Store.Ask<byte[]>("SELECT record FROM logs")!));
    }

    [Theory]
    [InlineData("")]
    [InlineData("9")]
    [InlineData("42")]
    [InlineData("42[")]
    [InlineData("42{}")]
    [InlineData("42[1,2]")]
    [InlineData("42[\"RQNothing\",\"\"]")]
    public void A_frame_that_has_no_reply_costs_the_connection_and_is_logged(string frame)
    {
        var client = Player();
        using (new Run().Enter())
        {
            client.Send(frame);
            Assert.Single(Log.Entries);
        }

        Assert.Null(client.Receive("nothing"));
        Assert.Equal(server.Core.Content.AccountConf.goldInit, GoldOf(Player()));
    }

    [Fact]
    public async Task A_hostile_peer_cannot_fill_the_log()
    {
        // The socket itself refuses a frame that is no text, on a thread without this run's log. Its warning counts too.
        var cancelled = TestContext.Current.CancellationToken;
        using var port = new LoopbackPort();
        using var host = new WebHost(server.Core, port);
        using var socket = new ClientWebSocket { Options = { Proxy = null } };
        await socket.ConnectAsync(new ServiceAddress(port.Address).Socket, cancelled);
        await socket.SendAsync(new byte[1], WebSocketMessageType.Binary, endOfMessage: true, cancelled);
        WebSocketReceiveResult answer;
        do
            answer = await socket.ReceiveAsync(new byte[4096], cancelled);
        while (answer.MessageType != WebSocketMessageType.Close);

        using var run = new Run().Enter();
        for (int i = 0; i < 300; i++)
            Connect().Send("nonsense");
        Assert.Equal(99, Log.Entries.Count);

        clock.Now += 3600;
        Connect().Send("nonsense");
        Assert.Equal(100, Log.Entries.Count);
    }

    [Theory]
    [InlineData("short", 1)]
    [InlineData(Device, 3)]
    public void A_forged_login_is_refused_and_logged_and_leaves_no_account(string device, int loginType)
    {
        using var run = new Run().Enter();
        Assert.NotEqual(0, RawClient.Code(Connect().LogIn(device, uid: "4711", loginType)));
        Assert.Single(Log.Entries);
        Assert.Equal(0, server.Core.Store.Ask<long>("SELECT count(device) FROM accounts"));
    }

    [Fact]
    public void A_fault_of_the_server_is_an_error_with_its_stack_and_changes_nothing()
    {
        server.Core.Router.OnBare<RQFault, RSFault>((_, _) =>
        {
            server.Core.Store.Run("DELETE FROM accounts");
            throw new TimeoutException();
        });
        Player();
        using var run = new Run().Enter();
        Assert.Equal(1000, RawClient.Code(Connect().Ask(nameof(RQFault), nameof(RSFault), [])));
        Assert.Contains(nameof(A_fault_of_the_server_is_an_error_with_its_stack_and_changes_nothing), Assert.Single(Log.Entries).ToString());
        Assert.Equal(LogLevel.Error, Log.Entries.Single().Level);
        Player();
    }

    [Fact]
    public void What_the_server_does_by_itself_fails_as_an_error_and_nobodys_request_with_it()
    {
        server.Core.Router.BeforeRequest += static () => throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);
        using var run = new Run().Enter();
        Player();
        Assert.Equal(LogLevel.Error, Assert.Single(Log.Entries).Level);
    }

    [Fact]
    public void A_request_with_more_list_items_than_a_game_can_have_is_refused()
    {
        Assert.Equal(0, Upload(6_000, 6_000));
        Assert.Equal(1000, Upload(1_500_000));
        Assert.Equal(1000, Upload(30_000, 30_000));

        int Upload(params int[] lengths)
        {
            string[] lists = ["logs", "playLog2s", "returnLogs"];
            var body = new Map();
            foreach (var (list, length) in lists.Zip(lengths))
                body[list] = Enumerable.Repeat(new Map(), length).ToArray();
            return RawClient.Code(Connect().Ask(Logs, Logged, new() { ["body"] = body }));
        }
    }

    [Fact]
    public void Every_request_of_the_game_is_known()
    {
        // The run takes the log lines about the empty requests.
        using var run = new Run().Enter();
        var requests = typeof(PacketBody).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(PacketBody)) && type.Name.StartsWith("RQ"));
        Assert.All(requests, request =>
        {
            using var link = new MemoryLink(server.Core);
            while (link.TryReceive(out _))
            {
            }

            link.Send(Frames.Write(request.Name, []));
            Assert.True(link.TryReceive(out string? reply) && reply is not null, request.Name);
        });
    }

    [Fact]
    public void Nonsense_changes_nothing_stops_nobody_and_is_no_error_of_the_server()
    {
        using var run = new Run().Enter();
        var client = Player();
        client.Download();

        byte[] deep = [0x81, 0xa1, (byte)'x', .. Enumerable.Repeat<byte>(0x91, 2_000_000), 0];
        foreach (string text in (string[])["!", "", "wQ==", "3f////8=", Convert.ToBase64String(deep)])
        {
            client.Send($"42[\"{Change}\",\"{text}\"]");
            int code = RawClient.Code(client.Receive(Changed));
            Assert.Contains(code, (int[])[1000, 1003]);
            if (code == 1003)
                client = Player();
        }

        var swelling = Gold(1);
        swelling["items"] = Enumerable.Range(0, 40_000).Select(static id => (object)new Map { ["itemId"] = id }).ToArray();
        foreach (var body in (Map?[])[null, new() { ["gold"] = "much" }, swelling])
            Assert.Equal(1000, RawClient.Code(client.Ask(Change, Changed, client.Wrap(body))));
        Assert.Equal(server.Core.Content.AccountConf.goldInit, GoldOf(client));
        Assert.DoesNotContain(Log.Entries, static entry => entry.Level == LogLevel.Error);
    }
}
