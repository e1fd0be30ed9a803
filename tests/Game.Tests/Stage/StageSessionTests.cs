using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Popups;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Stage;

public sealed class StageSessionTests : StageTest
{
    /// <summary>Dragging the lower red up matches three; so does the row below afterwards.</summary>
    private const string OneMove = """
        RRGYB
        BYRGY
        GBYBG
        """;

    [Fact]
    public void A_lost_stage_goes_on_with_bought_moves()
    {
        Define<UIMissionContinuePopup>();
        Level(OneMove, reds: 3);
        Level(OneMove, reds: 3);
        Enter(limit: 1);
        Settle();
        Assert.Equal(6, Assert.Single(Screen.Goals).Value);

        Swap(2, 1, 2, 0);
        Until(() => Session.CurrentStageState == StageState.Finished);
        Seconds(0.6);
        Shown<UIMissionContinuePopup>();
        Assert.Equal(0, Screen.Limit);

        Store.Items.AddItem((int)GoodsType.Diamond, 50);
        Shown<UIMissionContinuePopup>().OnClickOkeyEvent();
        Assert.Equal((5, 1, 41L), (Session.CurrentLimit, Session.ContinueCount, Store.Purse.GetDiamondCount()));
        Until(() => Screen.Phase == 2);
        Settle();
        Assert.Equal((5, 5), (Session.CurrentLimit, Screen.Limit));
    }

    [Fact]
    public void The_clock_runs_only_while_the_stage_is_played()
    {
        Level(OneMove, reds: 3);
        Level(OneMove, reds: 3);
        Enter(LimitType.Time, limit: 25);
        Session.OnChangedBoostMode(BoosterModeType.ActionExit);
        Settle();
        Assert.Equal(25, Session.CurrentLimit);
        Seconds(4.5);
        Assert.Equal((21, 21), (Session.CurrentLimit, Screen.Limit));

        Session.OnChangedBoostMode(BoosterModeType.ActionMode);
        Seconds(3.4);
        Session.OnChangedBoostMode(BoosterModeType.ActionExit);
        Seconds(0.9);
        Assert.Equal(21, Session.CurrentLimit);
        Seconds(0.2);
        Assert.Equal(20, Session.CurrentLimit);

        Session.OnStageEnd();
        Session.OnChangedBoostMode(BoosterModeType.ActionExit);
        Seconds(3);
        Assert.Equal((StageState.Idle, 20), (Session.CurrentStageState, Session.CurrentLimit));
    }

    [Fact]
    public void Time_that_runs_out_between_two_boards_loses_the_stage()
    {
        Define<UIMissionContinuePopup>();
        Level(OneMove, reds: 3);
        Level(OneMove, reds: 3);
        Enter(LimitType.Time, limit: 3);
        Settle();
        Swap(2, 1, 2, 0);
        Until(() => Screen.Phase == 2);
        Seconds(1);
        Shown<UIMissionContinuePopup>();
        Assert.Equal((0, StageState.Finished), (Screen.Limit, Session.CurrentStageState));

        Store.Items.AddItem((int)GoodsType.Diamond, 9);
        Shown<UIMissionContinuePopup>().OnClickOkeyEvent();
        Seconds(1.1);
        Assert.Equal(14, Screen.Limit);
    }

    [Fact]
    public void A_board_without_moves_is_reshuffled_some_times_and_then_lost()
    {
        Define<UIRegenLevelPopup>();
        Define<UIMissionContinuePopup>();
        Level("RG\nGB", reds: 3);
        Enter();
        int tries = GameTableManager.Instance.SystemConf!.regenLimitCount;
        for (int i = 1; i <= tries; i++)
        {
            Until(() => Session.ContinueRegenCount == i);
            Until(() => Session.CurrentStageState == StageState.Started);
        }

        Until(() => Windows.FindUIWindow<UIMissionContinuePopup>(active: true) is not null);
        Assert.Equal((tries, 5), (Session.ContinueRegenCount, Session.ContinueCount));
    }

