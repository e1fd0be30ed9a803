/*
 * Checks how explosions run over time, from a tap through its chain to the events that close the
 * turn. Most tests open the same board, start one request by a tap or through the board's own
 * methods, and measure the clock up to the first score. Then they let the pieces fall and compare
 * the picture, score and turn count. The events tell a player's move, reported as True, from an
 * item's work, reported as False.
 */
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>Explosions over time: taps, chains, and what combos, items and groups ask for.</summary>
public sealed class RequestTests : TurnTest
{
    private const string Start = """
        G B Y P G
        Y G P B Y
        h B G v X1
        P Y B G P
        B G Y v B
        """;

    public RequestTests() => Blocks.Add('X', TestBlocks.Obstacle());

    /// <summary>All that a chain of specials reaches takes one hit, and all at the same time.</summary>
    [Fact]
    public void A_tap_sets_off_a_chain()
    {
        Begin(Start);
        double released = SceneWorld.Clock.Now;
        Tap(0, 2);
        Assert.Equal(10, Stage.CurrentLimit);
        // The move is not paid at once: the limit stays at 10 until the tap takes effect, about
        // 0.15 seconds later.
        while (Stage.CurrentLimit == 10)
            Frame();
        Assert.Equal(0.15, SceneWorld.Clock.Now - released, 0.05);
        while (Stage.CurrentScore.score == 0)
            Frame();
        Assert.Equal(0.15 + 3 * GameplayConstants.TimeBetweenSpecialBlockExplodeReadyDelay + GameplayConstants.TimeBetweenSpecialBlockExplodeDelay,
            SceneWorld.Clock.Now - released, 0.1);
        // The row sets off v at 3,2, and its column the v at 3,4. Besides these three specials, B
        // and G in the row and P, B and G in the column go. X loses its shield and scores nothing.
        Assert.Equal(3 * 50 + 5 * 10, Stage.CurrentScore.score);
        Assert.Equal(0, Piece(4, 2).CurrentShield);
        Settle();

        SettledAs("""
            . . . . .
            G B . . .
            Y G Y G X
            P Y P Y P
            B G Y B B
            """);
        Assert.Contains("UpdateCompliment 1", Stage.Calls);
        Assert.Equal(["start True", "end True", "post True"], Events);
    }

    /// <summary>An item's hits are no move, and each chosen piece takes all of them.</summary>
    [Fact]
    public void Items_hit_without_a_move()
    {
        Begin(Start);
        bool done = false;
        // Two hits each: X at 4,2 loses its shield and then goes for 100, and the B at 2,3 goes
        // for 10, which makes 110.
        Board.ExplodeGeneratedBooster([Piece(4, 2), Piece(2, 3)], 0.1f, 2, false, () => done = true);
        Assert.False(Board.CurrentlyHandleInput);
        Settle();

        Assert.True(done);
        Assert.Equal(110, Stage.CurrentScore.score);
        Assert.Equal(["start False", "end False", "post False"], Events);
        Assert.Equal((10, 0), (Stage.CurrentLimit, Board.CurrentTurnAccumulNumber));
    }

    [Fact]
    public void Items_exchange_pieces()
    {
        Begin(Start);
        var gone = Piece(1, 1);
        gone.Destroy(false, false);
        int done = 0;
        // Of the three exchanges one is possible. A destroyed piece and an unknown block index are
        // passed over, so 1,1 is filled by the B from above and 4,4 keeps its B.
        Board.ReplaceGeneratedBooster([(Piece(0, 0), Blocks['v']), (gone, Blocks['v']), (Piece(4, 4), 99999)], 0, () => done++);
        Settle();
        // With nothing to exchange the callback still has to come, or whoever waits for it would
        // wait for ever. The turn events stay away, as the check at the end shows.
        Board.ReplaceGeneratedBooster([], 0, () => done++);
        Settle();

        Assert.Equal(2, done);
        SettledAs("""
            v . Y P G
            Y B P B Y
            h B G v X
            P Y B G P
            B G Y v B
            """);
        Assert.Equal(["start False", "end False", "post False"], Events);
    }

