using Brambello.Game.Account.Platforms;
using Brambello.Game.Core.Packing;
using Brambello.Game.Net;

namespace Brambello.Game.Account;

// The requests about accounts, and their replies. Every "loginType" is a LoginType.

/// <summary>The login. It is sent without an envelope.</summary>
public sealed class RQLoginPacket : PacketBody
{
    public short loginType;
    public string uid = "";

    /// <summary>The device's id, which is a guest's password.</summary>
    public string udid = "";
    public string os = "", device = "";
    public short platform;
    public string country = "", language = "", timeZone = "", version = "", pin = "", adid = "";
    public long facebook;
    public int duration;

    /// <summary>The type of a second identity, which the login links to the account.</summary>
    public short linkType = (short)LoginType.None;
    public string linkUid = "";
    public long lastTime;

    /// <summary>1 when the login restores a lost session.</summary>
    public int relogin;

    /// <summary>The store that the device's state was last synced with, or 0.</summary>
    public long lastStore;

    /// <summary>The highest stage won in that state.</summary>
    public int lastStage;

    /// <summary>How often that state was saved.</summary>
    public int saves;

    public override void Pack(ref Packer p)
    {
        p.Value(ref loginType);
        p.Value(ref uid);
        p.Value(ref udid);
        p.Value(ref os);
        p.Value(ref device);
        p.Value(ref platform);
        p.Value(ref country);
        p.Value(ref language);
        p.Value(ref timeZone);
        p.Value(ref version);
        p.Value(ref pin);
        p.Value(ref adid);
        p.Value(ref facebook);
        p.Value(ref duration);
        p.Value(ref linkType);
        p.Value(ref linkUid);
        p.Value(ref lastTime);
        p.Value(ref relogin);
        p.Value(ref lastStore);
        p.Value(ref lastStage);
        p.Value(ref saves);
    }
}

/// <summary>Asks whose these identities are. It is sent without an envelope.</summary>
public sealed class RQFindLoginPacket : PacketBody
{
    public string udid = "", version = "";
    public List<AccountFindReqData> finds = [];

    public override void Pack(ref Packer p)
    {
        p.Value(ref udid);
        p.Value(ref version);
        p.Records(ref finds);
    }
}

public sealed class AccountFindReqData : IPacked
{
    public short loginType;
    public string uid = "";

    public void Pack(ref Packer p)
    {
        p.Value(ref loginType);
        p.Value(ref uid);
    }
}

public sealed class RSFindLoginPacketBody : PacketBody
{
    public List<AccountFindResData> accounts = [];

    public override void Pack(ref Packer p) => p.Records(ref accounts);
}

/// <summary>The account of one identity.</summary>
public sealed class AccountFindResData : IPacked
{
    /// <summary>0 when the identity has no account.</summary>
    public short result;
    public short loginType, lv, hardStage, withdraw, isBlocked;
    public long userKey, gold, dia, withdrawDate;
    public string uid = "", name = "";

    public void Pack(ref Packer p)
    {
        p.Value(ref result);
        p.Value(ref loginType);
        p.Value(ref lv);
        p.Value(ref hardStage);
        p.Value(ref withdraw);
        p.Value(ref isBlocked);
        p.Value(ref userKey);
        p.Value(ref gold);
        p.Value(ref dia);
        p.Value(ref withdrawDate);
        p.Value(ref uid);
        p.Value(ref name);
    }
}

public sealed class RQBAccountLinkPacket : PacketBody
{
    /// <summary>The identity's type.</summary>
    public short link;
    public string? token;
    public string uid = "", udid = "";

    public override void Pack(ref Packer p)
    {
        p.Value(ref link);
        p.TextOrNil(ref token);
        p.Value(ref uid);
        p.Value(ref udid);
    }
}

public sealed class RSBAccountLinkPacketBody : PacketBody
{
    public const short Linked = -1;

    /// <summary><see cref="Linked"/>, or the level of the other account that the identity belongs to.</summary>
    public short lv;
    public string name = "";

    public override void Pack(ref Packer p)
    {
        p.Value(ref lv);
        p.Value(ref name);
    }
}

public sealed class RQBAccountUnlinkPacket : PacketBody;

/// <summary>The identity that the account keeps.</summary>
public sealed class RSBAccountUnlinkPacketBody : PacketBody
{
    public short loginType;
    public string uid = "";

    public override void Pack(ref Packer p)
    {
        p.Value(ref loginType);
        p.Value(ref uid);
    }
}

public sealed class RQAccountAllPacketBody : PacketBody;

public sealed class RSAccountAllPacketBody : PacketBody
{
    public List<AccountData> accounts = [];

    public override void Pack(ref Packer p) => p.Records(ref accounts);
}

/// <summary>One identity of an account.</summary>
public sealed class AccountData : IPacked
{
    public short loginType;
    public string uid = "";
    public short lv;

    public void Pack(ref Packer p)
    {
        p.Value(ref loginType);
        p.Value(ref uid);
        p.Value(ref lv);
    }
}

public sealed class RQAccountLogOutPacket : PacketBody;

public sealed class RSAccountLogOutPacket : PacketBody;