    [Fact]
    public void One_loss_is_told_once()
    {
        Define<UIMissionContinuePopup>();
        Level(OneMove, reds: 3);
        Enter();
        Settle();
        Board.LoseStage(1);
        Board.LoseStage(0);
        Seconds(1.4);
        Assert.Null(Windows.FindUIWindow<UIMissionContinuePopup>(active: true));
        Seconds(0.2);
        Shown<UIMissionContinuePopup>();
    }

    [Fact]
    public void Only_a_paused_stage_goes_on_when_the_pause_ends()
    {
        Define<UIStagePausePopup>();
        Level(OneMove, reds: 3);
        Enter();
        Settle();
        Session.OnPauseButtonPressed();
        Assert.Equal(StageState.Paused, Session.CurrentStageState);
        Swap(2, 1, 2, 0);
        Seconds(1);
        Assert.Equal(10, Session.CurrentLimit);
        Shown<UIStagePausePopup>().Close();
        Assert.Equal(StageState.Started, Session.CurrentStageState);

        Session.OnPauseButtonPressed();
        Session.EndGame(true);
        Shown<UIStagePausePopup>().Close();
        Assert.Equal(StageState.Finished, Session.CurrentStageState);
    }

    [Fact]
    public void A_new_try_begins_with_everything_new()
    {
        Level(OneMove, reds: 30);
        Enter();
        Settle();
        Swap(2, 1, 2, 0);
        Settle();
        Assert.Equal(9, Session.CurrentLimit);
        Assert.True(Screen.Score > 0);

        Session.RestartGame();
        Settle();
        Assert.Equal((10, 10, 0), (Session.CurrentLimit, Screen.Limit, Screen.Score));
        Assert.Equal(10, LogManager.GetLogValue().GetLeftCount());
    }

    /// <summary>500 + 550 + 605 + 666 for four moves; 10 diamonds for the stage, 20 for the moves and 35 for three stars.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Moves_left_become_score_and_diamonds(bool skips)
    {
        Define<UIStageAwardPopup>();
        Level(OneMove, reds: 3);
        Enter(limit: 5);
        var rules = GameTableManager.Instance.SystemConf!;
        (rules.awardSpecialBlocks, rules.fomulaGold, rules.awardBonusScore, rules.awardRatioRevise) = (null, 5, 500, 1.1f);
        Settle();

        Swap(2, 1, 2, 0);
        Until(() => Session.CurrentStageState == StageState.Paused);
        Session.UpdateScore(2900 - Session.CurrentScore.score);
        Until(() => Screen.SkipButton);

        if (skips)
            Session.OnAwardSkipButtonPressed();
        Until(() => Store.LogsCache.newPlays.Count > 0);

        Assert.Equal((5221, 0, 65L), (Screen.Score, Screen.Limit, Store.Purse.GetDiamondCount()));
        Assert.Equal((1, 4), (Store.LogsCache.newPlays[0].result, Store.LogsCache.newPlays[0].leftCnt));
    }

    [Theory]
    [InlineData(12345, 1234)]
    [InlineData(12355, 1236)]
    [InlineData(30_000_000, 3_000_000)]
    public void A_score_event_adds_its_part(int score, int added)
    {
        Level(OneMove, reds: 3);
        TimeManager.Instance.HasLoginSession = true;
        TimeManager.Instance.SetRealServerTime(1000, isSetDayExpire: false);
        Store.GameCache.eventCache.eventMasterDatas.Add(new() { name = nameof(LimitedEvent.SCORE), id = 1, begin = 1, end = 5000, param1 = 10 });
        Enter();
        Session.UpdateScore(score);
        Session.OpenResultPopup(true, 0);
        Assert.Equal(score + added, Store.LogsCache.newPlays[0].starScore);
    }

    [Theory]
    [InlineData(1, 500)]
    [InlineData(2, 550)]
    [InlineData(4, 666)]
    [InlineData(10, 1179)]
    [InlineData(0, 500)]
    public void Every_move_left_is_worth_more_than_the_one_before(int turn, int bonus)
    {
        Assert.Equal(bonus, PuzzleCoreExtensions.CalcStageClearBonusScore(null, turn));
        Assert.Equal(bonus, PuzzleCoreExtensions.CalcStageClearBonusScore(new() { awardBonusScore = 0, awardRatioRevise = -1 }, turn));
    }
}
