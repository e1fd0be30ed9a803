using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class RaidReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<RaidBossTable>())
            Text("raidBoss", [row.name, .. row.dialogue!]);
        Named<ItemTable>("raids", [.. Rows<RaidRewardTable>().Select(row => row.rewardId), .. Rows<RaidRankingRewardTable>().Select(row => row.rewardId)]);
        Named<BlockData>("raidBoss", [.. Rows<RaidBossTable>().Select(row => row.attribution)]);
        Assert.Empty(Faults);
    }

    [Fact]
    public void Every_rank_has_a_reward()
    {
        Load();
        Assert.Equal(Enumerable.Range(1, 101), Rows<RaidRankingRewardTable>().Select(row => row.index));
        Assert.All(Rows<ChallengeRankingRward>().Index(), row => Assert.Equal(row.Index + 1, row.Item.index));
    }
}
