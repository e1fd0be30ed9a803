using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class AnimalReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<ActorTable>())
        {
            Text("actor", row.name);
            Named<WorldTable>("actor", GameTableManager.GetActorThemeID(row.index));
            Named<ActorModelsTable>("actor", row.actorModels);
            Named<ActorTimeLineTable>("actor", row.specialSet!);
        }

        Named<ActorStatusUpdateTable>("actor_state", 1);
        Assert.Empty(Faults);
    }
}
