using Brambello.Game.Core.Logs;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Stage.Skills;
using Brambello.Game.Stage.Skills.Shows;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.Stage.Skills;

public sealed class SkillCastingTests : SkillTest
{
    private const string Hammer = "9010,InputLoc,Destroy,BlockSubType,\"{Green,Blue}\",3,1,0,";

    public SkillCastingTests()
    {
        DefineReal<UIStageInputLock>();
        Define<UIWindowToast>();
        Define<UISkillDirectingWindow>();
        Define("show", "<group><DirectingEffect/></group>", folder: "characters");
    }

    private static bool IsLocked => Windows.FindUIWindow<UIStageInputLock>(active: true) is not null;

    private void Aim()
    {
        EnterWith(Hammer);
        Settle();
        Skills.UseSkill(Item);
        TapCell(2);
    }

    /// <summary>Taps the third cell, where the block stands that the rows call "o".</summary>
    private void AimAt(int block, string rows, string action)
    {
        Blocks['o'] = block;
        var level = LevelText.Read(Blocks, rows);
        level.goals = [new CollectColorBlockGoal { collect = Blocks['R'], amount = 99 }];
        Add(level);
        EnterWith($"{Item},InputLoc,{action}", phases: 0);
        Settle();
        Skills.UseSkill(Item);
        TapCell(2);
    }

    [Fact]
    public void A_second_tap_on_the_picked_cell_fires_and_costs_the_item_but_no_move()
    {
        Aim();
        TapCell(4);
        TapCell(5);
        Assert.NotNull(Windows.FindUIWindow<UIWindowToast>(active: true));
        Assert.Equal((4, 2), (Assert.Single(Skills.GetSkillInputData()).mTileIndex, Owned));

        TapCell(4);
        UIEvent.SendSkillCancel();
        UntilSkillEnds();
        Assert.Equal(("B", 1, 10, false), (Destroyed, Owned, Session.CurrentLimit, IsLocked));
        Assert.Equal("0.0.0.1.0.0", LogManager.GetLogValue().GetSkillItemUseCntConvertString());
    }

    /// <summary>An egg without a colour is hidden from all items.</summary>
    [Fact]
    public void A_tap_on_what_no_item_can_hit_is_answered_too()
    {
        AimAt(1090, "RGoRBYGRB", "Bomb,None,,1,3,0,");
        Assert.NotNull(Windows.FindUIWindow<UIWindowToast>(active: true));
        Assert.Empty(Skills.GetSkillInputData());
    }

    /// <summary>A nest has one cell and a sweet machine four.</summary>
    [Theory]
    [InlineData(1040, 100)]
    [InlineData(1100, 160)]
    public void The_hint_stands_above_the_piece_whatever_its_size(int block, float rise)
    {
        AimAt(block, "RGo.BYGRB\nGR..RBYGR", "Destroy,BlockMainType,{Obstacle},1,1,0,");
        var aim = Assert.Single(Skills.GetSkillInputData());
        Assert.Equal(rise, Shown<UIStageInputLock>().mClickExplain!.Node.Position.Y - aim.mTouchPos.Y, tolerance: 0.1f);
    }

    [Theory]
    [InlineData("back key")]
    [InlineData("event")]
    [InlineData("stage left")]
    public void Aiming_that_is_broken_off_costs_nothing_and_gives_the_board_back(string how)
    {
        Aim();
        if (how == "back key")
            Windows.OnKeyEscapeExcute(null);
        else if (how == "event")
            UIEvent.SendSkillCancel();
        else
            Skills.ClearSkill();
        Frames(2);
        Assert.Equal((2, false, false, true), (Owned, IsLocked, Session.BoosterMode, Skills.CanSkillUse()));
        Assert.Empty(Skills.GetSkillInputData());
    }

    [Fact]
    public void Aiming_again_in_the_frame_of_a_cancel_keeps_the_lock_open()
    {
        Aim();
        UIEvent.SendSkillCancel();
        Skills.UseSkill(Item);
        Frames(3);
        Assert.True(IsLocked);
        Assert.Equal(1, Shown<UIStageInputLock>().mPanel!.Alpha);
        UIEvent.SendSkillCancel();
        Frames(2);
        Assert.False(IsLocked);
    }

    [Fact]
    public void The_clock_stands_during_a_show_and_a_show_that_still_closes_is_skipped()
    {
        Files["skill_directinggroup.csv"] = "index,directingGroup\n9010,\"{0,1}\"";
        Files["skill_directing.csv"] = "index,nextActionTime,closeTime,resourcePath\n1,3.4,5,show";
        EnterWith($"{Item},MinBlock,Lock,None,,1,1,0,", LimitType.Time, limit: 21);
        Settle();
        Seconds(0.5);
        Skills.UseSkill(Item);
        Skills.UseSkill(Item);
        Seconds(3.3);
        Assert.Equal((false, 1), (Skills.CanSkillUse(), Owned));
        UntilSkillEnds();
        Seconds(0.9);
        Assert.Equal(21, Session.CurrentLimit);
        Seconds(0.2);
        Assert.Equal(20, Session.CurrentLimit);

        Skills.UseSkill(Item);
        Assert.Equal((true, 2), (Skills.CanSkillUse(), Board.GetCenterAvailableTile(5, 0)!.CurrentShield));
    }
}
