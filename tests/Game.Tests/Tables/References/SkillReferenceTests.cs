using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class SkillReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<SkillTable>()) Named<ItemTable>("skill", row.index);
        foreach (var row in Rows<SkillDirectingGroupTable>()) Named<SkillDirectingTable>("skill_directinggroup", row.directingGroup!);
        Assert.Empty(Faults);
    }
}
