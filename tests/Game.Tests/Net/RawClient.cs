using Brambello.Engine.Net;
using MessagePack;
using Map = System.Collections.Generic.Dictionary<object, object?>;

namespace Brambello.Game.Tests.Net;

/// <summary>Talks to a server in maps made by hand. It shares no record with the game, so a misspelt member shows.</summary>
internal sealed class RawClient : IDisposable
{
    private readonly ILink link;

    public RawClient(ILink link)
    {
        this.link = link;
        Greeting = Receive("RSConnected");
    }

    public Map? Greeting { get; }

    /// <summary>The body of the last login's reply.</summary>
    public Map Login { get; private set; } = [];

    public long Key => Convert.ToInt64(Login["userKey"]);

    public static int Code(Map? reply) => Convert.ToInt32(reply!["code"]);

    public static Map Body(Map? reply) => (Map)reply!["body"]!;

    public Map? LogIn(string udid, string uid = "", int loginType = 1)
    {
        Send("RQLoginPacket", new Map { ["loginType"] = loginType, ["uid"] = uid, ["udid"] = udid, ["timeZone"] = "Asia/Seoul" });
        var reply = Receive("RSLoginPacketBody");
        if (Code(reply) == 0)
            Login = Body(reply);
        return reply;
    }

    /// <summary>An envelope as this client's session makes it.</summary>
    public Map Wrap(Map? body) => new() { ["userKey"] = Key, ["sessionId"] = Login["sessionId"], ["syncId"] = Key, ["body"] = body };

    public Map? Ask(string request, string reply, Map record)
    {
        Send(request, record);
        return Receive(reply);
    }

    public Map Download() => Body(Ask("RQCacheDownloadAllPacket", "RSCacheDownloadAllPacket", Wrap([])));

    public void Send(string name, Map record) => Send($"42[\"{name}\",\"{Convert.ToBase64String(MessagePackSerializer.Serialize(record))}\"]");

    public void Send(string frame) => link.Send(frame);

    /// <summary>The next event, which must have this name; null when the link has ended.</summary>
    public Map? Receive(string name)
    {
        while (link.TryReceive(out string? frame))
        {
            if (frame is null)
                return null;
            if (frame.Split('"') is not ["42[", var got, ",", var text, "]"])
                continue;
            Assert.Equal(name, got);
            return MessagePackSerializer.Deserialize<Map>(Convert.FromBase64String(text));
        }

        throw new InvalidOperationException($"{name} did not come.");
    }

    public void Dispose() => link.Dispose();
}
