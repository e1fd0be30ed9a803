using System.Numerics;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Grid;

public sealed class GridTests : BoardTest
{
    [Fact]
    public void A_level_file_becomes_a_standing_board()
    {
        Blocks.Add('C', TestBlocks.Obstacle(steps: 3));
        Blocks.Add('I', TestBlocks.Cover());
        var level = Read("""
            R G # B h
            R G C2 B a
            """).Put(Blocks, TileLayer.Upper, """
            I....
            .....
            """).Wall(Blocks, TileLayer.Column, 0, 0);
        var board = Open(level);

        Shows("""
            RG#Bh
            RGCBa
            """);
        Assert.IsType<ColorBlock>(Piece(0, 0));
        Assert.IsType<SpecialBomb>(Piece(4, 0));
        Assert.IsType<RainbowBomb>(Piece(4, 1));
        Assert.Equal((2, 2), (Piece(2, 1).CurrentShield, Piece(2, 1).GetTransitionRemainStep()));
        Assert.False(Piece(0, 0).IsMoveable());
        Assert.True(Piece(0, 0).IsMatchable());
        Assert.True(board.IsWallTile(BlockAnchor.Right, 0, 0) && board.IsWallTile(BlockAnchor.Left, 1, 0));
        Assert.Equal(new Vector3(-220, 55, 0), Piece(0, 0).Node.Position);
        Assert.Equal(new Vector3(220, -55, 0), Piece(4, 1).Node.Position);
    }

    [Fact]
    public void Random_colours_make_no_match_where_they_can_help_it()
    {
        var board = Open(string.Join('\n', Enumerable.Repeat("rrrrrrrrr", 9)));

        BlockColor Color(int x, int y) => board.GetCenterTile(x, y).GetMatchBlockColor();
        for (int y = 0; y < 9; y++)
            for (int x = 0; x < 9; x++)
            {
                var color = Color(x, y);
                Assert.Contains(color, board.CurrentLevel!.availableColors);
                Assert.False(color == Color(x - 1, y) && color == Color(x - 2, y));
                Assert.False(color == Color(x, y - 1) && color == Color(x, y - 2));
                Assert.False(color == Color(x - 1, y) && color == Color(x, y - 1) && color == Color(x - 1, y - 1));
            }
    }

    [Fact]
    public void A_level_with_one_colour_is_filled_with_it()
    {
        var level = Read("rrr");
        level.availableColors = [BlockColor.Purple];
        Open(level);
        Shows("PPP");
    }

    [Fact]
    public void Hits_find_their_piece_from_the_top()
    {
        Blocks.Add('I', TestBlocks.Cover());
        Blocks.Add('J', TestBlocks.Cover() with { layer = TileLayer.Lower });
        Blocks.Add('F', TestBlocks.Obstacle() with { destructCheck = 0 });
        Blocks.Add('K', TestBlocks.Obstacle() with { specialExplodeCheck = 0 });
        Blocks.Add('C', TestBlocks.Obstacle());
        var grid = Open(Read("RFKC").Put(Blocks, TileLayer.Upper, "I...").Put(Blocks, TileLayer.Lower, "JJJJ")).CurrentPuzzleGrid!;

        Assert.Equal([Piece(0, 0, TileLayer.Upper), null, Piece(2, 0), Piece(3, 0)], Enumerable.Range(0, 4).Select(x => grid.GetPenetrateExplodeTile(x, 0)));
        Assert.Equal([Piece(0, 0, TileLayer.Upper), null, null, Piece(3, 0)], Enumerable.Range(0, 4).Select(x => grid.GetGeneralExplodeTile(x, 0)));
        Assert.Equal([Piece(0, 0, TileLayer.Upper), Piece(1, 0, TileLayer.Lower)], Enumerable.Range(0, 2)
            .Select(x => grid.GetOverlapExplodeTile(BlockColor.Red, x, 0)));
        Assert.Equal([null, Piece(1, 0)], Enumerable.Range(0, 2).Select(x => grid.GetMatchExplodeTile(BlockColor.Red, x, 0)));
        Assert.Equal([Piece(0, 0, TileLayer.Upper), Piece(0, 0), Piece(0, 0, TileLayer.Lower)], grid.GetAllLayerTiles(0, 0)!);
    }

    [Fact]
    public void An_explosion_meets_the_wall_on_its_side()
    {
        var grid = Open(Read("RG\nBY").Wall(Blocks, TileLayer.Column, 0, 0).Wall(Blocks, TileLayer.Row, 0, 0)).CurrentPuzzleGrid!;

        Assert.Equal([Piece(0, 0, TileLayer.Column)], grid.GetGeneralExplodePartition(0, 0, BlockAnchor.Left)!);
        Assert.Equal([Piece(0, 0, TileLayer.Column)], grid.GetGeneralExplodePartition(1, 0, BlockAnchor.Right)!);
        Assert.Equal([Piece(0, 0, TileLayer.Row)], grid.GetGeneralExplodePartition(0, 1, BlockAnchor.Bottom)!);
        Assert.Equal([false, true, true],
            new[] { BlockAnchor.TopLeft, BlockAnchor.BottomRight, BlockAnchor.Bottom }.Select(side => grid.IsWallTile(side, 0, 0)));
        const BlockAnchor sides = BlockAnchor.Left | BlockAnchor.Right, heights = BlockAnchor.Top | BlockAnchor.Bottom;
        Assert.Equal((true, false, false), (grid.IsWallTile(sides, 0, 0), grid.IsWallTile(sides, 1, 0), grid.IsWallTile(heights, 0, 0)));
    }

