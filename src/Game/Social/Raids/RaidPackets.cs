using Brambello.Game.Core.Packing;
using Brambello.Game.Net;

namespace Brambello.Game.Social.Raids;

public sealed class RQRaidListPacketBody : PacketBody;

public sealed class RSRaidListPacketBody : PacketBody
{
    /// <summary>The season's row of the boss table: its index, not its boss id.</summary>
    public int bossId;
    public long end;
    public List<RaidBossData> raidbosss = [];

    /// <summary>The guild's rank of the season before, in the first list after its end. Else 0.</summary>
    public int lastrank;

    public override void Pack(ref Packer p)
    {
        p.Value(ref bossId);
        p.Value(ref end);
        p.Records(ref raidbosss);
        p.Value(ref lastrank);
    }
}

public sealed class RQRaidBossLogPacketBody : PacketBody
{
    public long bossKey;

    public override void Pack(ref Packer p) => p.Value(ref bossKey);
}

public sealed class RSRaidBossLogPacketBody : PacketBody
{
    public List<RaidBossLogData> raidBossLogs = [];

    public override void Pack(ref Packer p) => p.Records(ref raidBossLogs);
}

public sealed class RQRaidRankListPacketBody : PacketBody
{
    public long id;

    public override void Pack(ref Packer p) => p.Value(ref id);
}

public sealed class RSRaidRankListPacketBody : PacketBody
{
    public int deptRank, deptPoint;
    public List<GuildRankData> top100 = [];
    public int userRank, userPoint;
    public List<UserRankData> usertop100 = [];

    public override void Pack(ref Packer p)
    {
        p.Value(ref deptRank);
        p.Value(ref deptPoint);
        p.Records(ref top100);
        p.Value(ref userRank);
        p.Value(ref userPoint);
        p.Records(ref usertop100);
    }
}

public sealed class RQRaidRewardPacketBody : PacketBody
{
    public long bossKey;
    public short bosslv;
    public long season;

    public override void Pack(ref Packer p)
    {
        p.Value(ref bossKey);
        p.Value(ref bosslv);
        p.Value(ref season);
    }
}

public sealed class RSRaidRewardPacketBody : PacketBody
{
    public List<RewardItem> received = [];

    public override void Pack(ref Packer p) => p.Records(ref received);
}
