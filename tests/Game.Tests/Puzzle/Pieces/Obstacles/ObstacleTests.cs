using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Pieces.Obstacles;

public sealed class ObstacleTests : TurnTest
{
    private static BlockData Lock => TestBlocks.Obstacle(steps: 2, sub: BlockSubType.LockTransform) with
    {
        layer = TileLayer.Upper,
        matchCheck = 1,
        nearExplodeMatch = BlockColor.None,
        transitionAnimStep = [1, 2],
    };

    [Fact]
    public void Locks_turn_once_a_move_together_with_changing_blocks()
    {
        Blocks.Add('L', Lock);
        Blocks.Add('N', TestBlocks.Colour(BlockColor.None) with { sub = BlockSubType.ColorChange });
        Blocks.Add('W', TestBlocks.Colour(BlockColor.White));
        Blocks.Add('K', TestBlocks.Colour(BlockColor.Black));
        var level = Read("""
            RPYYR
            BBPYY
            RGPGY
            GGBPR
            GBRYN
            """).Put(TileLayer.Upper, 0, 0, new LockTransformTile { index = Blocks['L'], startStep = 2 });
        level.Put(TileLayer.Upper, 0, 4, new LockTransformTile { index = Blocks['L'] });
        level.availableColors = [BlockColor.White, BlockColor.Black];
        Begin(level);
        var (open, closed) = ((LockTransformBlock)Piece(0, 0, TileLayer.Upper), (LockTransformBlock)Piece(0, 4, TileLayer.Upper));
        var before = ((ColorChangeBlock)Piece(4, 4)).color;
        Assert.True(Piece(0, 0).IsMoveable() && Piece(0, 0).IsMatchable());
        Assert.False(Piece(0, 4).IsMoveable() || Piece(0, 4).IsMatchable());

        Move(1, 0, 2, 0);

        Assert.Equal(["start True", "end True", "post True", "start False", "end False", "post False"], Events);
        Assert.Equal((false, true), (open.IsOpen(), closed.IsOpen()));
        Assert.NotEqual(before, ((ColorChangeBlock)Piece(4, 4)).color);
        Assert.Equal((1, 1, 1), (Board.CurrentTurnAccumulNumber, Stage.Count("ShowCompliment"), Stage.Count("CheckEndGame")));
    }

    [Theory]
    [InlineData(1, 1, false, true)]
    [InlineData(1, 2, true, false)]
    [InlineData(2, 1, false, false)]
    public void A_hit_turns_a_lock(int startStep, int hits, bool destroyed, bool open)
    {
        Blocks.Add('L', Lock);
        Open(Read("R").Put(TileLayer.Upper, 0, 0, new LockTransformTile { index = Blocks['L'], startStep = startStep }));
        var piece = (LockTransformBlock)Piece(0, 0, TileLayer.Upper);

        Assert.Equal(destroyed, piece.ExplodeDamage(hits, false));
        if (!destroyed)
            Assert.Equal(open, piece.IsOpen());
    }

    /// <summary>Due every second move; the hit in the third one costs it the next.</summary>
    [Fact]
    public void An_obstacle_recovers_unless_it_was_hit()
    {
        Blocks.Add('C', TestBlocks.Obstacle(steps: 4, sub: BlockSubType.RecoveryStep) with { intervalTurn = 2 });
        Open("C");
        var piece = (ObstacleBlock)Piece(0, 0);
        piece.MoveNextTransition(2);

        var steps = new List<int>();
        for (int move = 1; move <= 6; move++)
        {
            if (move == 3)
                piece.ExplodeDamage(1, false);
            Board.OnLevelWasRearranged(false);
            Board.OnLevelWasRearranged(true);
            steps.Add(piece.CurrentTransStep);
        }

        Assert.Equal([3, 2, 3, 3, 3, 2], steps);
    }

    [Fact]
    public void A_gift_turns_open_blocks_into_what_it_holds()
    {
        Blocks.Add('K', TestBlocks.Cover());
        Blocks.Add('W', TestBlocks.Obstacle(sub: BlockSubType.Wrapped) with { cloneBlockID = Blocks['h'], cloneBlockCount = 3 });
        Open(Read("WRGBO").Put(Blocks, TileLayer.Upper, "...K."));
        Board.ExplodeTileNonRecursive(Piece(0, 0), isScore: true, isShowFx: true);

        Shows(".hhBO"); // the level has no orange
    }

