/*
 * Moves a finger over boards frame by frame and checks which swipes become moves, what they cost
 * and what stays in place. Press, MoveTo, Release and Frame make the single steps of a swipe, Move
 * a whole one. The limit begins at 10, so 9 after a swipe means a paid move and 10 means none. The
 * last two tests leave swipes aside: one reads the drag times, the other aims an item in booster
 * mode.
 */
using System.Numerics;
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

public sealed class TouchTests : TurnTest
{
    /// <summary>
    /// Row 0 is the top. Swapping (1, 0) and (2, 0) puts a third P on column 2, the paid move that
    /// several tests use.
    /// </summary>
    private const string Start = """
        RPYYR
        BBPYY
        RGPGY
        GGBPR
        GBRYB
        """;

    /// <summary>Refused moves cost nothing: the pieces come back, or nothing happens at all.</summary>
    [Theory]
    [InlineData(0, 0, 1, 0, "", 1)]
    [InlineData(1, 0, 2, 1, "", 0)]
    [InlineData(1, 0, 2, 0, "Column", 0)]
    [InlineData(1, 0, 3, 0, "Column", 0)]
    public void Refused_moves_cost_nothing(int fromX, int fromY, int toX, int toY, string wall, int sounds)
    {
        // The cases in turn: a swap without a match, a diagonal, and the matching swap with a wall
        // in its way, by a short and a long swipe. Just the first one starts, and is taken back
        // with a sound.
        var level = Read(Start);
        if (wall != "")
            level.Wall(Blocks, Enum.Parse<TileLayer>(wall), fromX, fromY);
        Begin(level);
        var piece = Piece(fromX, fromY);
        double begun = SceneWorld.Clock.Now;
        Move(fromX, fromY, toX, toY);

        // There and back takes 0.16 + 0.12 = 0.28 seconds, the default drag times; the slack
        // allows for whole frames.
        if (sounds > 0)
            Assert.Equal(0.28, SceneWorld.Clock.Now - begun, 0.09);
        Shows(Start);
        Assert.Equal(Board.GetTilePos(fromX, fromY), piece.Node.Position);
        Assert.Equal(10, Stage.CurrentLimit);
        Assert.Equal(sounds, Services.Sounds.Count(sound => sound == BoardSounds.RefusedSwap));
        Assert.Empty(Events);
    }

    /// <summary>
    /// The next frame finds the finger far off. The second swipe begins at the upper edge of its cell, and brushes the one above, where its piece would match.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, 9)]
    [InlineData(2, 1, 50, 10)]
    public void A_quick_swipe_takes_the_neighbour_it_crossed_but_none_that_it_brushed(int fromX, int fromY, float above, int limit)
    {
        Begin(Start);
        Press(fromX, fromY);
        Frame();
        // In the second case, taking the cell above would turn row 1 into BBYYY and cost a move.
        // The neighbour on the right gives BBYPY, no match, so the limit stays at 10.
        SceneWorld.Input.Move(0, SceneWorld.Input.Position - new Vector2(0, above));
        Frame();
        MoveTo(4, 0);
        Frame();

        Assert.Equal(limit, Stage.CurrentLimit);
    }

    [Fact]
    public void Timed_stages_charge_no_move()
    {
        Stage.CurrentStage.limitType = LimitType.Time;
        Begin(Start);
        Move(1, 0, 2, 0);

        Assert.Equal(10, Stage.CurrentLimit);
        // The turn is counted even though no move was charged.
        Assert.Equal(1, Board.CurrentTurnAccumulNumber);
    }

    /// <summary>A colour goes into an empty cell only if it matches there, a special goes off there, and an obstacle only tries.</summary>
    [Theory]
    [InlineData("G.B/YRG/RBR/GYG", 1, 1, 1, 0, 10, "G.B/YRG/RBR/GYG")]
    [InlineData("h#R/BRB/G.G/RYR", 1, 1, 1, 2, 10, "h#R/BRB/G.G/RYR")]
    [InlineData("hRB.R/GBGRB", 3, 1, 3, 0, 10, "hRB.R/GBGRB")]
    [InlineData("YBRR./GYGYR", 4, 1, 4, 0, 9, "YB.../GYGY.")]
    [InlineData("YBv./GYGY", 2, 0, 3, 0, 9, "YB../GYG.")]
    [InlineData("hBGM./GYGYB", 3, 0, 4, 0, 10, "hBGM./GYGYB")]
    public void Pieces_move_into_empty_cells_to_some_end(string start, int fromX, int fromY, int toX, int toY, int limit, string end)
    {
        Blocks.Add('M', TestBlocks.Obstacle() with { moveCheck = 1 });
        Begin(start.Replace('/', '\n'));
        Move(fromX, fromY, toX, toY);

        // R moved up to (4, 0) makes YBRRR, so three R go and a move is paid; v moved to (3, 0)
        // clears that column. The other boards end as they began.
        Assert.Equal(limit, Stage.CurrentLimit);
        Assert.Equal(Rows(end.Replace('/', '\n')), Picture());
    }

