using Brambello.Game.Daily.Quests;
using Brambello.Game.Stage.Skills;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Stage.Skills;

/// <summary>A stage of one row, in which nothing falls, with skill rows of the test's own. The player has two of the item.</summary>
public abstract class SkillTest : StageWindowTest
{
    protected const int Item = 9010;

    /// <summary>Red is the commonest colour and yellow the rarest.</summary>
    protected const string Row = "RRGRBYGRB";

    protected SkillTest() => Settings["ingamestageitem"] = $"{{{Item}}}";

    protected static SkillManager Skills => SkillManager.Instance;

    protected static long Owned => Store.Items.GetItemCount(Item);

    /// <summary>The letters of the pieces that were destroyed, in the order of the alphabet.</summary>
    protected string Destroyed => string.Concat("BGRY".Select(letter => new string(letter, QuestManager.Instance.GetBlockData(Blocks[letter]))));

    /// <summary>The row as it is now; a dot is an empty cell.</summary>
    protected string Letters => string.Concat(Row.Select((_, x) => Board.GetCenterAvailableTile(x, 0) is { } tile ? Blocks.Letter(tile.BlockID) : '.'));

    /// <param name="skills">Rows of: index, targetMainType, action, targetSubType, targetValue, targetCount, actionValue, nextskill, actionId.</param>
    /// <param name="phases">0 where the test has added its own.</param>
    protected void EnterWith(string skills, LimitType limitType = LimitType.Moves, int limit = 10, int phases = 1)
    {
        for (int i = 0; i < phases; i++)
            Level(Row, reds: 99);
        Files["skill.csv"] = "index,targetMainType,action,targetSubType,targetValue,targetCount,actionValue,nextskill,actionId\n" + skills;
        Files.TryAdd("skill_directinggroup.csv", "index");
        GameTableManager.Instance.LoadItemTable();
        GameTableManager.Instance.LoadSkillTable();
        Store.Items.AddItem(Item, 2);
        Enter(limitType, limit);
    }

    protected void TapCell(int x)
    {
        var place = Board.GetTilePos(x, 0)!.Value;
        Tap(place.X, place.Y);
    }

    protected void UntilSkillEnds() => Until(Skills.CanSkillUse);
}
