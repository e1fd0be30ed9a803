using Brambello.Game.Core.Packing;
using Brambello.Game.Net;

namespace Brambello.Game.Social.Guilds;

public sealed class RQGuildChatAllPacketBody : PacketBody
{
    public long id;

    public override void Pack(ref Packer p) => p.Value(ref id);
}

public sealed class RSGuildChatAllPacketBody : PacketBody
{
    public long id;

    /// <summary>Messages and system lines, and the requests for hearts with their answers.</summary>
    public List<GuildChatData> msg = [], heartMsg = [];

    /// <summary>When the reader may ask for a heart again; 0 for one who has never asked.</summary>
    public long heartCoolTime;

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Records(ref msg);
        p.Records(ref heartMsg);
        p.Value(ref heartCoolTime);
    }
}

public sealed class RQGuildChatSendPacketBody : PacketBody
{
    public long id;
    public string msg = "";

    /// <summary>A <see cref="GuildChatType"/>.</summary>
    public short type;

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref msg);
        p.Value(ref type);
    }
}

public sealed class RSGuildChatSendPacketBody : PacketBody
{
    public long id;

    /// <summary>The whole chat, but for a request for a heart that was just made: the game adds that line by itself.</summary>
    public List<GuildChatData> msg = [], heartMsg = [];

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Records(ref msg);
        p.Records(ref heartMsg);
    }
}

public sealed class RQGuildHeartHelpPacketBody : PacketBody
{
    public long id;

    /// <summary>The sender and the time of the line that asks for a heart.</summary>
    public long helpuserKey, helptime;

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref helpuserKey);
        p.Value(ref helptime);
    }
}

public sealed class RSGuildHeartHelpPacketBody : PacketBody;