    [Fact]
    public void A_new_piece_takes_the_cell_of_the_old()
    {
        var board = Open("RGv");
        var old = Piece(0, 0);
        var use = new TileUse(old);

        var made = board.CreateTileFromIndex(0, 0, Blocks['h'], 0, usePool: true, playSpawn: true);

        Shows("hGv");
        Assert.Null(use.Tile);
        Assert.Equal(board.GetTilePos(0, 0), made!.Node.Position);
        Assert.Null(board.CreateTileFromIndex(5, 0, Blocks['h'], 0, usePool: true, playSpawn: true));
    }

    [Fact]
    public void Replaying_a_level_gives_back_all_pieces_first()
    {
        var board = Open("RG\nBv");
        var level = board.CurrentLevel;
        var uses = new[] { new TileUse(Piece(0, 0)), new TileUse(Piece(1, 1)) };

        Assert.True(board.LoadLevel(1));

        Assert.Same(level, board.CurrentLevel);
        Shows("RG\nBv");
        Assert.All(uses, use => Assert.Null(use.Tile));
        Assert.Equal(4, board.CenterLayer!.Count);
    }

    [Fact]
    public void Large_pieces_stand_in_all_their_cells()
    {
        Blocks.Add('V', TestBlocks.Obstacle() with { size = [2, 2] });
        var board = Open("V.v\n...");
        var place = new Footprint(Piece(0, 0));

        place.TakeCorners();

        Assert.Equal([0, 1, 3, 4], place.Cells);
        Assert.Same(Piece(0, 0), Piece(1, 1));
        Assert.True(place.Free());
        Shows("V.v\n...");
        Assert.False(place.Free());
        place.TakeCorners();
        var saved = new LevelCache();
        board.CurrentPuzzleGrid!.OnSaveLevelCache(saved);
        Assert.Equal([0, 2], saved.tiles[TileLayer.Center].Keys);
    }

    [Fact]
    public void A_board_is_rebuilt_from_its_record()
    {
        Blocks.Add('C', TestBlocks.Obstacle(steps: 3));
        var board = Open("RhC\n#GB");
        Piece(2, 0).ExplodeDamage(1, false);
        Piece(0, 0).AddShield(2);
        Piece(1, 1).Destroy(true, true);
        var saved = new LevelCache { id = 1 };
        board.CurrentPuzzleGrid!.OnSaveLevelCache(saved);

        board.CurrentPuzzleGrid.OnClosedLevel();
        Assert.True(board.CurrentPuzzleGrid.OnLoadedLevelFromCache(true, default, saved));

        Shows("R h C2\n# . B");
        Assert.Equal(2, Piece(0, 0).CurrentShield);
    }

    [Fact]
    public void Goal_posts_stand_below_the_bottom_row()
    {
        Blocks.Add('D', TestBlocks.Obstacle(sub: BlockSubType.GoalCollect));
        var board = Open("DR\n.#");

        var posts = board.Node.Find("pieces/" + TilePools.goalPostResource)!;
        Assert.Equal(1, posts.ChildCount);
        var post = posts.ChildAt(0);
        Assert.Equal(board.GetTilePos(0, 1)!.Value - new Vector3(0, 88, 0), post.Position);
    }

    [Fact]
    public void A_search_sees_covers_walls_and_locks()
    {
        Blocks.Add('I', TestBlocks.Cover() with { matchCheck = 0 });
        var grid = new MatchGrid();
        Open(Read("RG#h").Put(Blocks, TileLayer.Upper, "I...").Wall(Blocks, TileLayer.Column, 0, 0)).CurrentPuzzleGrid!.Read(grid);

        Assert.Equal([BlockColor.None, BlockColor.Green, BlockColor.None, BlockColor.None], Enumerable.Range(0, 4).Select(x => grid.MatchColor(x, 0)));
        Assert.Equal([false, true, false, true], Enumerable.Range(0, 4).Select(x => grid.IsMoveable(x, 0)));
        Assert.Equal([true, false, true, false], Enumerable.Range(0, 4).Select(x => grid.IsConcrete(x, 0)));
        Assert.True(grid.Is(0, 0, CellTraits.WallRight) && grid[3, 0].Has(PieceTraits.Special | PieceTraits.Taps));
        grid.Swap(0, 0, 1, 0);
        Assert.Equal([BlockColor.None, BlockColor.Red], Enumerable.Range(0, 2).Select(x => grid.MatchColor(x, 0)));
    }
}
