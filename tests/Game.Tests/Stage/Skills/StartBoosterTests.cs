using Brambello.Game.Account.Ads;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Skills;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Stage.Skills;

public sealed class StartBoosterTests : SkillTest
{
    private int closed;

    public StartBoosterTests()
    {
        DefineReal<UIStageSkillItemBoosterPopup>();
        DefineReal<UIStageEventBoosterPopup>();
    }

    /// <summary>The stage begins on a board that is free again: what else comes at its start would be lost there.</summary>
    [Fact]
    public void Ticked_items_never_take_the_same_cell_and_a_chain_of_rows_is_applied_once()
    {
        Session.StageStartUseItemList = [1, 2, 77];
        EnterWith($"1,None,Replace,None,,0,4,0,{{{Blocks['h']}}}\n2,None,Replace,None,,0,5,3,{{{Blocks['v']}}}\n3,None,AddTurn,None,,0,3,2,");
        Seconds(1.1);
        Assert.NotEqual(StageState.Started, Session.CurrentStageState);
        Until(static () => Session.CurrentStageState == StageState.Started);
        Assert.Equal(("hhhhvvvvv", 13, true), (string.Concat(Letters.Order()), Session.CurrentLimit, Board.CurrentlyHandleInput));
    }

    [Fact]
    public void Items_and_the_special_of_an_ad_never_take_the_same_cell_whatever_the_back_key_says()
    {
        Settings["adBoostSpecialBlock"] = $"{{{Blocks['t']}}}";
        AdManager.Instance.LoadLocalTimeRecord(isExpiredDay: true);
        AdManager.Instance.GetAdRecord(AdApiType.STAGE_BOOSTER)!.RewardCount = 1;
        Session.StageStartUseItemList = [1];
        EnterWith($"1,None,Replace,None,,0,8,0,{{{Blocks['h']}}}");
        Windows.FindUIWindow<UIStageSkillItemBoosterPopup>(active: true)?.OnKeyEscapeExcute();
        Seconds(2);
        Assert.Equal("hhhhhhhht", string.Concat(Letters.Order()));
    }

    [Fact]
    public void The_clock_of_a_timed_stage_waits_for_the_view_of_the_boards_and_for_the_items()
    {
        Session.StageStartUseItemList = [1];
        EnterWith($"1,None,Replace,None,,0,1,0,{{{Blocks['h']}}}", LimitType.Time, limit: 60, phases: 3);
        Settle();
        Assert.Equal((60, 1), (Session.CurrentLimit, Letters.Count('h')));
    }

    [Fact]
    public void In_a_timed_stage_moves_come_as_the_seconds_that_they_are_worth()
    {
        Session.StageStartUseItemList = [1];
        EnterWith("1,None,AddTurn,None,,0,3,0,", LimitType.Time, limit: 60);
        Settle();
        Assert.Equal(60 + 3 * GameTableManager.Instance.SystemConf!.exchangeTime, Session.CurrentLimit);
    }

    /// <summary>They are spent on disk before the stage begins, and act when all its boards have been shown.</summary>
    [Fact]
    public void Items_that_have_yet_to_act_are_saved_with_the_stage_and_then_their_effect_is()
    {
        Session.StageStartUseItemList = [1];
        EnterWith("1,None,AddTurn,None,,0,3,0,", phases: 3);
        Assert.Equal((10, "1"), Saved());
        Settle();
        Assert.Equal((13, ""), Saved());

        static (int, string) Saved()
        {
            var stage = StageCachingFile.Read()!.mCrashPuzzleCache;
            return (stage.CurrentLimit, string.Join(' ', stage.startItems));
        }
    }

    /// <summary>It reports to a board that is free again. Else what follows would lose its own hold on the board.</summary>
    [Theory]
    [InlineData(2, 2)]
    [InlineData(3, 3)]
    [InlineData(9, 0)]
    public void A_step_of_the_event_brings_its_bombs_whatever_the_back_key_says_and_reports_once(int step, int bombs)
    {
        EnterWith("");
        GameTableManager.Instance.AddTable<EventBoosterTable>("e_booster.csv");
        Settle();
        bool isFree = false;
        UIStageEventBoosterPopup.OpenPopup(step, () => (closed, isFree) = (closed + 1, Board.CurrentlyHandleInput));
        Windows.FindUIWindow<UIStageEventBoosterPopup>(active: true)?.OnKeyEscapeExcute();
        Seconds(1.1);
        Assert.Equal(bombs == 0 ? 1 : 0, closed);
        Seconds(2);
        Assert.Equal((1, bombs, true), (closed, Letters.Count(char.IsLower), isFree));
    }
}
