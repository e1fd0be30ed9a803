using System.Diagnostics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Game.Account;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Core.Packing;
using Brambello.Game.Net;
using Brambello.LocalServer;

namespace Brambello.Bench;

/// <summary>Change uploads over a real socket into a real file, and what a connection costs a frame while nothing happens.</summary>
internal sealed class ServerBench
{
    private readonly SocketClient client = new(static address => new WebSocketLink(address));
    private string? answer;

    public static void Run()
    {
        using var run = new Run().Enter();
        string folder = Directory.CreateTempSubdirectory("brambello").FullName;
        using (var server = new RunningServer(folder, new(ContentFiles.FindFolder(), AppInfo.Instance.Version), TimeProvider.System, new()))
            new ServerBench().Measure(new(server.Address));
        Directory.Delete(folder, recursive: true);
    }

    private void Measure(ServiceAddress server)
    {
        string[] answers = [nameof(RSConnected), nameof(RSLoginPacketBody), nameof(RSCacheAllUploadPacket), nameof(RSCacheChangeUploadPacket)];
        foreach (string name in answers)
            client.On(name, text => answer = text);
        client.Connect(server.Socket);
        Await();
        var login = Ask<RSLoginPacketBody>(nameof(RQLoginPacket), new RQLoginPacket { loginType = (short)LoginType.DeviceID, udid = new('a', 32) });
        foreach (int items in (int[])[100, 3000])
        {
            var state = new RQCacheUploadAllPacket();
            for (int id = 0; id < items; id++)
                state.item.items.Add(new() { itemId = id });
            Upload(login, state);
            int count = 0;
            var watch = Stopwatch.StartNew();
            while (watch.Elapsed.TotalSeconds < 3)
                Upload(login, new RQCacheChangeUploadPacket { gold = new() { gold = ++count } });
            Console.WriteLine($"{$"change uploads a second, {items} items",-50} {count / watch.Elapsed.TotalSeconds,9:0}");
        }

        Meter.Measure("an idle connection's frame", () => client.Pump(0), 10_000);
        client.Dispose();
    }

    private void Upload<T>(RSLoginPacketBody login, T body) where T : PacketBody, new() =>
        Ask<PacketBody>(typeof(T).Name, new RQPacket<T> { userKey = login.userKey, syncId = login.userKey, sessionId = login.sessionId, body = body });

    private T Ask<T>(string name, IPacked request) where T : PacketBody, new()
    {
        client.EmitEncode(name, request.ToSerialize());
        return Packer.Read<RSPacket<T>>(Await()).body ?? throw new InvalidOperationException($"{name} was refused.");
    }

    private byte[] Await()
    {
        for (answer = null; answer is null; Thread.Yield())
            client.Pump(0);
        return Convert.FromBase64String(answer);
    }
}
