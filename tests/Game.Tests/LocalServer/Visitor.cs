using System.Globalization;
using Brambello.Engine.Net;
using Brambello.Game.Account;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Core.Packing;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Mails;
using Brambello.Game.Social.Raids;
using Brambello.Game.State.Records;
using Brambello.LocalServer;
using Brambello.LocalServer.Web;

namespace Brambello.Game.Tests.LocalServer;

/// <summary>A logged-in client without a game. It can send what no game would, and the server answers it outside any run, as on its own threads.</summary>
public sealed class Visitor
{
    private readonly MemoryLink link;
    private readonly RSLoginPacketBody login;

    public Visitor(GameServer server, int device, string zone)
    {
        link = new(server);
        var request = new RQLoginPacket { loginType = (short)LoginType.DeviceID, udid = $"{device:D32}", timeZone = zone };
        login = Exchange<RSLoginPacketBody>(nameof(RQLoginPacket), request).body!;
        server.Mailbox.Remove(Key, login.mailData.id);
    }

    public long Key => login.userKey;

    public string Name => login.name;

    /// <summary>The key as requests about friends carry it.</summary>
    public string Digits => Key.ToString(CultureInfo.InvariantCulture);

    public RSFriendAllPacketBody Friends => Ask<RSFriendAllPacketBody>(new RQFriendAllPacketBody());

    public RSGuildGetInfoPacketBody Guild => Ask<RSGuildGetInfoPacketBody>(new RQGuildGetInfoPacketBody());

    public RSGuildChatAllPacketBody Chat => Ask<RSGuildChatAllPacketBody>(new RQGuildChatAllPacketBody { id = Guild.departmentData.id });

    public RSRaidListPacketBody Raid => Ask<RSRaidListPacketBody>(new RQRaidListPacketBody());

    public List<Mail> Mails => Ask<RSMailListPacketBody>(new RQMailListPacketBody()).mails!;

    /// <summary>The request must succeed.</summary>
    public T Ask<T>(PacketBody request) where T : PacketBody, new()
    {
        var reply = Exchange<T>(request.GetType().Name, Wrap(request));
        Assert.Equal(ResponseError.NONE, (ResponseError)reply.code);
        return reply.body!;
    }

    public void Do(PacketBody request) => Ask<PacketBody>(request);

    public ResponseError Try(PacketBody request) => (ResponseError)Exchange<PacketBody>(request.GetType().Name, Wrap(request)).code;

    public long Found(string name, short joinType = 0, int joinLv = 0) =>
        Ask<RSGuildCreatePacketBody>(new RQGuildCreatePacketBody { name = name, joinType = joinType, joinLv = joinLv }).departmentId;

    public void Join(long guild) => Do(new RQGuildRequestPacketBody { id = guild });

    public void Befriend(Visitor other)
    {
        Do(new RQFriendRequestPacketBody { friendKey = other.Digits });
        other.Do(new RQBFriendApprovePacketBody { friendKey = Digits, approve = 1 });
    }

    public void Upload(short stagesWon, int trophies = 0, long season = 0)
    {
        var state = new RQCacheUploadAllPacket { challenge = new() { trophy = trophies, season = season } };
        state.star.finalStage = (short)(10000 + stagesWon);
        Do(state);
    }

    private RQPacket<PacketBody> Wrap(PacketBody body) => new() { userKey = Key, syncId = Key, sessionId = login.sessionId, body = body };

    private RSPacket<T> Exchange<T>(string name, IPacked request) where T : PacketBody, new()
    {
        link.Send(Frames.Write(name, request.ToSerialize()));
        string last = "";
        while (link.TryReceive(out string? frame))
            last = frame ?? last;
        var (_, text) = Frames.Read(last)!.Value;
        return Packer.Read<RSPacket<T>>(Convert.FromBase64String(text));
    }
}
