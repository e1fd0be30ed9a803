using Brambello.Game.Core.Packing;
using Brambello.Game.Net;

namespace Brambello.Game.Social.Guilds;

public sealed class RQGuildCreatePacketBody : PacketBody
{
    public string name = "";
    public short joinType;
    public int joinLv, badge;
    public string memo = "";
    public short language;

    public override void Pack(ref Packer p)
    {
        p.Value(ref name);
        p.Value(ref joinType);
        p.Value(ref joinLv);
        p.Value(ref badge);
        p.Value(ref memo);
        p.Value(ref language);
    }
}

public sealed class RSGuildCreatePacketBody : PacketBody
{
    /// <summary>The price, as a change below 0.</summary>
    public long gold, diamond;
    public long departmentId;

    public override void Pack(ref Packer p)
    {
        p.Value(ref gold);
        p.Value(ref diamond);
        p.Value(ref departmentId);
    }
}

public sealed class RQGuildRecommendPacketBody : PacketBody;

public sealed class RSGuildRecommendPacketBody : PacketBody
{
    public List<GuildData>? departmentData;

    public override void Pack(ref Packer p) => p.RecordsOrNil(ref departmentData);
}

public sealed class RQGuildFindPacketBody : PacketBody
{
    public string name = "";

    public override void Pack(ref Packer p) => p.Value(ref name);
}

public sealed class RSGuildFindPacketBody : PacketBody
{
    /// <summary>Null without a hit.</summary>
    public GuildData? departmentData;

    public override void Pack(ref Packer p) => p.Record(ref departmentData);
}

public sealed class RQGuildGetInfoPacketBody : PacketBody
{
    /// <summary>0 asks for the player's own guild, or the one that the player waits for.</summary>
    public long id;

    public override void Pack(ref Packer p) => p.Value(ref id);
}

public sealed class RSGuildGetInfoPacketBody : PacketBody
{
    public GuildData departmentData = new();

    /// <summary>The player leads this guild.</summary>
    public bool management;
    public List<GuildMemberData> members = [];

    public override void Pack(ref Packer p)
    {
        p.Record(ref departmentData);
        p.Value(ref management);
        p.Records(ref members);
    }
}

/// <summary>Asks to join.</summary>
public sealed class RQGuildRequestPacketBody : PacketBody
{
    public long id;
    public short finalStage;

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref finalStage);
    }
}

public sealed class RSGuildRequestPacketBody : PacketBody
{
    public bool success;

    public override void Pack(ref Packer p) => p.Value(ref success);
}

public sealed class RQGuildCancelPacketBody : PacketBody
{
    public long id;

    public override void Pack(ref Packer p) => p.Value(ref id);
}

public sealed class RSGuildCancelPacketBody : PacketBody;

public sealed class RQGuildInviteInfoPacketBody : PacketBody
{
    public long mailId;

    public override void Pack(ref Packer p) => p.Value(ref mailId);
}

public sealed class RSGuildInviteInfoPacketBody : PacketBody
{
    /// <summary>Who invites.</summary>
    public string name = "";
    public GuildData departmentData = new();

    public override void Pack(ref Packer p)
    {
        p.Value(ref name);
        p.Record(ref departmentData);
    }
}

/// <summary>Leaves the guild.</summary>
public sealed class RQGuildWithdrawPacketBody : PacketBody;

public sealed class RSGuildWithdrawPacketBody : PacketBody;
