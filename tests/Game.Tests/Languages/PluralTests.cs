using Brambello.Game.Tables;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Tools;

namespace Brambello.Game.Tests.Languages;

public sealed class PluralTests() : WholeGameTest("FirstScene")
{
    /// <summary>"Clear {1} stages" has no singular, whereas "Use {1} x {0}" takes any count.</summary>
    [Fact]
    public void A_mission_that_asks_for_one_thing_does_not_speak_of_several()
    {
        Gallery.Open(SceneWorld);
        Play("until Gallery");
        var singles = TextCatalogue.Rows<QuestTable>().Concat(TextCatalogue.Rows<QuestBaseTable>()).Where(static mission => mission.require == 1);
        Assert.All(singles, static mission => Assert.DoesNotMatch(@"\{1\} \w+s\b", GameTableManager.GetText(mission.desc)));
    }
}
