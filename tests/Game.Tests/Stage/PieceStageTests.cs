using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Popups;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;

namespace Brambello.Game.Tests.Stage;

/// <summary>Pieces that decide how a stage ends.</summary>
public sealed class PieceStageTests : StageTest
{
    private const int Bucket = 1110, Climber = 2110;

    /// <summary>Both break only after the last move has settled.</summary>
    [Fact]
    public void Buckets_that_the_last_move_fills_win_the_stage()
    {
        var level = LevelText.Read(Blocks, """
            . . G B G . .
            . . B G B . .
            G B R R B G B
            B G B G R G B
            """);
        foreach (int x in new[] { 0, 5 })
            level.Put(TileLayer.Center, x, 0, new BucketTile { index = Bucket, collectBlock = Blocks['R'], collectCount = 3 });
        level.goals = [new CollectObstacleBlockGoal { collect = Bucket, amount = 2 }];
        Add(level);
        Enter(limit: 1);
        Settle();

        Swap(4, 2, 4, 3);

        Assert.Equal((1, 0), (PlayOut().result, Screen.Limit));
    }

    /// <summary>No colours make a move possible there, so the reshuffle takes the chameleon, too.</summary>
    [Fact]
    public void A_reshuffle_that_collects_the_last_chameleon_wins_the_stage()
    {
        Define<UIRegenLevelPopup>();
        var level = LevelText.Read(Blocks, "NG");
        level.goals = [new CollectColorBlockGoal { collect = Blocks['N'], amount = 1 }];
        Add(level);
        Enter();

        Assert.Equal((1, 1), (PlayOut().result, Session.ContinueRegenCount));
    }

    [Fact]
    public void A_climber_at_the_top_loses_the_stage()
    {
        var level = LevelText.Read(Blocks, "rrrrrrrrr\nrrrrrrrrr");
        level.goals = [new CollectColorBlockGoal { collect = Blocks['R'], amount = 500 }];
        level.Refill(BlockColor.Red, BlockColor.Green, BlockColor.Blue, BlockColor.Yellow, BlockColor.Purple);
        level.spawnerGroups[2] = [0];
        level.spawners.Add(new ClimbLevelSpawner { groupID = 2, blockID = Climber, isStarted = true });
        Add(level);
        Enter(limit: 99);

        Assert.Equal(0, PlayOut().result);
        Assert.InRange(Screen.Limit, 1, 97);
        Assert.IsType<ClimbHeadBlock>(Board.GetTile(TileLayer.Upper, 0, 0));
        Assert.Equal(StageState.Finished, Session.CurrentStageState);
    }
}