    [Fact]
    public void A_piece_that_left_under_the_finger_holds_nothing_up()
    {
        Begin(Start);
        Press(0, 0);
        Frame();
        // Nothing lies above (0, 0) to fall into the gap, so the matching pair stays in place for
        // the move below.
        Piece(0, 0).Destroy(false, false);
        MoveTo(1, 0);
        Frame();
        Release(1, 0);
        Frame();

        Assert.True(Board.CurrentlyHandleInput);
        Move(1, 0, 2, 0);
        Assert.Equal(9, Stage.CurrentLimit);
    }

    /// <summary>
    /// Without a file the defaults hold. Values from a file are kept between 0.01 and 10: 20
    /// becomes 10, and 0 becomes 0.01.
    /// </summary>
    [Theory]
    [InlineData("", 0.16f, 0.12f)]
    [InlineData("{\"mEaseInBlockDragMovementTime\": 20, \"mEaseOutBlockDragMovementTime\": 0}", 10, 0.01f)]
    public void Drag_times_stay_within_reason(string file, float there, float back)
    {
        if (file != "")
            Files["puzzle_conf"] = file;
        PuzzleConfiguration.Load();

        var read = PuzzleConfiguration.Instance;
        Assert.Equal((there, back), (read.EaseInBlockDragMovementTime, read.EaseOutBlockDragMovementTime));

        var copy = new PuzzleConfiguration();
        copy.Copy(new() { mEaseInBlockDragMovementTime = there, mEaseOutBlockDragMovementCurve = "linear", mEaseTrainBlockSpeedMovementCurve = "quadIn" });
        Assert.Equal((there, 0.5f, 0.5f),
            (copy.EaseInBlockDragMovementTime, copy.EaseOutBlockDragMovement.At(0.5f), copy.EaseTrainBlockMovement.At(0.5f)));
    }

    private sealed class Casting(params char[] wanted) : ISkillCastingInput
    {
        public readonly List<Tile?> Chosen = [];
        /// <summary>
        /// Must be set before the board calls InputAvaliave, which looks up letters in it.
        /// </summary>
        public TestBlocks Blocks = null!;

        public void OnInput(Tile? tile) => Chosen.Add(tile);

        public bool InputAvaliave(Tile? tile) => tile is not null && wanted.Contains(Blocks.Letter(tile.BlockID));

        public bool IsPartitionHighlight() => true;
    }

    [Fact]
    public void Items_are_aimed_at_what_they_can_take()
    {
        Begin(Read(Start).Wall(Blocks, TileLayer.Row, 3, 3));
        var casting = new Casting('R') { Blocks = Blocks };
        int plain = Piece(1, 0).Sprite!.SortingOrder;

        Board.OnBoosterInputMode(true, casting);
        Assert.Equal(plain + 103, Piece(0, 0).Sprite!.SortingOrder);
        Assert.Equal(plain, Piece(1, 0).Sprite!.SortingOrder);
        // The wall is raised as well, as IsPartitionHighlight says yes.
        Assert.Equal(plain + 103, Piece(3, 3, TileLayer.Row).Sprite!.SortingOrder);

        Press(2, 1);
        // A press alone chooses nothing; the tile is handed over on release. It is a P, which
        // InputAvaliave refuses, so OnInput must expect unsuitable tiles too.
        Board.HandleBoosterInput(casting);
        SceneWorld.Frame(0.02);
        Assert.Empty(casting.Chosen);
        Release(2, 1);
        Board.HandleBoosterInput(casting);
        Assert.Equal([Piece(2, 1)], casting.Chosen);

        Board.OnBoosterInputMode(false);
        Assert.Equal(plain, Piece(0, 0).Sprite!.SortingOrder);
    }
}
