/*
 * Plays moves on small hand-written boards and compares the settled board, score, sounds and stage
 * calls with results worked out by hand. Begin attaches the listeners behind Events and SettledAs;
 * Move, or Drag with a later Settle, then runs the turn. Tests of plain falling use Open and start
 * gravity themselves. Blocks with unusual traits are added before Read turns letters into a level,
 * and coordinates are column first, then row from the top.
 */
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

public sealed class TurnTests : TurnTest
{
    /// <summary>
    /// Swapping P at (1, 0) with Y at (2, 0) puts three P into column 2. Once they are gone,
    /// neighbours slide into the gap and four Y meet, which leaves h at (3, 1): 25 - 7 + 1 = 19
    /// pieces.
    /// </summary>
    private const string Cascade = """
        RPYYR
        BBPYY
        RGPGY
        GGBPR
        GBRYB
        """;

    [Fact]
    public void A_move_sets_off_a_cascade()
    {
        Begin(Cascade);
        Drag(1, 0, 2, 0);
        Assert.Equal(9, Stage.CurrentLimit);
        double begun = SceneWorld.Clock.Now;
        Settle();

        Assert.Equal(1.14, SceneWorld.Clock.Now - begun, 0.1);
        SettledAs("""
            .....
            BR.hR
            RGBGY
            GGBPR
            GBRYB
            """);
        // Ten a piece: 30 for three P and 40 for four Y. The compliment calls carry 3 + 4 = 7,
        // while the turn number, the compliment and the end check count the whole cascade once.
        Assert.Equal(70, Stage.CurrentScore.score);
        Assert.Equal(["start True", "end True", "post True"], Events);
        Assert.Equal(["UpdateCompliment 7", "UpdateCompliment 7"], Stage.Calls.Where(call => call.StartsWith("UpdateCompliment")));
        Assert.Equal(1, Board.CurrentTurnAccumulNumber);
        Assert.Equal(1, Stage.Count("ShowCompliment"));
        Assert.Equal(1, Stage.Count("CheckEndGame"));
        Assert.Equal(["Matches 1"], Services.Shown.Where(shown => shown.StartsWith("Matches")));
    }

    [Fact]
    public void Each_move_is_praised_for_itself()
    {
        Begin("RRGR\nBYBB");
        Move(3, 0, 2, 0);
        Move(0, 1, 1, 1);
        Assert.Equal(["UpdateCompliment 3", "UpdateCompliment 3"], Stage.Calls.Where(static call => call.StartsWith("UpdateCompliment")));
    }

    [Fact]
    public void Matches_sound_higher_through_a_cascade()
    {
        // The swap completes three R in column 0. When they clear, G falls from (0, 0) to (0, 3)
        // and completes G G G, so the second match comes three pieces into the turn and sounds as
        // Match(3).
        Begin("""
            GBY
            RYB
            RBY
            GRG
            """);
        Move(0, 3, 1, 3);

        Assert.Equal([BoardSounds.Match(0), BoardSounds.Match(3)],
            Services.Sounds.Where(static sound => sound < BoardSounds.Missile && sound > BoardSounds.AwardBonus));
        Assert.True(BoardSounds.Match(0) < BoardSounds.Match(3));
        Assert.Equal(BoardSounds.Match(99), BoardSounds.Match(100));
    }

    /// <summary>The stronger shape takes a piece that two of them share; a special comes where the finger led it, unless a piece had a shield.</summary>
    [Theory]
    [InlineData("GBYPG/RRBGY/RYRBP/GRPYB", "1 3 1 2", "..YPG/.BBGY/GmRBP/GYPYB", 40)]
    [InlineData("GYBPG/RBRRY/GRYBP/YPGYB", "1 2 1 1", ".Y..G/GhBPY/GBYBP/YPGYB", 40)]
    [InlineData("G Y B P G/R B R1 R Y/G R Y B P/Y P G Y B", "1 2 1 1", ". . B . G/G Y R P Y/G B Y B P/Y P G Y B", 30)]
    public void Matches_become_specials(string start, string drag, string end, int score)
    {
        // First row: R at (1, 2) belongs to a line of three and a square of four. The square wins
        // and leaves m there, while the line's third R stays at (2, 2); 4 x 10 = 40. Second row:
        // four R leave h where the drag ended. Third row: R1 loses its shield instead of clearing,
        // so no special comes and three pieces score 30.
        Begin(start.Replace('/', '\n'));
        int[] cells = [.. drag.Split(' ').Select(int.Parse)];
        Move(cells[0], cells[1], cells[2], cells[3]);

        SettledAs(end.Replace('/', '\n'));
        Assert.Equal(score, Stage.CurrentScore.score);
    }

