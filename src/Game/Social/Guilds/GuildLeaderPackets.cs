using Brambello.Game.Core.Packing;
using Brambello.Game.Net;

namespace Brambello.Game.Social.Guilds;

public sealed class RQGuildApprovePacketBody : PacketBody
{
    public long id, departmentUserKey;

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref departmentUserKey);
    }
}

public sealed class RSGuildApprovePacketBody : PacketBody
{
    public short joinType;
    public int joinLv;

    public override void Pack(ref Packer p)
    {
        p.Value(ref joinType);
        p.Value(ref joinLv);
    }
}

public sealed class RQGuildRefusePacketBody : PacketBody
{
    public long id, departmentUserKey;

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref departmentUserKey);
    }
}

public sealed class RSGuildRefusePacketBody : PacketBody
{
    public long id;
    public short type;

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref type);
    }
}

public sealed class RQGuildInvitePacketBody : PacketBody
{
    public long id, inviteuserKey;

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref inviteuserKey);
    }
}

public sealed class RSGuildInvitePacketBody : PacketBody;

public sealed class RQGuildJoinChangePacketBody : PacketBody
{
    public long id;
    public short joinType;
    public int joinLv;
    public string memo = "";
    public int badge;
    public short language;

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref joinType);
        p.Value(ref joinLv);
        p.Value(ref memo);
        p.Value(ref badge);
        p.Value(ref language);
    }
}

public sealed class RSGuildJoinChangePacketBody : PacketBody;

public sealed class RQGuildNameChangePacketBody : PacketBody
{
    public long id;
    public string name = "";

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref name);
    }
}

public sealed class RSGuildNameChangePacketBody : PacketBody
{
    public string changeName = "";

    /// <summary>The price, as a change below 0.</summary>
    public long gold, diamond;

    public override void Pack(ref Packer p)
    {
        p.Value(ref changeName);
        p.Value(ref gold);
        p.Value(ref diamond);
    }
}

public sealed class RQGuildNoticeChangePacketBody : PacketBody
{
    public long id;
    public string notice = "";

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref notice);
    }
}

public sealed class RSGuildNoticeChangePacketBody : PacketBody
{
    public string notice = "";

    public override void Pack(ref Packer p) => p.Value(ref notice);
}

/// <summary>Hands the lead over to a member.</summary>
public sealed class RQGuildDelegationPacketBody : PacketBody
{
    public long departmentUserKey;

    public override void Pack(ref Packer p) => p.Value(ref departmentUserKey);
}

public sealed class RSGuildDelegationPacketBody : PacketBody
{
    public bool success;

    public override void Pack(ref Packer p) => p.Value(ref success);
}

/// <summary>Expels members.</summary>
public sealed class RQGuildFiredPacketBody : PacketBody
{
    public long id;
    public List<long> fireusers = [];

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Numbers(ref fireusers);
    }
}

public sealed class RSGuildFiredPacketBody : PacketBody;

/// <summary>Dissolves the guild.</summary>
public sealed class RQGuildDefusePacketBody : PacketBody
{
    public long id;

    public override void Pack(ref Packer p) => p.Value(ref id);
}

public sealed class RSGuildDefusePacketBody : PacketBody
{
    public bool success;

    public override void Pack(ref Packer p) => p.Value(ref success);
}
