using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Raids;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Social.Guilds;

public sealed class GuildManagerTests : GuildTest
{
    [Fact]
    public void Twenty_guilds_are_on_show_without_the_own_and_stay_when_none_is_recommended()
    {
        Guilds.SetMyGuildData(new() { id = 7 }, GuildJoinState.JOINWAIT);
        Guilds.SetRecommendGuildDatas(Enumerable.Range(1, 21).Select(static id => new GuildData { id = id, memberCnt = (short)(30 - id) }));
        Guilds.ShuffleRecommendGuildData();
        Guilds.SetRecommendGuildDatas([]);
        Guilds.ShuffleRecommendGuildData();

        Assert.Equal(Enumerable.Range(1, 21).Except([7]).Reverse(), Guilds.GetRecommendGuildDatas().Select(static guild => (int)guild.id));
    }

    [Fact]
    public void A_placeholder_stands_for_the_seasons_boss_until_it_appears()
    {
        var rows = GameTableManager.Instance.FindTable<RaidBossTable>()!.ToArray();
        RaidBossData Boss(long key, long expire) => new() { bossKey = key, bossId = (short)rows[0].bossId, lv = 1, remainHp = 1, expire = expire };
        RaidBossData[] bosses = [Boss(1, Clock.Now + Day), Boss(2, Clock.Now + Day + (1L << 31))];

        Guilds.SetRaidInfo(rows[1].index, Clock.Now + Day, bosses);
        Assert.Equal([0, 2, 1], Guilds.GetRaidList().Select(static boss => boss.bossKey));
        Assert.Equal(rows[1].bossId, Guilds.GetCurrentRaidData()!.bossId);
        Assert.False(Guilds.IsExistRaidBoss());

        Guilds.SetRaidInfo(rows[0].index, Clock.Now + Day, bosses);
        Assert.True(Guilds.GetCurrentRaidData() is { bossKey: 2, maxHp: > 0 });
        Assert.True(Guilds.IsExistRaidBoss());

        Guilds.SetRaidInfo(rows[0].index, Clock.Now - 1, bosses);
        Assert.False(Guilds.IsExistRaidBoss());
    }
}
