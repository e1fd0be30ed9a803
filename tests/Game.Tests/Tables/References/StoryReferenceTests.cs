using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class StoryReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<StoryTable>())
        {
            Text("story", row.script);
            Named<SoundData>("story", row.sound);
        }

        foreach (var row in Rows<TutorialTable>())
            Named<TutorialStepTable>("tutorial", row.step!);
        foreach (var row in Rows<TutorialStoryTable>())
            Text("tutorialStory", row.stringArray!);
        foreach (var row in Rows<TutorialPageTable>())
            Text("tutorialPage", row.desc);
        Assert.Empty(Faults);
    }
}
