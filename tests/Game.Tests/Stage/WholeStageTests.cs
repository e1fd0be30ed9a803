using Brambello.Engine.Hosting;
using Brambello.Game.Core.Logs;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;

namespace Brambello.Game.Tests.Stage;

/// <summary>Stages that play themselves to their end.</summary>
public sealed class WholeStageTests : StageTest
{
    private void Phases(params int[] reds)
    {
        for (int i = 0; i < reds.Length; i++)
        {
            var level = LevelText.Read(Blocks, string.Join('\n', Enumerable.Repeat("rrrrrrrr", 8))).Refill(BlockColor.Red,
                BlockColor.Green, BlockColor.Blue, BlockColor.Yellow, BlockColor.Purple);
            (level.id, level.goals) = (i + 1, [new Brambello.Game.Puzzle.Levels.CollectColorBlockGoal { collect = Blocks['R'], amount = reds[i] }]);
            Add(level);
        }
    }

    [Fact]
    public void A_timed_stage_is_won_on_its_last_board()
    {
        Phases(15, 15, 15);
        Enter(LimitType.Time, limit: 99);
        var play = PlayOut();
        Assert.Equal((1, 3), (play.result, Screen.Phase));
        Assert.InRange(Screen.Limit, 1, 98);
        Assert.Equal(Screen.Limit, play.leftCnt);
        Assert.Equal(Screen.Score, play.starScore);
        Assert.Equal(FirstStage, Store.Stages.GetBestClearStageNormal());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(7)]
    [InlineData(8)]
    public void Every_stage_comes_to_its_end(int seed)
    {
        Run.Set<RandomSource>(new(seed));
        Phases(20, 20);
        Enter(limit: 25);
        var play = PlayOut();
        Assert.Equal(0, Screen.Limit);
        Assert.Equal(play.result == 1, Store.Stages.GetBestClearStageNormal() == FirstStage);
        Assert.Empty(Errors);
    }

    /// <summary>Nothing falls in, so that a swap makes just the one match that is drawn.</summary>
    [Theory]
    [InlineData("RGRB\nGRBY\nBYPG\nPPYP", 1)]
    [InlineData("RGRR\nGRBY\nBYPG\nPPYP", 0)]
    public void The_stages_report_counts_matches_that_make_no_special(string rows, int plain)
    {
        Level(rows, reds: 50);
        Enter();
        Settle();
        Swap(1, 0, 1, 1);
        Settle();
        Assert.Equal((9, plain), (Screen.Limit, LogManager.GetLogValue().ThreeMatchCount));
    }

    [Fact]
    public void A_stage_without_moves_left_is_lost()
    {
        Phases(500);
        Enter(limit: 12);
        var play = PlayOut();
        Assert.Equal((0, 0, 0), (play.result, play.leftCnt, Screen.Limit));
        Assert.Equal(0, Store.Stages.GetBestClearStageNormal());
    }
}
