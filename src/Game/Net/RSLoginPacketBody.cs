using Brambello.Game.Core.Packing;
using Brambello.Game.State.Records;

namespace Brambello.Game.Net;

/// <summary>The server's reply to a login.</summary>
public sealed class RSLoginPacketBody : PacketBody
{
    public short loginType;
    public string uid = "";
    public long userKey;

    /// <summary>1 when the server would take the game's whole state in place of its own copy.</summary>
    public short isJoin;
    public string sessionId = "", pid = "", name = "", timeZone = "";

    /// <summary>The seconds that the time zone is ahead of UTC.</summary>
    public long timeGap;
    public List<BannerData> banners = [];
    public List<EventMasterData> eventMasters = [];
    public List<ItemConfigData> itemConfigs = [];
    public List<ShopConfigData> shopConfigs = [];
    public List<GachaConfigData> gachaConfigs = [];
    public long lastTime;

    /// <summary>The gift that a returning player finds in the mailbox.</summary>
    public int giftId, giftQty;

    /// <summary>The server's time, and when the account was linked to a platform; 0 when it wasn't.</summary>
    public long time, linked;

    /// <summary>The day's present, when its id is above 0.</summary>
    public Mail mailData;

    /// <summary>1 when a lost session was restored.</summary>
    public int relogin;
    public string signature = "";

    /// <summary>The server's store. One that was lost and begun anew has another id.</summary>
    public long storeId;

    /// <summary>The game's state has to give way to the server's copy.</summary>
    public bool isOutdated;

    public bool IsNewAccount() => isJoin == 1;

    public override void Pack(ref Packer p)
    {
        p.Value(ref loginType);
        p.Value(ref uid);
        p.Value(ref userKey);
        p.Value(ref isJoin);
        p.Value(ref sessionId);
        p.Value(ref pid);
        p.Value(ref name);
        p.Value(ref timeZone);
        p.Value(ref timeGap);
        p.Records(ref banners);
        p.Records(ref eventMasters);
        p.Records(ref itemConfigs);
        p.Records(ref shopConfigs);
        p.Records(ref gachaConfigs);
        p.Value(ref lastTime);
        p.Value(ref giftId);
        p.Value(ref giftQty);
        p.Value(ref time);
        p.Value(ref linked);
        p.Record(ref mailData);
        p.Value(ref relogin);
        p.Value(ref signature);
        p.Value(ref storeId);
        p.Value(ref isOutdated);
    }
}

// A login carries these three, and the game reads none of them.

public sealed class ItemConfigData : IPacked
{
    public int id;
    public short show;

    public void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref show);
    }
}

public sealed class ShopConfigData : IPacked
{
    public int id, sort;
    public short onSale;

    public void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref sort);
        p.Value(ref onSale);
    }
}

public sealed class GachaConfigData : IPacked
{
    public int id, probability;

    public void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref probability);
    }
}
