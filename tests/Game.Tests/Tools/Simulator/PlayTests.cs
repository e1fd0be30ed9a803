using Brambello.Engine.Hosting;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Stage;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;
using Brambello.Game.Tools.Simulator;

namespace Brambello.Game.Tests.Tools.Simulator;

public sealed class PlayTests : SimulatorTest
{
    [Theory]
    [InlineData(true, "1 1 4 1 180 1170 1")]
    [InlineData(false, "1 1 4 1 180 0 1")]
    public void A_win_is_one_row_with_the_award_apart(bool awards, string expected)
    {
        AddStage(10001, limit: 4, Phase("RGRRB"));
        GameTableManager.Instance.SystemConf!.awardSpecialBlocks = [Blocks['h']];
        AddTask().AwardSpecialBlocks = awards;
        PlayAll();
        Assert.Equal(expected, Row("success", "phase", "allocationTurns", "usedTurns", "baseScore", "bonusScore", "threeMatched"));
        Assert.False(Host.HasFailed);
    }

    [Theory]
    [InlineData(1, "0 1 1 0", 0.5)]
    [InlineData(2, "1 2 2 0", 0)]
    public void The_next_phase_needs_a_move_left(int limit, string expected, double goalLeft)
    {
        AddStage(10001, limit, Phase("RGRRB"), Phase("RGRRB"));
        AddTask(plays: 2);
        PlayAll();
        Assert.Equal(expected, Row("success", "phase", "usedTurns", "bonusScore"));
        Assert.Equal(goalLeft, Plays[0].GoalLeft);
        Assert.Equal(Plays[0], Plays[1]);
    }

    [Fact]
    public void A_dead_board_is_lost_at_the_reshuffle_limit()
    {
        AddStage(10001, limit: 5, Phase("RB"));
        var task = AddTask();
        Start();
        Finish(longestHop: 1);
        Assert.Equal("0 4 0", Row("success", "limitedRegen", "usedTurns"));
        Assert.InRange(task.CurrentAnalytics.CurrentElapsedTime, 7, 9);
        Assert.False(Host.HasFailed);
    }

    [Fact]
    public void A_pause_holds_the_play_and_loses_no_reshuffle()
    {
        AddStage(10001, limit: 5, Phase("RB"));
        var task = AddTask();
        Start();
        task.OnChangeStageState(StageState.Paused);
        Seconds(400);
        Assert.Empty(Plays);

        task.OnChangeStageState(StageState.Started);
        Finish();
        Assert.Equal(4, Assert.Single(Plays).Reshuffles);
        Assert.False(Host.HasFailed);
    }

    [Fact]
    public void Going_on_during_the_award_changes_nothing_about_the_win()
    {
        AddStage(10001, limit: 3, Phase("RGRRB"));
        GameTableManager.Instance.SystemConf!.awardSpecialBlocks = [Blocks['h']];
        var task = AddTask();
        Start();
        for (int i = 0; i < 100 && !task.CurrentPhaseBoard!.CurrentlyAwarding; i++)
            Seconds(0.05);
        Assert.True(task.CurrentPhaseBoard!.CurrentlyAwarding);
        task.OnChangeStageState(StageState.Started);
        Finish();
        Assert.Equal("1 1 180 1170", Row("success", "usedTurns", "baseScore", "bonusScore"));
    }

    [Fact]
    public void A_stage_with_a_clock_ends_after_the_players_moves()
    {
        AddStage(10001, LimitType.Time, 30, Phase("rrrrrr\nrrrrrr\nrrrrrr\nrrrrrr\nrrrrrr", reds: 9999).Refill());
        Host.CurrentConfig.mDefaultLimitCount = 7;
        AddTask();
        PlayAll();
        Assert.Equal((false, 7), (Plays[0].Won, Plays[0].Moves));
        Assert.NotEqual("0", Row("RedColorCount"));
    }

    [Fact]
    public void A_board_that_never_rests_is_an_error_and_the_next_play_follows()
    {
        AddStage(10001, limit: 4, Phase("RGRRB"));
        var task = AddTask(plays: 2);
        Start();
        task.CurrentPhaseBoard!.AddPBCondition(PBCondiType.TileMoving);
        Finish();
        Assert.Equal([false, true], Plays.Select(static play => play.Won));
        Assert.Contains("Stage 10001, play 1", Plays[0].Trouble);
        Assert.Null(Plays[1].Trouble);
        Assert.True(Host.HasFailed);
    }

    /// <summary>These stages have a clock, climbers, phases, a train and a boss between them.</summary>
    [Theory]
    [InlineData(10015)]
    [InlineData(10019)]
    [InlineData(10020)]
    [InlineData(10022)]
    [InlineData(10030)]
    public void A_seed_plays_alike_on_the_hopping_clock_and_watched_frame_by_frame(int stage)
    {
        var (hopped, watched) = (new List<PlayResult>(), new List<PlayResult>());
        Play(hopped, isWatched: false);
        Play(watched, isWatched: true);
        Assert.Equal(3, hopped.Count);
        Assert.Equal(watched, hopped);

        void Play(List<PlayResult> results, bool isWatched)
        {
            using var game = new PlayTests();
            Run.Set<RandomSource>(new(stage));
            Host.IsWatched = isWatched;
            Host.IsMeasuring = true;
            Host.CurrentConfig.mDefaultLimitCount = 30;
            AddTask(plays: 3, StageStepType.Single, stage);
            Start();
            game.Finish(longestHop: isWatched ? 1 : 60);
            Assert.Empty(Errors);
            results.AddRange(game.Plays);
        }
    }

    [Theory]
    [InlineData(1, 500, 50)]
    [InlineData(3, 875, 35)]
    [InlineData(6, 984, 14)]
    public void The_more_moves_the_player_notices_the_more_it_wins(int noticed, int wins, int tolerance)
    {
        AddStage(10001, limit: 1, Phase("RRGYGBB\nPYRPBYP"));
        Host.Player.MovesNoticed = noticed;
        Host.IsMeasuring = true;
        AddTask(plays: 1000);
        PlayAll();
        Assert.InRange(Plays.Count(static play => play.Won), wins - tolerance, wins + tolerance);
        Assert.Empty(Reports);
    }
}