    /// <summary>A swap that makes a special and sets one off: the new one is made first and spared.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_combo_spares_the_specials_of_its_swap(bool makesSpecial)
    {
        Open($"""
            GBYPG
            YGPBY
            {(makesSpecial ? "hRRRR" : "hRRYR")}
            PYBGP
            BGYBB
            """);
        Board.ExplodeGeneratedSpecialCombo([Piece(0, 2)], [Board.CurrentLevel!.GetCoord(1, 2)]);
        Settle();

        // Four reds make a new h at 1,2, which the blast along the same row must not hit. In the
        // other board no special is made, the row is cleared and the G from above falls in.
        Assert.Equal(makesSpecial ? 'h' : 'G', Blocks.Letter(Piece(1, 2).BlockID));
        // Being spared must not last: the new special can be destroyed again afterwards.
        Assert.True(Piece(1, 2).HasFlag(TileFlags.Destructable));
        Assert.Equal(1, Board.CurrentTurnAccumulNumber);
    }

    /// <summary>Admired first, unless the piece that asked is in a hurry.</summary>
    [Theory]
    [InlineData(false, 1.5)]
    [InlineData(true, 0)]
    public void A_rainbow_combo_waits_before_it_hits(bool skipDelay, double pause)
    {
        Begin(Start);
        double begun = SceneWorld.Clock.Now;
        Board.ExplodeGeneratedRainbowCombo([Piece(0, 2)], 0, skipDelay);
        while (Stage.CurrentScore.score == 0)
            Frame();

        // The same chain of three as in a tap, but the pause takes the place of the usual delay
        // before the hit.
        Assert.Equal(3 * GameplayConstants.TimeBetweenSpecialBlockExplodeReadyDelay + pause, SceneWorld.Clock.Now - begun, 0.1);
        Settle();
        Assert.Equal(1, Board.CurrentTurnAccumulNumber);
    }

    /// <summary>The pieces of a group go together, a while after the last one was worn down.</summary>
    [Fact]
    public void A_group_goes_as_a_whole()
    {
        var level = Read("""
            XYX
            RRB
            GBR
            XYh
            """);
        // These cells are the three X at 0,0, 2,0 and 0,3.
        foreach (int cell in (int[])[0, 2, 9])
            level.tileLayers[TileLayer.Center][cell]!.group = 4;
        Begin(level);
        // The swap makes three reds in row 1, next to the two upper X. Both are worn down but
        // stay, because the third has not been hit yet.
        Move(2, 1, 2, 2);
        Shows("""
            X.X
            .Y.
            GBB
            XYh
            """);
        Assert.Equal(30, Stage.CurrentScore.score);

        double begun = SceneWorld.Clock.Now;
        Tap(2, 3);
        Settle();
        Assert.InRange(SceneWorld.Clock.Now - begun, 2, 4);
        SettledAs("""
            ...
            ...
            .Y.
            GBB
            """);
        // To the 30 of the reds come 50 for the h, 10 for the Y in its row and 100 for each X of
        // the group.
        Assert.Equal(30 + 50 + 10 + 300, Stage.CurrentScore.score);
        Assert.Contains("UpdateCompliment 4", Stage.Calls);
    }

    /// <summary>Also pieces of a single step, of which one can't see whether they were hit.</summary>
    [Fact]
    public void A_rebuilt_group_waits_for_the_pieces_that_are_left()
    {
        var level = Read("XYX\nRRB\nGBR\nYGh");
        foreach (int cell in (int[])[0, 2])
            level.tileLayers[TileLayer.Center][cell]!.group = 4;
        Begin(level);
        // The board is saved and restored between the hits. The X already hit is no longer a
        // member afterwards, so one hit on the other is enough to clear both.
        Board.ExplodeTile(false, Piece(0, 0));
        Resume();
        Board.StartApplyGravityWaitAsync();
        Settle();

        Assert.Equal((false, true), (Piece(0, 0).HasFlag(TileFlags.GroupMember), Piece(2, 0).HasFlag(TileFlags.GroupMember)));
        Board.ExplodeTile(false, Piece(2, 0));
        Board.StartApplyGravityWaitAsync();
        Settle();
        Assert.DoesNotContain("X", Picture());
    }
}
