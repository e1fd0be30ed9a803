using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class RaidReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<RaidBossTable>()) Text("raidBoss", [row.name, .. row.dialogue!]);
        Named<ItemTable>("raids", [.. Rows<RaidRewardTable>().Select(row => row.rewardId), .. Rows<RaidRankingRewardTable>().Select(row => row.rewardId)]);
        Assert.Empty(Faults);
    }
}
