using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class WorldReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<WorldTable>())
        {
            Text("theme", row.name);
            Named<WorldTable>("theme", row.themeLimit);
            Named<WorldNaviTable>("theme", row.naviStartId);
            Named<SoundData>("theme", row.sound);
            Check(Tables.GetWorldNaviList(row.index)[^1].type == (int)NaviType.COMPLETE, $"theme {row.index}: its steps never end");
        }

        foreach (var row in Rows<WorldGroundTable>())
            Named<WorldTable>("theme_ground", row.theme);
        foreach (var row in Rows<WorldDecoTable>())
        {
            Named<WorldTable>("theme_deco", row.theme);
            Group("theme_deco", row.gachaType);
        }

        foreach (var row in Rows<WorldNaviTable>())
        {
            Named<WorldTable>("theme_navi", row.theme);
            if (row.type == (int)NaviType.LAND_BUY)
                Named<WorldGroundTable>("theme_navi", row.objectId);
            if (row.type == (int)NaviType.DECO_BUY)
                Named<WorldDecoTable>("theme_navi", row.objectId);
            if (row.type == (int)NaviType.ACTOR_BUY)
                Named<ActorTable>("theme_navi", row.objectId);
        }

        Assert.Empty(Faults);
    }
}
