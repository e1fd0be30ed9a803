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
            var level = LevelText.Read(Blocks, string.Join('\n', Enumerable.Repeat("rrrrrrrr", 8))).Refill(BlockColor.Red, BlockColor.Green, BlockColor.Blue, BlockColor.Yellow, BlockColor.Purple);
            (level.id, level.goals) = (i + 1, [new Brambello.Game.Puzzle.Levels.CollectColorBlockGoal { collect = Blocks['R'], amount = reds[i] }]);
            Add(level);
        }
    }

    [Fact]
    public void ATimedStageIsWonOnItsLastBoard()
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

    [Fact]
    public void AStageWithoutMovesLeftIsLost()
    {
        Phases(500);
        Enter(limit: 12);
        var play = PlayOut();
        Assert.Equal((0, 0, 0), (play.result, play.leftCnt, Screen.Limit));
        Assert.Equal(0, Store.Stages.GetBestClearStageNormal());
    }
}
