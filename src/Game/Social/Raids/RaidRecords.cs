using Brambello.Game.Core.Packing;
using Brambello.Game.Net;

namespace Brambello.Game.Social.Raids;

/// <summary>One appearance of a boss in a guild's raid.</summary>
public sealed class RaidBossData : PacketBody
{
    /// <summary>The <see cref="result"/> of a boss that can no longer be fought.</summary>
    public const short Closed = 1;

    public long bossKey, season;
    public short bossId, lv;
    public long remainHp, damageSum, expire;
    public string summoner = "";
    public int mapid;

    public short result;

    /// <summary>The player has taken the reward, and the player took part.</summary>
    public bool rewarded, part;

    /// <summary>The game fills it in from the table of levels.</summary>
    public long maxHp;

    public override void Pack(ref Packer p)
    {
        p.Value(ref bossKey);
        p.Value(ref season);
        p.Value(ref bossId);
        p.Value(ref lv);
        p.Value(ref remainHp);
        p.Value(ref damageSum);
        p.Value(ref expire);
        p.Value(ref summoner);
        p.Value(ref mapid);
        p.Value(ref result);
        p.Value(ref rewarded);
        p.Value(ref part);
        p.Value(ref maxHp);
    }
}

/// <summary>The damage that one member has done to a boss.</summary>
public sealed class RaidBossLogData : PacketBody
{
    public long userKey;
    public string userName = "";
    public int charId, charlv, damage, battlecnt;

    public override void Pack(ref Packer p)
    {
        p.Value(ref userKey);
        p.Value(ref userName);
        p.Value(ref charId);
        p.Value(ref charlv);
        p.Value(ref damage);
        p.Value(ref battlecnt);
    }
}

public sealed class GuildRankData : PacketBody
{
    public int rank;
    public long id;
    public string name = "";
    public int memberCnt, point, badge;
    public short joinType, language;

    public override void Pack(ref Packer p)
    {
        p.Value(ref rank);
        p.Value(ref id);
        p.Value(ref name);
        p.Value(ref memberCnt);
        p.Value(ref point);
        p.Value(ref badge);
        p.Value(ref joinType);
        p.Value(ref language);
    }
}

public sealed class UserRankData : PacketBody
{
    public int rank;
    public long userKey;
    public string name = "";
    public int avatar;
    public string country = "";
    public int point;

    public override void Pack(ref Packer p)
    {
        p.Value(ref rank);
        p.Value(ref userKey);
        p.Value(ref name);
        p.Value(ref avatar);
        p.Value(ref country);
        p.Value(ref point);
    }
}
