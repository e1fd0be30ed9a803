using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class SkillReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<SkillTable>())
            Named<ItemTable>("skill", row.index);
        foreach (var row in Rows<SkillDirectingGroupTable>())
            Named<SkillDirectingTable>("skill_directinggroup", [.. row.directingGroup!, row.operationEffect]);
        foreach (var row in Rows<SkillTable>())
            Named<BlockData>("skill", row.actionId ?? []);
        foreach (var row in Rows<SkillDirectingTable>())
            Check(BuiltIn.Find($"characters/{row.resourcePath}") is not null, $"skill_directing: there is no show {row.resourcePath}");
        Named<SkillTable>("config_FE", [.. Tables.ContentsConf!.stagereadyitem!, .. Tables.ContentsConf.ingamestageitem!]);
        Assert.Empty(Faults);
    }
}
