/*
 * Checks in which order MissionBlockGuide offers targets, and what two swapped missiles then do. A
 * test opens a small board through Play, which also starts the counting of goals, and may wear
 * crates down by hand. It then reads the order as text from Targets, or makes a move and looks at
 * the score and the crates left.
 */
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Pieces.Specials;

/// <summary>What missiles choose, and how they hit it.</summary>
public sealed class MissileTests : TurnTest
{
    /// <summary>
    /// Cells count from 0,0 at the top left: crates stand at 1,1, 4,1 and 1,3, the missiles at 2,2
    /// and 3,2.
    /// </summary>
    private const string Crates = """
        RBGYP
        GCRBC
        BRmmG
        PCYRB
        """;

    public MissileTests()
    {
        Blocks.Add('C', TestBlocks.Obstacle(steps: 3, score: 30));
        Blocks.Add('F', TestBlocks.Obstacle(steps: 3, score: 30));
        Blocks.Add('I', TestBlocks.Cover());
        Blocks.Add('q', TestBlocks.Cover() with { sub = BlockSubType.ClimbHead });
        Blocks.Add('N', TestBlocks.Obstacle(sub: BlockSubType.GoalCollect) with { nearExplodeMatch = BlockColor.None, destructCheck = 0 });
    }

    private void Play(string rows, char goal, string covers = ".")
    {
        // Covers fill row by row and may stop early: ".........I" is padded to 20 cells and puts
        // ice on 4,1 alone. This fits boards of five by four.
        var level = Read(rows).Put(Blocks, TileLayer.Upper, covers.PadRight(20, '.').Chunk(5).Aggregate("", (all, row) => all + new string(row) + "\n"));
        level.goals = [new CollectObstacleBlockGoal { collect = Blocks[goal], amount = 9 }];
        Begin(level);
        CountGoals();
    }

    private string Targets(int count) =>
        string.Join(' ', new MissionBlockGuide().FoundTargetBlock(Board, count)
            .Select(tile => $"{tile.mX},{tile.mY}{(tile.LayerType == TileLayer.Upper ? "+" : "")}"));

    /// <summary>Crates with one step and with two steps to go, then one below ice, then anything.</summary>
    [Fact]
    public void The_fewest_hits_come_first()
    {
        Play(Crates, 'C', ".........I");
        Piece(1, 1).MoveNextTransition(1);
        Piece(4, 1).MoveNextTransition(2);

        Assert.Equal("1,1", Targets(1));
        Assert.Equal("1,1 1,3", Targets(2));
        Assert.Equal("1,1 1,3 4,1+", Targets(3));
        Assert.StartsWith("1,1 1,3 4,1+ ", Targets(4));
        // Twenty cells less the two missiles leave 18, so asking for more than there is just gives
        // a shorter list.
        Assert.Equal(18, Targets(20).Split(' ').Length);
    }

    [Fact]
    public void Climbers_come_before_goals()
    {
        Play(Crates, 'C', "....q");
        Assert.Equal("4,0+", Targets(1));
    }

    /// <summary>What has to sink gets its way cleared; other obstacles come first all the same.</summary>
    [Theory]
    [InlineData("RBGYP/GRNBR/BRRGG/PCYRB", "1,3 2,2")]
    [InlineData("RBGYP/GRNBR/BRFGG/PBYRB", "2,2")]
    public void Blocks_that_sink_get_their_way_cleared(string rows, string targets)
    {
        // N stands at 2,1. In the first board the crate at 1,3 precedes the red at 2,2 below N; in
        // the second the obstacle itself is at 2,2.
        Play(rows.Replace('/', '\n'), 'N');
        Assert.Equal(targets, Targets(targets.Split(' ').Length));
    }

    /// <summary>The second chooses when the first has hit: both go for the crate that was nearest to its end.</summary>
    [Fact]
    public void Two_missiles_choose_one_after_the_other()
    {
        Play(Crates, 'C', ".........I");
        Piece(1, 1).MoveNextTransition(1);
        Move(2, 2, 3, 2);

        // Each missile scores 50 and a destroyed crate 30, so exactly one crate has gone.
        Assert.Equal(2 * 50 + 30, Stage.CurrentScore.score);
        Assert.Equal(1, ((ObstacleBlock)Piece(1, 3)).CurrentTransStep);
        Assert.Equal(1, Board.CurrentTurnAccumulNumber);
    }

    [Fact]
    public void Without_a_target_a_missile_goes_off_where_it_is()
    {
        Begin("m#");
        Tap(0, 0);
        Settle();
        SettledAs(".#");
    }
}
