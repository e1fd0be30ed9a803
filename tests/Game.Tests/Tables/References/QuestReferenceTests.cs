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
            if (row.targetType == 2)
                Named<BlockData>("quest", row.target);
            if (row.targetType == 3)
                Named<ItemTable>("quest", row.target);
            bool asksForHearts = row is { subType: QuestSubType.UseItem, target: (int)GoodsType.Heart };
            Check(!asksForHearts, $"quest {row.index} stands still while the day's present lets stages cost no hearts");
        }

        Assert.Empty(Faults);
    }

    [Fact]
    public void Every_day_can_be_finished_and_no_mission_pays_without_its_ad()
    {
        Load();
        var daily = Rows<QuestTable>().Where(static row => row.type == QuestType.Daily).ToList();
        foreach (var row in daily)
        {
            if (row.subType == QuestSubType.Advertisement)
                Check(row.sortTop == 0, $"quest {row.index}: the top panel pays without an ad");
            if (row.subType != QuestSubType.DailyComplete)
                continue;
            Check(row.sortTop > 0, $"quest {row.index} is never shown");
            Check(row.require < Tables.GetMissionGroupCount(), $"quest {row.index} asks for more missions than a day has");
        }

        Assert.Empty(Faults);
    }
}
