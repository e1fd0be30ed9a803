using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Pieces;

public sealed class PieceTests : BoardTest
{
    /// <summary>A shield of 0 takes nothing, and any hit takes at least one of it.</summary>
    [Theory]
    [InlineData(2, 1, 1, false)]
    [InlineData(1, 0, 0, false)]
    [InlineData(0, 0, 0, false)]
    [InlineData(0, 1, 0, true)]
    [InlineData(1, 3, 0, true)]
    [InlineData(3, 3, 0, false)]
    public void A_shield_takes_hits_first(int shield, int hits, int left, bool destroyed)
    {
        Open($"R{shield} G");
        Assert.Equal(destroyed, Piece(0, 0).ExplodeDamage(hits, false));
        Assert.Equal(left, Piece(0, 0).CurrentShield);
    }

    [Theory]
    [InlineData(2, 1, 1, 3, true, 0, 1, "Hits 3")]
    [InlineData(1, 1, 3, 2, false, 0, 2, "Hits 2")]
    [InlineData(1, 1, 3, 4, true, 0, 3, "Hits 4")]
    [InlineData(0, 1, 3, 5, true, 0, 3, "Hits 3")]
    [InlineData(0, 3, 3, 1, true, 0, 3, null)]
    [InlineData(1, 1, 3, 0, false, 0, 1, null)]
    [InlineData(0, 1, 3, 2, false, 0, 3, "Hits 2")]
    public void An_obstacle_takes_hits_step_by_step(int shield, int step, int steps, int hits, bool destroyed, int shieldLeft, int stepAfter, string? shown)
    {
        Blocks.Add('C', TestBlocks.Obstacle(steps));
        Open("C");
        var piece = (ObstacleBlock)Piece(0, 0);
        if (step > 1)
            piece.MoveNextTransition(step - 1);
        piece.AddShield(shield);

        Assert.Equal(destroyed, piece.ExplodeDamage(hits, false));

        Assert.Equal((shieldLeft, stepAfter), (piece.CurrentShield, piece.CurrentTransStep));
        Assert.Equal(shown is null ? [] : [shown], Services.Shown);
    }

    [Fact]
    public void Destroying_twice_counts_once()
    {
        Blocks.Add('C', TestBlocks.Obstacle() with { collectCheck = 1 });
        var board = Open("CR");
        var gone = new List<Tile>();
        board.GetEvent<DestroyTileEvent>()!.Add(gone.Add);
        var (crate, red) = (Piece(0, 0), Piece(1, 0));

        for (int i = 0; i < 2; i++)
        {
            crate.Destroy(true, true);
            red.Destroy(true, true);
        }

        Assert.Equal([crate, red], gone);
        Assert.Equal([crate.BlockID, red.BlockID], Services.Counted);
        Assert.Equal(["Score 100"], Services.Shown);
        Assert.Equal([$"SetGoalElement {crate.BlockID}"], Stage.Calls);
        Shows("..");
    }

    [Fact]
    public void A_match_hits_what_touches_it()
    {
        Blocks.Add('C', TestBlocks.Obstacle());
        Blocks.Add('D', TestBlocks.Obstacle() with { nearExplodeMatch = BlockColor.Blue });
        Blocks.Add('I', TestBlocks.Cover());
        Blocks.Add('J', TestBlocks.Cover() with { layer = TileLayer.Lower });
        Open(Read("""
            .C.
            DRC
            .C.
            """).Put(Blocks, TileLayer.Upper, """
            ...
            ...
            .I.
            """).Put(Blocks, TileLayer.Lower, """
            ...
            .J.
            ...
            """));
        var red = (ColorBlock)Piece(1, 1);

        Assert.Equal([red, Piece(2, 1), Piece(1, 0), Piece(1, 1, TileLayer.Lower)], red.Explode(true));
        Assert.Equal([red, Piece(1, 1, TileLayer.Lower)], red.Explode(false));
        red.IsExecuteMatchExplode = true;
        Assert.Equal(4, red.Explode(false).Count);
    }

    [Fact]
    public void A_covered_block_leaves_the_hit_to_its_cover()
    {
        Blocks.Add('I', TestBlocks.Cover());
        Blocks.Add('C', TestBlocks.Obstacle());
        Open(Read("RC").Put(Blocks, TileLayer.Upper, "I."));

        Assert.Equal([Piece(0, 0, TileLayer.Upper)], Piece(0, 0).Explode(true));
    }

    [Fact]
    public void A_changing_block_takes_another_colour_once_per_move()
    {
        Blocks.Add('N', TestBlocks.Colour(BlockColor.None) with { sub = BlockSubType.ColorChange });
        var board = Open("Nv");
        var block = (ColorChangeBlock)Piece(0, 0);
        var post = board.GetEvent<LevelRearrangePostEvent>()!;

        for (int move = 0; move < 10; move++)
        {
            var before = block.color;
            Assert.Contains(before, board.CurrentLevel!.availableColors);
            Assert.Equal(Blocks.Rows.Find(row => row.color == before).index, block.MatchBlockID);

            post.Raise(false);
            Assert.False(board.CurrentlyRearranging);
            post.Raise(true);
            Assert.True(board.CurrentlyRearranging);

            Seconds(0.25);
            Assert.False(board.CurrentlyRearranging);
            Assert.NotEqual(before, block.color);
        }
    }

    /// <summary>What a piece holds is let go whatever becomes of the piece, and never taken from the next level.</summary>
    [Fact]
    public void A_changing_block_that_goes_lets_the_board_go()
    {
        Blocks.Add('N', TestBlocks.Colour(BlockColor.None) with { sub = BlockSubType.ColorChange });
        var board = Open("N.");
        var post = board.GetEvent<LevelRearrangePostEvent>()!;
        post.Raise(true);
        Piece(0, 0).Reset();
        post.Raise(true);
        Seconds(0.25);
        Assert.False(board.CurrentlyRearranging);

        var held = board.Hold(PBCondiType.Rearranging);
        board.LoadLevel(1);
        using var other = board.Hold(PBCondiType.Rearranging);
        held.Dispose();
        Assert.True(board.CurrentlyRearranging);
    }

    [Fact]
    public void A_marked_block_counts_for_its_event_unless_the_stage_is_over()
    {
        Open("RG");
        foreach (var block in new[] { (ColorBlock)Piece(0, 0), (ColorBlock)Piece(1, 0) })
        {
            block.eventSprite = block.Node.AddChild("mark").Add<Engine.Drawing.SpriteRenderer>();
            block.OnEnableCollectEvent(3, "flower.png");
            Assert.True(block.IsValidCollectEvent());
            block.Explode(false);
            Assert.False(block.IsValidCollectEvent());
            Stage.Ended = true;
        }

        Assert.Equal([$"Marked {CollectEvent.Florist}"], Services.Shown);
    }
}
