using Brambello.Game.Puzzle.Boosters;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Boosters;

/// <summary>What items do to the board.</summary>
public sealed class BoosterTests : TurnTest
{
    private const int Effect = 7;

    private int done;

    private void Done() => done++;

    private int Cell(int x, int y) => Board.CurrentLevel!.GetCoord(x, y);

    /// <summary>Two squares that overlap are one area, and walls break only where they face a chosen cell.</summary>
    [Fact]
    public void A_bomb_hits_the_areas_of_its_cells_once()
    {
        Blocks.Add('C', TestBlocks.Obstacle(steps: 3));
        Begin(Read("""
            G B Y P G
            Y C P B Y
            R B G R B
            P Y B G P
            """).Wall(Blocks, TileLayer.Column, 1, 1).Wall(Blocks, TileLayer.Column, 3, 1));
        var crate = (ObstacleBlock)Piece(1, 1);
        var bomb = new BombBooster();
        bomb.SetResolveData(Board, [Cell(1, 1), Cell(2, 1)], 3, Effect);

        Assert.Equal(4 * 3 + 1, bomb.mExplosionTiles.Count);
        Assert.All(bomb.mExplosionTiles, static tile => Assert.True(tile.IsPartition() || tile.HasFlag(TileFlags.ExplodeLocked)));
        bomb.Resolve(Board, 2, Done);
        Settle();

        Assert.Equal((1, 3), (done, crate.CurrentTransStep));
        Assert.Null(Piece(1, 1, TileLayer.Column));
        Assert.NotNull(Piece(3, 1, TileLayer.Column));
        Assert.Equal((10, 0), (Stage.CurrentLimit, Board.CurrentTurnAccumulNumber));
    }

    /// <summary>The chosen cells first, then blocks, then colours; a cover is hit in place of what it covers.</summary>
    [Fact]
    public void Darts_go_on_until_there_are_enough()
    {
        Blocks.Add('C', TestBlocks.Obstacle());
        Blocks.Add('K', TestBlocks.Cover());
        Begin(Read("""
            G B Y P G
            Y C P B C
            R B G P B
            """).Put(Blocks, TileLayer.Upper, ".....\n.....\nK...."));
        var dart = new DartBooster();
        dart.SetResolveData(Board, [Cell(0, 0), Cell(1, 0)], [Blocks['C']], [BlockColor.Red], 5, Effect);

        Assert.Equal([Piece(0, 0), Piece(1, 0)], dart.mExplosionTiles[..2]);
        Assert.Equivalent(new[] { Piece(1, 1).GetCoord(), Piece(4, 1).GetCoord() }, dart.mExplosionTiles[2..4].Select(static tile => tile.GetCoord()));
        Assert.Same(Piece(0, 2, TileLayer.Upper), dart.mExplosionTiles[4]);
        dart.Resolve(Board, 1, Done);
        Settle();
        Assert.Equal(1, done);
        Assert.DoesNotContain("C", Picture());
        Assert.Null(Piece(0, 2, TileLayer.Upper));
    }

    /// <summary>Into named blocks, or else into another block of the same type; no piece twice, and fewer when there are no more.</summary>
    [Fact]
    public void Pieces_become_others()
    {
        Begin("""
            G B Y P G
            Y R P B Y
            R B G P B
            """);
        var named = new ReplaceBooster();
        named.SetResolveData(Board, new(null, 4, [Cell(0, 2)], [Blocks['R']], [0, Blocks['v']]), Effect);
        var drawn = new ReplaceBooster();
        drawn.SetResolveData(Board, new([BlockType.Normal], 1, [Cell(4, 0)], null, null), Effect);
        Assert.Equal([Piece(4, 0).Node.Position], drawn.GetReplaceTilePostion());
        named.Resolve(Board, Done);
        Settle();
        drawn.Resolve(Board, Done);
        Settle();

        Assert.Equal(2, done);
        Assert.Equal(2, Picture().Count(static letter => letter == 'v'));
        Assert.True(Board.IsAvailableColor(Piece(4, 0)) && Piece(4, 0).BlockID != Blocks['G']);
        Assert.False(Piece(4, 0).HasFlag(TileFlags.ExplodeLocked));
    }

    [Fact]
    public void Shields_are_added()
    {
        Open("R G1 B R\nB R G B\nG B R G");
        var shield = new ShieldBooster();
        shield.SetResolveData(Board, [Cell(1, 0)], [Blocks['R']], 2);
        shield.Resolve(2, Effect, Done);

        Assert.Equal((3, 1), (Piece(1, 0).CurrentShield, done));
        Assert.Single(Board.CenterLayer!, tile => tile!.BlockID == Blocks['R'] && tile.CurrentShield == 2);
    }

    /// <summary>The board's colours are drawn anew although moves are left, and then it can be played.</summary>
    [Fact]
    public void New_colours_come_on_demand()
    {
        Begin("GRBG\nRGGB\nBYRY");
        var before = Piece(0, 0);
        new RegenBooster().Resolve(Board, Effect, Done);
        Seconds(1);

        Assert.Equal(1, done);
        Assert.NotSame(before, Piece(0, 0));
        Assert.True(Board.CurrentSuggest!.IsPossibleRandomMatch(false));
    }

    [Theory]
    [InlineData(2, 2)]
    [InlineData(3, 0)]
    public void A_step_of_the_event_gives_its_specials(int step, int expected)
    {
        Files["e_booster.csv"] = $"index,step,bombCount,bomb\n1002,2,2,\"{{{Blocks['h']},{Blocks['v']}}}\"\n";
        Tables.LoadContentEventTable();
        Begin("GRBG\nRGGB\nBYRY");
        var booster = new ReplaceBoosterEvent();

        Assert.Equal(expected, booster.StartBoosterEvent(Board, step)?.Count ?? 0);
        booster.Resolve(Board, Done);
        Settle();
        Assert.Equal((1, expected), (done, Picture().Count(static letter => letter is 'h' or 'v')));
    }

    [Fact]
    public void Without_a_piece_they_call_back_at_once()
    {
        Open("RG\nBR");
        var (bomb, dart, replace) = (new BombBooster(), new DartBooster(), new ReplaceBooster());
        bomb.SetResolveData(Board, [], 3, Effect);
        dart.SetResolveData(Board, null, [Blocks['O']], null, 3, Effect);
        replace.SetResolveData(Board, new(null, 3, null, [Blocks['O']], [Blocks['v']]), Effect);
        bomb.Resolve(Board, 1, Done);
        dart.Resolve(Board, 1, Done);
        replace.Resolve(Board, Done);

        Assert.Equal(3, done);
        Assert.True(Board.CurrentlyHandleInput);
    }
}
