using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Pieces.Obstacles;

public sealed class BucketTests : TurnTest
{
    private BucketBlock First => (BucketBlock)Piece(0, 0);

    private BucketBlock Second => (BucketBlock)Piece(5, 0);

    private void AddBucket(BlockData clone)
    {
        Blocks.Add('X', clone);
        Blocks.Add('U', TestBlocks.Obstacle(sub: BlockSubType.Bucket, score: 500) with
        {
            destructCheck = 0,
            nearExplodeMatch = BlockColor.None,
            size = [2, 2],
            cloneBlockID = Blocks['X'],
        });
    }

    private BucketTile Wants(char block, int count, int order = 0) =>
        new() { index = Blocks['U'], collectBlock = Blocks[block], collectCount = count, collectOrder = order };

    /// <summary>Two buckets in the upper corners.</summary>
    private void Begin(BucketTile first, BucketTile second) => Begin(Read("""
        . . R G B . .
        . . G B R . .
        R G B R G B Y
        G R G B Y G B
        B Y R R B Y G
        """).Put(TileLayer.Center, 0, 0, first).Put(TileLayer.Center, 5, 0, second));

    private void Destroy(int x, int y) => Board.ExplodeTileNonRecursive(Piece(x, y), true, true);

    [Theory]
    [InlineData(0, 'R', 0, 'R', 1, 1)]
    [InlineData(1, 'R', 2, 'R', 1, 4)]
    [InlineData(2, 'R', 1, 'R', 4, 1)]
    [InlineData(1, 'R', 2, 'B', 1, 3)]
    public void They_collect_together_or_one_after_the_other(int firstOrder, char firstWants, int secondOrder, char secondWants, int firstLeft, int secondLeft)
    {
        AddBucket(TestBlocks.Obstacle());
        Begin(Wants(firstWants, 4, firstOrder), Wants(secondWants, 4, secondOrder));

        foreach (var (x, y) in new[] { (2, 0), (4, 0), (4, 1), (3, 2) })
            Destroy(x, y);

        Assert.Equal((firstLeft, secondLeft), (First.CollectCount, Second.CollectCount));
    }

    [Fact]
    public void The_next_one_of_a_group_takes_over_when_one_is_full()
    {
        AddBucket(TestBlocks.Obstacle());
        Begin(Wants('R', 1, order: 1), Wants('R', 3, order: 2));
        Destroy(2, 0);
        Assert.Equal((0, 3), (First.CollectCount, Second.CollectCount));
        Destroy(4, 1);
        Assert.Equal((0, 2), (First.CollectCount, Second.CollectCount));
    }

    [Fact]
    public void The_board_waits_for_icons_that_set_off_one_by_one()
    {
        AddBucket(TestBlocks.Obstacle());
        Begin(Wants('R', 3), Wants('Y', 9));
        Stage.Flights = [];
        for (int i = 0; i < 3; i++)
        {
            Destroy(2, 0);
            Board.CreateTileFromIndex(2, 0, Blocks['R'], 0, usePool: true, playSpawn: false);
        }

        Assert.Equal([(false, 0f), (false, 0.1f), (true, 0.2f)], Stage.Flights.Select(flight => (flight.IsLast, flight.Delay)));
        foreach (var flight in Stage.Flights)
        {
            Assert.True(Board.CurrentlyRearranging);
            flight.To.OnCompleteGoalMovement(flight.IsLast);
        }

        Assert.False(Board.CurrentlyRearranging);
        Board.LoadLevel(1);
        Stage.Flights[0].To.OnCompleteGoalMovement(true);
        Assert.False(Board.CurrentlyRearranging);
    }

    /// <summary>They lie on top of each other by then.</summary>
    [Fact]
    public void The_icons_of_a_special_match_set_off_one_by_one()
    {
        AddBucket(TestBlocks.Obstacle());
        Begin(Read("""
            . . B G R G B
            . . R R G R G
            G B G B G B G
            """).Put(TileLayer.Center, 0, 0, Wants('R', 9)));
        Stage.Flights = [];

        Drag(4, 0, 4, 1);
        Seconds(0.5);

        Assert.Equal([0, 0.1f, 0.2f, 0.3f], Stage.Flights.Select(flight => flight.Delay));
    }

    /// <summary>The player can't go on between the breaks, and what they leave falls.</summary>
    [Fact]
    public void Full_ones_break_one_after_the_other()
    {
        AddBucket(TestBlocks.Colour(BlockColor.Orange));
        Begin(Field(Wants('R', 3), Wants('R', 3)));
        string[] first = [];
        Board.GetEvent<DestroyTileEvent>()!.Add(tile =>
        {
            if (tile == First)
                first = [.. Events];
        });

        Move(4, 2, 4, 3);

        Assert.Equal(["start True", "end True", "post True"], first);
        Assert.Equal(["start False", "end False", "post False", "start False", "end False", "post False"], Events.Skip(3));
        SettledAs("""
            . . . . . . .
            X . G B G X .
            G B B G B G B
            B G B G B G B
            """);
        Assert.Equal(30 + 2 * 500, Stage.CurrentScore.score);
    }

    /// <summary>That counts as a move.</summary>
    [Fact]
    public void An_explosive_clone_goes_off_at_once()
    {
        AddBucket(TestBlocks.Special(BlockSubType.SmallBomb, rule: 0, range: 2) with { genExplodeCheck = 1 });
        Begin(Field(Wants('R', 3), Wants('R', 9)));

        Move(4, 2, 4, 3);

        Assert.Equal(["start True", "end True", "post True", "start True", "end True", "post True"], Events);
        SettledAs("""
            . . . . . U U
            . . . B G U U
            . G B G B G B
            B G B G B G B
            """);
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(3, 0)]
    public void A_restored_one_goes_on(int collected, int left)
    {
        AddBucket(TestBlocks.Obstacle());
        Begin(Field(Wants('R', 3), Wants('R', 9)));
        foreach (var (x, y) in new[] { (2, 2), (3, 2), (4, 3) }.Take(collected))
            Destroy(x, y);
        Resume();

        Assert.Equal((left, 9 - collected), (First.CollectCount, Second.CollectCount));
        Board.OnLevelWasRearranged(true);
        Settle();
        Assert.Equal(left == 0 ? 'X' : 'U', Blocks.Letter(Board.GetTile(TileLayer.Center, 0, 0)!.BlockID));
    }

    /// <summary>Three reds come together when the lower one is drawn up.</summary>
    private Level Field(BucketTile first, BucketTile second) => Read("""
        . . G B G . .
        . . B G B . .
        G B R R B G B
        B G B G R G B
        """).Put(TileLayer.Center, 0, 0, first).Put(TileLayer.Center, 5, 0, second);
}
