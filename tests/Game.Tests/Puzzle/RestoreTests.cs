/*
 * Saves a board in mid-play, loads it back and checks that play goes on unchanged. One test
 * follows a fixed board over two moves; the other plays twelve rounds on a board with obstacles, a
 * cover, a hole and a wall. Both keep the same order: settle, save, load, then OnStartGame before
 * the next drag.
 */
using Brambello.Engine.Hosting;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

public sealed class RestoreTests : BoardTest
{
    private const string Cascade = """
        RPYYR
        BBPYY
        RGPGY
        GGBPR
        GBRYB
        """;

    [Fact]
    public void A_board_goes_on_as_it_was_saved()
    {
        Play(Cascade);
        Drag(1, 0, 2, 0);
        Settle();
        string settled = Picture();
        var saved = Save();

        Assert.True(Board.LoadLevelFromCache(saved));
        Assert.Equal(settled, Picture());
        Assert.Equal(1, Board.CurrentTurnAccumulNumber);
        Board.OnStartGame();
        Drag(0, 2, 1, 2);
        Settle();

        Shows("""
            .....
            ...hR
            .RBGY
            RGBPR
            BBRYB
            """);
        // Ten colour pieces went at 10 points each, which with the new h leaves 25 - 10 + 1 = 16.
        // The limit fell from 10 by both moves, the one before the load too.
        Assert.Equal((100, 8), (Stage.CurrentScore.score, Stage.CurrentLimit));
    }

    /// <summary>Many moves with all that a board has: after each, the saved board must play the next one as the first board does.</summary>
    [Fact]
    public void A_rebuilt_board_plays_every_move_alike()
    {
        Blocks.Add('C', TestBlocks.Obstacle(steps: 3));
        Blocks.Add('K', TestBlocks.Cover(steps: 2));
        Blocks.Add('N', TestBlocks.Colour(BlockColor.None) with { sub = BlockSubType.ColorChange });
        Play(Read("""
            r r r r r r
            r r C r r r
            r R3 r N r r
            r r r r C r
            # r r r r r
            r r r r r r
            """).Put(Blocks, TileLayer.Upper, "......\n......\n......\nK.....\n......\n......")
            .Wall(Blocks, TileLayer.Row, 1, 3).Refill());
        Settle();
        for (int move = 0; move < 12; move++)
        {
            var saved = Save();
            int score = Stage.CurrentScore.score;
            string expected = PlayOn(move);
            Assert.True(Stage.CurrentScore.score > score);
            (Stage.CurrentScore.score, Stage.CurrentLimit) = (score, 10);
            // The cache is from before the move, so the same move is played twice. The next round
            // saves this rebuilt board, so any loss would add up.
            Assert.True(Board.LoadLevelFromCache(saved));
            Board.OnStartGame();

            Assert.Equal(expected, PlayOn(move));
        }
    }

    /// <summary>Makes the first possible move, and returns all that followed from it.</summary>
    private string PlayOn(int seed)
    {
        // With the same seed both plays draw alike, and refills can't differ by chance.
        Run.Set<RandomSource>(new(seed));
        Stage.CurrentLimit = 10;
        var swap = Board.CurrentSuggest!.PossibleColorSwaps[0];
        Drag(swap.tileA!.mX, swap.tileA.mY, swap.tileB?.mX ?? swap.tx, swap.tileB?.mY ?? swap.ty);
        Settle();
        return $"{Picture()}\n{Picture(TileLayer.Upper)}\n{Stage.CurrentScore.score} {Board.CurrentTurnAccumulNumber}";
    }
}