    [Fact]
    public void A_match_hits_what_lies_under_and_beside_it()
    {
        Blocks.Add('C', TestBlocks.Obstacle(steps: 3, score: 30));
        Blocks.Add('j', TestBlocks.Cover(score: 20) with { layer = TileLayer.Lower });
        Begin(Read("""
            G B Y O P
            B R C G Y
            R B R R G
            Y G O B O
            """).Put(Blocks, TileLayer.Lower, """
            .....
            .....
            j..j.
            .....
            """));
        // Four R line up in row 2. Both j below them go, and C loses one of three steps but holds
        // its place, so B fills the gap under it from the side. The score is 4 x 10 + 2 x 20; C,
        // still standing, adds nothing of its 30.
        Move(1, 1, 1, 2);

        SettledAs("""
            . . Y . P
            G B C2 O Y
            B h B G G
            Y G O B O
            """);
        Shows(".....\n.....\n.....\n.....", TileLayer.Lower);
        Assert.Equal(80, Stage.CurrentScore.score);
        Assert.Contains("UpdateCompliment 6", Stage.Calls);
    }

    /// <summary>R is the only piece. X is fixed; walls stand as "Row 1 0" below a cell or "Column 1 0" at its right.</summary>
    [Theory]
    [InlineData(".R./...", "Row 1 0", 0, 1)]
    [InlineData("#R./...", "Row 1 0", 2, 1)]
    [InlineData("#R#/...", "Row 1 0", 1, 0)]
    [InlineData(".R./.X.", "", 0, 1)]
    [InlineData(".R./.X.", "Column 0 0", 2, 1)]
    [InlineData(".R./.X.", "Column 0 0,Column 1 0", 1, 0)]
    [InlineData(".R./.X.", "Column 0 1,Row 0 0", 2, 1)]
    public void A_piece_slides_round_walls_and_corners(string rows, string walls, int x, int y)
    {
        Blocks.Add('X', TestBlocks.Obstacle());
        var level = Read(rows.Replace('/', '\n'));
        // Without RemoveEmptyEntries an empty wall list would give one empty entry, and Enum.Parse
        // would throw on it.
        foreach (string[] wall in walls.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(static wall => wall.Split(' ')))
            level.Wall(Blocks, Enum.Parse<TileLayer>(wall[0]), int.Parse(wall[1]), int.Parse(wall[2]));
        Open(level);
        var piece = Piece(1, 0);
        Board.StartApplyGravityWaitAsync();
        Settle();

        // With the way down closed, the lower left cell is preferred to the lower right. A # or a
        // wall beside the piece shuts that side; in the last case the walls below (0, 0) and right
        // of (0, 1) shut the left corner together.
        Assert.Equal((x, y), (piece.mX, piece.mY));
        Assert.Same(piece, Piece(x, y));
        Assert.Equal(Board.GetTilePos(x, y), piece.Node.Position);
        Assert.Equal(0, piece.Node.LocalAngles.Z, 0.01f);
    }

    /// <summary>Only a column that no colour comes into takes pieces from the side.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_column_that_refills_takes_nothing_from_the_side(bool refills)
    {
        var level = Read("R.#\n#..");
        level.spawnerGroups[1] = [1];
        // Both spawners feed column 1, so (1, 0) is filled either way. With the colour spawner R
        // stays at (0, 0); with the one that names a fixed block it slides to (1, 1).
        level.spawners.Add(refills ? new ColorLevelSpawner { groupID = 1 } : new AssignmentLevelSpawner
        {
            groupID = 1,
            blockID = Blocks['G'],
            maxSpawnCount = 9,
            activityLimitCount = 9,
        });
        Open(level);
        var piece = Piece(0, 0);
        Board.StartApplyGravityWaitAsync();
        Settle();

        Assert.Equal(refills ? (0, 0) : (1, 1), (piece.mX, piece.mY));
        Assert.NotNull(Piece(1, 0));
    }