    [Fact]
    public void A_large_piece_is_one_in_all_its_cells()
    {
        Blocks.Add('V', TestBlocks.Obstacle(sub: BlockSubType.VendingMachine) with { size = [2, 2] });
        Play("""
            R V2 . G
            B .  . Y
            G B  Y B
            R G  B G
            """);
        var piece = Piece(1, 0);
        Assert.All([(2, 0), (1, 1), (2, 1)], cell => Assert.Same(piece, Piece(cell.Item1, cell.Item2)));
        Assert.Equal((Board.GetTilePos(1, 0)!.Value + Board.GetTilePos(2, 1)!.Value) / 2, piece.Node.Position);

        Board.ExplodeTileNonRecursive(Piece(2, 1), true, true);
        var saved = new LevelCache();
        Board.SaveLevelCache(saved);
        Assert.Single(saved.tiles[TileLayer.Center].Values, cache => cache.index == Blocks['V']);
        Assert.True(Board.LoadLevelFromCache(saved));
        Assert.Same(Piece(1, 0), Piece(2, 1));

        Board.ExplodeTileNonRecursive(Piece(1, 1), true, true);
        Assert.NotNull(Piece(1, 1));
        Board.ExplodeTileNonRecursive(Piece(1, 1), true, true);
        Shows("""
            R . . G
            B . . Y
            G B Y B
            R G B G
            """);
        Assert.Equal(100, Stage.CurrentScore.score);
    }

    [Fact]
    public void Walls_stand_on_the_edges_of_their_cell()
    {
        Open(Read("RG\nBY").Wall(Blocks, TileLayer.Row, 0, 0).Wall(Blocks, TileLayer.Column, 0, 0));
        var (below, right) = (Piece(0, 0, TileLayer.Row), Piece(0, 0, TileLayer.Column));

        Assert.Equal((Board.GetTilePos(0, 0)!.Value + Board.GetTilePos(0, 1)!.Value) / 2, below.Node.Position);
        Assert.Equal((Board.GetTilePos(0, 0)!.Value + Board.GetTilePos(1, 0)!.Value) / 2, right.Node.Position);
        below.AddShield(3);
        Assert.True(below.ExplodeDamage(1, false));
    }

    /// <summary>Each step is "hits of a match of that colour", or "!" for a blast; then its colour and step, or "gone".</summary>
    [Theory]
    [InlineData(0, "R", "Red 2")]
    [InlineData(0, "!", "Random 1")]
    [InlineData(0, "P", "Random 1")] // no colour of the level
    [InlineData(0, "R B", "Red 2")]
    [InlineData(0, "R R", "gone")]
    [InlineData(0, "R !", "gone")]
    [InlineData(1, "R", "Red 1")]
    [InlineData(1, "R B", "Blue 2")]
    [InlineData(1, "R B R", "Blue 2")]
    public void An_egg_takes_a_colour_and_breaks_by_it(int shield, string hits, string expected)
    {
        AddEgg();
        Open("C");
        var egg = (ManualColorTransformBlock)Piece(0, 0);
        egg.AddShield(shield);
        bool gone = false;
        foreach (string hit in hits.Split(' '))
            gone = hit == "!" ? egg.IsGeneralExplode() && egg.ExplodeDamage(1, false)
                : egg.IsMatchExplode(Blocks.Rows.Find(row => row.index == Blocks[hit[0]]).color) && egg.ExplodeDamage(1, false);

        Assert.Equal(expected, gone ? "gone" : $"{egg.NearMatchColor} {egg.CurrentTransStep}");
    }

    [Fact]
    public void A_coloured_egg_is_rebuilt_and_breaks_in_a_move()
    {
        AddEgg();
        Begin("""
            R Y R B
            G R C Y
            B G G B
            """);
        Drag(1, 1, 1, 0);
        Settle();
        Assert.Equal(BlockColor.Red, ((ManualColorTransformBlock)Piece(2, 1)).NearMatchColor);

        Resume();
        var egg = (ManualColorTransformBlock)Piece(2, 1);
        Assert.Equal((BlockColor.Red, 2), (egg.NearMatchColor, egg.CurrentTransStep));
        Assert.False(egg.IsMatchExplode(BlockColor.Green));
        Assert.True(egg.IsMatchExplode(BlockColor.Red));
        Assert.False(egg.IsMatchExplode(BlockColor.Red)); // one hit until the board has settled
        Board.OnLevelWasRearranged(false);
        Assert.True(egg.IsMatchExplode(BlockColor.Red));
    }

    private void AddEgg()
    {
        Blocks.Add('C', TestBlocks.Obstacle(steps: 2, sub: BlockSubType.ManualColorTransform));
        foreach (var (letter, color) in new[] { ('1', BlockColor.Red), ('2', BlockColor.Blue) })
            Blocks.Add(letter, TestBlocks.Obstacle(steps: 2, sub: BlockSubType.ManualColorTransform) with { baseID = Blocks['C'], nearExplodeMatch = color });
    }
}
