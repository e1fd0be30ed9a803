using Brambello.Game.Core.Packing;
using Brambello.Game.Net;
using Brambello.Game.State.Records;

namespace Brambello.Game.Account.Options;

// The requests about the player's own account, and their replies.

/// <summary>A change that costs something carries the balance that will be left.</summary>
public sealed class RQBUserNameChangePacketBody : PacketBody
{
    public string name = "";
    public GoldTabData? gold;
    public DiaTabData? diamond;

    public override void Pack(ref Packer p)
    {
        p.Value(ref name);
        p.Record(ref gold);
        p.Record(ref diamond);
    }
}

public sealed class RSUserNameChangePacketBody : PacketBody
{
    public short nameCnt;
    public string name = "";

    public override void Pack(ref Packer p)
    {
        p.Value(ref nameCnt);
        p.Value(ref name);
    }
}

public sealed class RQUserTimeZonePacketBody : PacketBody
{
    public string timeZone = "";
    public long tzTime;

    public override void Pack(ref Packer p)
    {
        p.Value(ref timeZone);
        p.Value(ref tzTime);
    }
}

public sealed class RSUserTimeZonePacketBody : PacketBody
{
    public long timeGap;
    public string timeZone = "";

    public override void Pack(ref Packer p)
    {
        p.Value(ref timeGap);
        p.Value(ref timeZone);
    }
}

public sealed class RQUserWithDrawPacket : PacketBody;

public sealed class RSUserWithDrawPacket : PacketBody;

public sealed class RQCouponUsePacketBody : PacketBody
{
    public string couponId = "";

    public override void Pack(ref Packer p) => p.Value(ref couponId);
}

public sealed class RSCouponUsePacketBody : PacketBody
{
    public List<RewardItem> received = [];

    public override void Pack(ref Packer p) => p.Records(ref received);
}

public sealed class RQCustomerSatisfactionBody : PacketBody
{
    public short type;
    public string request = "", email = "";

    public override void Pack(ref Packer p)
    {
        p.Value(ref type);
        p.Value(ref request);
        p.Value(ref email);
    }
}

public sealed class RSCustomerSatisfactionBody : PacketBody;

/// <summary>An inquiry without a login. It is sent without an envelope.</summary>
public sealed class RQCustomerSatisfactionGuestBody : PacketBody
{
    public short type;
    public string request = "", email = "", udid = "", os = "", device = "", country = "", language = "", timeZone = "", version = "";

    public override void Pack(ref Packer p)
    {
        p.Value(ref type);
        p.Value(ref request);
        p.Value(ref email);
        p.Value(ref udid);
        p.Value(ref os);
        p.Value(ref device);
        p.Value(ref country);
        p.Value(ref language);
        p.Value(ref timeZone);
        p.Value(ref version);
    }
}

public sealed class RSCustomerSatisfactionGuestBody : PacketBody;

public sealed class RQUserFindPacketBody : PacketBody
{
    public string name = "";

    public override void Pack(ref Packer p) => p.Value(ref name);
}

public sealed class RSUserFindPacketBody : PacketBody
{
    public short buddy, buddyLv, lastStage;
    public long friendKey, lastTime;
    public string name = "";

    public override void Pack(ref Packer p)
    {
        p.Value(ref buddy);
        p.Value(ref buddyLv);
        p.Value(ref lastStage);
        p.Value(ref friendKey);
        p.Value(ref lastTime);
        p.Value(ref name);
    }
}

public sealed class RQBPushAgree : PacketBody
{
    public short push, night;

    public override void Pack(ref Packer p)
    {
        p.Value(ref push);
        p.Value(ref night);
    }
}

public sealed class RSBPushAgree : PacketBody;