    /// <summary>Covers that survive keep their pieces out of the special; they are hit again and again until it stands.</summary>
    [Fact]
    public void Covered_matches_end_in_a_settled_board()
    {
        Blocks.Add('i', TestBlocks.Cover(steps: 3));
        Begin(Read("""
            GBYPG
            RRRRB
            YPGYh
            """).Put(Blocks, TileLayer.Upper, """
            .....
            iiii.
            .....
            """));
        // No move starts this: RRRR already lies in row 1, so the events carry False, and all the
        // hits on the covers together raise them once.
        Settle();

        SettledAs("""
            ....G
            GBYPB
            YPGYh
            """);
        Assert.Equal(200, Stage.CurrentScore.score);
        Assert.Equal(["start False", "end False", "post False"], Events);
    }

    /// <summary>A cover that lets a match be seen but not hit would be found for ever.</summary>
    [Fact]
    public void A_match_that_changes_nothing_is_none()
    {
        Blocks.Add('i', TestBlocks.Cover() with { overlapExplodeMatch = BlockColor.None });
        Begin(Read("""
            GGBGY
            RRRRB
            YPGYh
            """).Put(Blocks, TileLayer.Upper, """
            .....
            iiii.
            .....
            """));
        Seconds(1.7);
        Assert.Empty(Events);
        Assert.Equal(1, Stage.Count("SuggestedMatch"));
        Move(2, 0, 3, 0);

        SettledAs("""
            ...BY
            RRRRB
            YPGYh
            """);
        Assert.Equal(1, Board.CurrentTurnAccumulNumber);
    }

    /// <summary>A colour that changes after the move gets a pass of its own, which is no move.</summary>
    [Fact]
    public void A_piece_may_reserve_one_more_pass()
    {
        Blocks.Add('N', TestBlocks.Colour(BlockColor.None) with { sub = BlockSubType.ColorChange });
        Blocks.Add('W', TestBlocks.Colour(BlockColor.White));
        Blocks.Add('K', TestBlocks.Colour(BlockColor.Black));
        // N replaces the B at (4, 4), which the cascade leaves alone. White and black occur
        // nowhere else on the board, so the changed colour can't make a match of its own.
        var level = Read(Cascade.Replace("GBRYB", "GBRYN"));
        level.availableColors = [BlockColor.White, BlockColor.Black];
        Begin(level);
        Move(1, 0, 2, 0);

        Assert.Equal(["start True", "end True", "post True", "start False", "end False", "post False"], Events);
        Assert.Equal(1, Board.CurrentTurnAccumulNumber);
        Assert.Equal(1, Stage.Count("ShowCompliment"));
        Assert.Equal(1, Stage.Count("CheckEndGame"));
    }

    /// <summary>While the award bonus is skipped all falls at once, and every piece stands where it belongs.</summary>
    [Fact]
    public void A_skipped_bonus_leaves_no_piece_on_its_way()
    {
        Begin(Read("RGB\nGBR\n..h").Refill());
        Board.AddPBCondition(PBCondiType.Awarding | PBCondiType.AwardSkiped);
        // No frame runs between this call and the checks, so the columns with a hole in row 2 must
        // have dropped and refilled when it returns.
        Board.ApplyGravitySync();

        Assert.False(Board.CurrentlyRearranging);
        for (int y = 0; y < 3; y++)
            for (int x = 0; x < 3; x++)
                Assert.Equal(Board.GetTilePos(x, y), Piece(x, y).Node.Position);
    }

    /// <summary>Whoever waits for a settled board waits past cascades, and goes on when the board goes.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Others_can_wait_for_a_settled_board(bool closes)
    {
        Begin(Cascade);
        Drag(1, 0, 2, 0);
        float waited = -1;
        // Started on the stage's scroller, not on the board, so that it can still report once the
        // board's node is destroyed. -1 means no report yet.
        Stage.CurrentScroller!.Start(PuzzleYieldInstruction.WaitWhileApplyGravitySync(Board, seconds => waited = seconds));
        Seconds(0.5);
        Assert.Equal(-1, waited);
        if (closes)
            Board.Node.Destroy();
        for (int i = 0; i < 120; i++)
            SceneWorld.Frame(1 / 60.0);

        Assert.Equal(closes ? 0.53f : 1.14f, waited, 0.06f);
    }
}
