using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Pieces.Obstacles;

public sealed class ClimberTests : BoardTest
{
    private const double Entrance = 2.3;

    private const string Field = """
        R G B
        G B R
        B R G
        R R B
        """;

    public ClimberTests()
    {
        var piece = TestBlocks.Cover() with { moveCheck = 1, transitionStep = 1 };
        Blocks.Add('T', piece with { sub = BlockSubType.ClimbTail, score = 0 });
        Blocks.Add('H', piece with { sub = BlockSubType.ClimbHead, intervalTurn = 2, refID = Blocks['T'], score = 300 });
    }

    /// <summary>A spawner that sends climbers up these columns.</summary>
    private Level With(string rows, int wave = 1, int most = 1, int every = 2, bool now = true, params int[] columns)
    {
        var level = Read(rows);
        level.spawnerGroups[1] = [.. columns];
        level.spawners.Add(new ClimbLevelSpawner
        {
            groupID = 1,
            blockID = Blocks['H'],
            spawnTileCount = wave,
            activityLimitCount = most,
            spawnTurnCount = every,
            isStarted = now,
        });
        return level;
    }

    /// <summary>The end of a move, as if the player had made one elsewhere.</summary>
    private void EndMove()
    {
        Board.Start(Board.ApplyGravityAsync(isPerformMove: true, 0));
        Settle();
        Seconds(0.6);
        Settle();
    }

    private string Column(int x) => string.Concat(Enumerable.Range(0, Board.CurrentLevel!.height).Select(y => Letter(Board.GetTile(TileLayer.Upper, x, y))));

    private char Letter(Tile? tile) => tile is null ? '.' : Blocks.Letter(tile.BlockID);

    [Fact]
    public void It_climbs_every_other_move_until_the_stage_is_lost()
    {
        Play(With(Field, columns: 1));
        Assert.Equal("TTTH", Column(1));
        EndMove(); // it is still on its way in
        Seconds(Entrance);

        var seen = new List<string>();
        for (int move = 1; move <= 6; move++)
        {
            Assert.Equal(0, Stage.Count("LoseGame"));
            EndMove();
            seen.Add(Column(1));
        }

        Assert.Equal(["TTTH", "TTH.", "TTH.", "TH..", "TH..", "H..."], seen);
        Assert.Equal(1, Stage.Count("LoseGame 1.25"));
        Board.ExplodeTile(false, Piece(1, 0, TileLayer.Upper));
        EndMove();
        Assert.Equal("H...", Column(1));
        Assert.Equal(1, Stage.Count("LoseGame 0"));
    }

    /// <summary>Pieces below the rope can be moved. The next wave comes when its time has come again.</summary>
    [Fact]
    public void A_match_below_its_rope_takes_it_along()
    {
        Play(With("""
            R G B G
            B R G B
            B G R R
            R G B G
            """, every: 3, columns: 1));
        Seconds(Entrance);

        Drag(1, 1, 1, 2);
        Settle();

        Assert.Equal("....", Column(1));
        Assert.Equal(2 * 10 + 300, Stage.CurrentScore.score);
        EndMove();
        Assert.Equal("....", Column(1));
        EndMove();
        Assert.Equal("TTTH", Column(1));
    }

    [Fact]
    public void A_match_of_four_below_its_rope_leaves_its_special()
    {
        Play(With("""
            R G B
            B G R
            G R B
            B G R
            R B G
            """, columns: 1));
        Seconds(Entrance);

        Drag(0, 2, 1, 2);
        Settle();

        Assert.Equal(".....", Column(1));
        Assert.Equal('v', Letter(Piece(1, 3)));
    }

    [Theory]
    [InlineData("R\nG\nB\nG", "TTTH")]
    [InlineData("#\nG\nB\n#", ".TH.")]
    [InlineData("R\n#\nB\nG", "....")]
    [InlineData("#\n#\nB\n#", "....")]
    [InlineData("R\nX\nB\nG", "....")]
    [InlineData("R\nC\nB\nG", "TTTH")]
    public void It_needs_a_free_column(string rows, string expected)
    {
        Blocks.Add('C', TestBlocks.Obstacle());
        Blocks.Add('X', TestBlocks.Obstacle() with { destructCheck = 0 });
        Open(With(rows, columns: 0));
        Assert.Equal(expected, Column(0));
    }

    [Fact]
    public void A_wave_waits_for_the_last_climber_of_the_one_before()
    {
        Open(With(Field, wave: 2, most: 2, every: 1, now: false, columns: [0, 1, 2]));
        int Count() => Picture(TileLayer.Upper).Count(letter => letter == 'H');
        Assert.Equal(0, Count());
        EndMove();
        Assert.Equal(2, Count());

        Destroy();
        EndMove();
        Assert.Equal(1, Count());
        Destroy();
        Assert.DoesNotContain('T', Picture(TileLayer.Upper));
        EndMove();
        Assert.Equal(2, Count());

        void Destroy() => Board.ExplodeTile(false, Board.GetLayer(TileLayer.Upper)!.OfType<ClimbTailBlock>().First());
    }

    [Fact]
    public void A_restored_one_climbs_on()
    {
        Play(With(Field, columns: 1));
        Seconds(Entrance);
        EndMove();
        EndMove();
        Resume();
        Assert.Equal("TTH.", Column(1));
        EndMove();
        EndMove();
        Assert.Equal("TH..", Column(1));
        Board.ExplodeTile(false, Piece(1, 0, TileLayer.Upper));
        Assert.Equal("....", Column(1));
    }

    /// <summary>Its shield has saved it from the hit that took its rope.</summary>
    [Fact]
    public void A_restored_one_without_a_rope_knows_its_top()
    {
        Play(With(Field, columns: 1));
        Seconds(Entrance);
        Piece(1, 3, TileLayer.Upper).AddShield(1);
        Board.ExplodeTile(false, Piece(1, 0, TileLayer.Upper));
        Assert.Equal("...H", Column(1));

        Resume();
        EndMove();
        EndMove();
        Assert.Equal("..H.", Column(1));
        Assert.Equal(0, Stage.Count("LoseGame"));
    }
}
