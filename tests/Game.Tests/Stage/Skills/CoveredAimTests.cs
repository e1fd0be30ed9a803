using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Stage.Skills;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Stage.Skills;

/// <summary>A tap reaches the uppermost piece of its cell. Here the green piece lies under a cover.</summary>
public sealed class CoveredAimTests : SkillTest
{
    /// <summary>Both take one hit. The piece below the first can still be matched.</summary>
    private const int OpenCover = 2012, ClosedCover = 2020;

    private const int Green = 2;

    public CoveredAimTests()
    {
        DefineReal<UIStageInputLock>();
        Define<UIWindowToast>();
    }

    private void AimAtCover(int cover, string targets)
    {
        Blocks['c'] = cover;
        var level = LevelText.Read(Blocks, Row).Put(Blocks, TileLayer.Upper, "..c......");
        level.goals = [new CollectColorBlockGoal { collect = Blocks['R'], amount = 99 }];
        Add(level);
        EnterWith($"{Item},InputLoc,Destroy,{targets},1,1,0,", phases: 0);
        Settle();
        Skills.UseSkill(Item);
        TapCell(Green);
    }

    [Theory]
    [InlineData(OpenCover)]
    [InlineData(ClosedCover)]
    public void A_hammer_breaks_the_cover_and_leaves_the_piece(int cover)
    {
        AimAtCover(cover, "BlockMainType,\"{Normal,Obstacle}\"");
        TapCell(Green);
        UntilSkillEnds();
        Settle();
        Assert.Equal(("", 1), (Destroyed, Owned));
        Assert.Equal(TileLayer.Center, Board.GetTopLayerTileForBooster(Green, 0)!.LayerType);
    }

    [Theory]
    [InlineData(OpenCover, true)]
    [InlineData(ClosedCover, false)]
    public void An_item_for_one_family_reaches_it_only_below_a_cover_that_lets_it_match(int cover, bool isPicked)
    {
        AimAtCover(cover, $"BaseId,{{{Blocks['G']}}}");
        Assert.Equal(isPicked, Skills.IsHaveInputData(Green));
    }
}
