/*
 * Checks the reshuffle that gives a board without a move new colours, and the same work done as a
 * booster. OpenStuck brings a board without a move past its opening; Reshuffle starts the work,
 * gives it a second and makes sure that both busy flags are off again. The tests then compare the
 * pieces with those from before and count in ended how often the callback came.
 */
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

public sealed class ReshuffleTests : BoardTest
{
    private const string Stuck = """
        R G B Y
        G R Y B
        B Y G R
        Y B R G
        """;

    private int ended;

    /// <summary>Opens a board without a move, which the start of a game would reshuffle.</summary>
    private PuzzleBoard OpenStuck(Level? level = null)
    {
        level ??= Read(Stuck);
        var colors = level.availableColors;
        // The board holds no brown, so the opening has no colour to work with and leaves it stuck.
        // The real colours must be back before the reshuffle, which draws on them.
        level.availableColors = [BlockColor.Brown];
        var board = Open(level);
        board.CurrentLevel!.availableColors = colors;
        Assert.True(board.IsNeedRegenLevel());
        return board;
    }

    private void Reshuffle(bool isBooster = false)
    {
        Board.OnStartRegenLevel(() => ended++, isBooster, 0);
        Seconds(1);
        Assert.False(Board.IsLevelRegening || Board.CurrentlyRearranging);
    }

    [Fact]
    public void Blocks_get_new_colours_until_a_move_is_possible()
    {
        var board = OpenStuck();

        Reshuffle();

        Assert.Equal(1, ended);
        Assert.False(board.IsNeedRegenLevel());
        Assert.False(board.IsDetectMatches());
        // Pieces move about during a reshuffle, so each must be back exactly on its own cell, not
        // just near it.
        Assert.All(board.CenterLayer!, (tile, i) => Assert.Equal(board.GetTilePos(i % 4, i / 4), tile!.Node.Position));
    }

    [Fact]
    public void A_board_with_a_move_is_left_alone()
    {
        Open("RRGR\nGBYB");
        var pieces = Board.CenterLayer!.ToArray();

        // A move is there: the G and R at the end of the first row change places and make three
        // reds. The callback still comes, but the pieces stay the same objects.
        Reshuffle();
        Assert.Equal(pieces, Board.CenterLayer!);
        // A booster reshuffles even then, and it puts new pieces in place of the old ones.
        Reshuffle(isBooster: true);

        Assert.Equal(2, ended);
        Assert.DoesNotContain(Board.CenterLayer!, pieces.Contains);
        Assert.False(Board.IsNeedRegenLevel());
    }

    [Fact]
    public void Only_free_blocks_of_the_levels_colours_change()
    {
        Blocks.Add('C', TestBlocks.Obstacle());
        Blocks.Add('K', TestBlocks.Cover());
        var level = Read("""
            R2 G B Y P
            G R Y B h
            B Y G R C
            Y B R G .
            """).Put(Blocks, TileLayer.Upper, """
            . . . . .
            . . . . .
            K . . . .
            . . . . .
            """);
        Open(level);
        var before = Board.CenterLayer!.ToArray();

        Reshuffle(isBooster: true);

        // Kept are P, whose colour isn't among the level's, h, the block under K, the crate C and
        // the empty cell, which is null before and after.
        int[] kept = [4, 9, 10, 14, 19];
        for (int i = 0; i < before.Length; i++)
            Assert.Equal(kept.Contains(i), before[i] == Board.CenterLayer![i]);
        // The block at 0,0 is a new one, yet it carries on the two shields of the old.
        Assert.Equal(2, Piece(0, 0).CurrentShield);
    }

    /// <summary>Then they are collected: a goal may ask for all of them, and no new ones fall in.</summary>
    [Theory]
    [InlineData("N G", false)]
    [InlineData("N G B Y\nG R Y B\nB Y G R\nY B R G", true)]
    public void Changing_blocks_change_only_when_nothing_else_helps(string rows, bool isKept)
    {
        Blocks.Add('N', TestBlocks.Colour(BlockColor.None) with { sub = BlockSubType.ColorChange });
        // Two cells can't make three in a row whatever their colours, so N has to go. On the
        // larger board new colours for the others are enough, and N stays.
        var level = Read(rows);
        level.goals = [new CollectColorBlockGoal { collect = Blocks['N'], amount = 1 }];
        OpenStuck(level);
        CountGoals();
        ((ColorChangeBlock)Piece(0, 0)).SetColor(BlockColor.Red);

        Reshuffle();
        Board.OnEndRegenLevel();

        Assert.Equal(1, ended);
        Assert.Equal(isKept, Piece(0, 0) is ColorChangeBlock);
        Assert.Equal((!isKept, isKept ? 0 : 1), (Stage.IsGoalsComplete(), Stage.Count("CheckEndGame")));
        Board.GetEvent<LevelRearrangePostEvent>()!.Raise(true);
        // Raised by hand, the event marks the board as rearranging only where N was kept and the
        // goal is still open.
        Assert.Equal(isKept, Board.CurrentlyRearranging);
    }

    [Fact]
    public void A_stopped_reshuffle_lets_the_board_go()
    {
        OpenStuck();
        Board.OnStartRegenLevel(() => ended++, false, 0);
        // The rearranging begins some frames after the start. Stopping has to be tried in the
        // middle of it, so the test waits for the flag, for sixty frames at most.
        for (int i = 0; i < 60 && !Board.CurrentlyRearranging; i++)
            Frame();
        Assert.True(Board.CurrentlyRearranging && Board.IsLevelRegening);

        Board.OnStopRegenLevel();

        Assert.False(Board.CurrentlyRearranging || Board.IsLevelRegening);
        Seconds(1);
        // Even a second later the callback has not come: a stopped reshuffle doesn't report an
        // end.
        Assert.Equal(0, ended);
    }

    /// <summary>However late the finger comes, the pieces end in their cells.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void It_waits_for_a_move_that_has_just_begun(int frames)
    {
        Play("GRYB\nRGRY\nBYBG");
        // The reshuffle is asked for first and the finger comes after it, so a swap and the
        // exchange of pieces compete for the same cells.
        Board.OnStartRegenLevel(null, true, 0);
        Press(0, 0);
        for (int i = 0; i < frames; i++)
            Frame();
        MoveTo(1, 0);
        Seconds(1);

        Assert.All(Board.CenterLayer!, tile => Assert.Equal(Board.GetTilePos(tile!.mX, tile.mY), tile.Node.Position));
    }
}
