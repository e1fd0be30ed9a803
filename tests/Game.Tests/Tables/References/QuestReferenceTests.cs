using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class QuestReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<QuestTable>())
        {
            Text("quest", row.name);
            Named<ItemTable>("quest", row.rewardId);
            Named<QuestTable>("quest", row.next);
        }
        foreach (var row in Rows<QuestTable>().Concat(Rows<QuestBaseTable>()))
        {
            Text("quest", row.desc);
            if (row.targetType == 2) Named<BlockData>("quest", row.target);
            if (row.targetType == 3) Named<ItemTable>("quest", row.target);
        }
        Assert.Empty(Faults);
    }
}
