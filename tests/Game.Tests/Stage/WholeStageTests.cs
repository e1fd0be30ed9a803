using Brambello.Engine.Hosting;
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

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(7)]
    [InlineData(8)]
    [InlineData(9)]
    [InlineData(10)]
    [InlineData(11)]
    [InlineData(12)]
    [InlineData(13)]
    [InlineData(14)]
    [InlineData(15)]
    [InlineData(16)]
    [InlineData(17)]
    [InlineData(18)]
    [InlineData(19)]
    [InlineData(20)]
    [InlineData(21)]
    [InlineData(22)]
    [InlineData(23)]
    [InlineData(24)]
    [InlineData(25)]
    [InlineData(26)]
    [InlineData(27)]
    [InlineData(28)]
    [InlineData(29)]
    [InlineData(30)]
    [InlineData(31)]
    [InlineData(32)]
    [InlineData(33)]
    [InlineData(34)]
    [InlineData(35)]
    [InlineData(36)]
    [InlineData(37)]
    [InlineData(38)]
    [InlineData(39)]
    [InlineData(40)]
    [InlineData(41)]
    [InlineData(42)]
    [InlineData(43)]
    [InlineData(44)]
    [InlineData(45)]
    [InlineData(46)]
    [InlineData(47)]
    [InlineData(48)]
    [InlineData(49)]
    [InlineData(50)]
    [InlineData(51)]
    [InlineData(52)]
    [InlineData(53)]
    [InlineData(54)]
    [InlineData(55)]
    [InlineData(56)]
    [InlineData(57)]
    [InlineData(58)]
    [InlineData(59)]
    [InlineData(60)]
    [InlineData(61)]
    [InlineData(62)]
    [InlineData(63)]
    [InlineData(64)]
    [InlineData(65)]
    [InlineData(66)]
    [InlineData(67)]
    [InlineData(68)]
    [InlineData(69)]
    [InlineData(70)]
    [InlineData(71)]
    [InlineData(72)]
    [InlineData(73)]
    [InlineData(74)]
    [InlineData(75)]
    [InlineData(76)]
    [InlineData(77)]
    [InlineData(78)]
    [InlineData(79)]
    [InlineData(80)]
    public void EveryStageComesToItsEnd(int seed)
    {
        Run.Set<RandomSource>(new(seed));
        Phases(20, 20);
        Enter(limit: 25);
        var play = PlayOut();
        Assert.Equal(0, Screen.Limit);
        Assert.Equal(play.result == 1, Store.Stages.GetBestClearStageNormal() == FirstStage);
        Assert.Empty(Errors);
        File.AppendAllText("/tmp/dbg.txt", $"{seed} {play.result} {play.leftCnt} {play.starScore} {World.Clock.Now:f1}\n");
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
