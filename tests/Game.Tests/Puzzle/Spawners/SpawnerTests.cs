/*
 * Opens small levels and checks which blocks come into which cells, and when they stop coming. A
 * spawner serves the cells of the group whose number it carries; groups, spawners and weights go
 * into the level before Open builds a board from it. CreateTileFromSpanwers then fills what it can
 * and returns false when nothing was placed. The last test asks the board's queries about covered
 * pieces instead.
 */
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Spawners;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Spawners;

public sealed class SpawnerTests : BoardTest
{
    private ColorBlockSpawner Colours(Dictionary<BlockColor, int> weights)
    {
        var level = Read("..").Refill();
        level.availableProbs = weights;
        return Assert.IsType<ColorBlockSpawner>(Assert.Single(Open(level).CurrentPuzzleGrid!.Spawners));
    }

    [Fact]
    public void Colours_come_by_their_weight()
    {
        var spawner = Colours(new() { [BlockColor.Red] = 5, [BlockColor.Blue] = 0, [BlockColor.Green] = 5 });

        // The roll is a share of the total weight of 10: 0.44 gives 4.4 and still falls to Red,
        // 0.5 gives 5 and already falls to Green. A roll of 1 must find a colour too.
        Assert.Equal([BlockColor.Red, BlockColor.Red, BlockColor.Green, BlockColor.Green], new[] { 0, 0.44f, 0.5f, 1 }.Select(spawner.ChoiceColor));
    }

    [Fact]
    public void Defeats_favour_one_of_the_colours_that_weigh_as_the_first()
    {
        (Settings["contsDefeatsBonusProb"], Settings["contsDefeatsCntRange"], Settings["contsDefeatsCnt"]) = ("\"{10,20}\"", "3", "2");
        Services.Defeats = 3;
        var weights = new Dictionary<BlockColor, int> { [BlockColor.Blue] = 20, [BlockColor.Red] = 20, [BlockColor.Green] = 30 };
        var spawner = Colours(weights);

        var drawn = new[] { 0.3f, 0.5f, 1 }.Select(spawner.ChoiceColor).ToArray();

        // Blue and Red weigh 20 each and either may be favoured, so both orders pass; Green comes
        // first in both.
        Assert.Contains(drawn, new[] { new[] { BlockColor.Green, BlockColor.Red, BlockColor.Blue }, [BlockColor.Green, BlockColor.Blue, BlockColor.Red] });
        Assert.Equal(20, Board.CurrentLevel!.availableProbs[BlockColor.Red]);
    }

    [Theory]
    [InlineData(new[] { 0, 1, 5 }, new int[0])]
    [InlineData(new[] { 0, 1, 5, 7 }, new[] { 7 })]
    [InlineData(new[] { 0, 7 }, new[] { 0, 7 })]
    [InlineData(new int[0], new int[0])]
    public void Springs_are_marked_where_colours_do_not_simply_come_from_the_top(int[] sources, int[] springs)
    {
        // Cells count row by row: 2 and 4 are holes, and 0, 1 and 5 are the highest cells of their
        // columns. Those three need no marks, but 7, under the hole at 4, does. With 0 and 7
        // alone, 0 is marked as well.
        var level = Read("RG#\nG#B\nBRG");
        level.spawnerGroups[1] = [.. sources];
        level.spawners.Add(new ColorLevelSpawner { groupID = 1 });

        var marks = Open(level).Node.Find("pieces/" + TilePools.SpringResource);

        Assert.Equal(springs, Springs.Find(level));
        Assert.Equal(springs.Length, marks?.ChildCount ?? 0);
    }

    [Fact]
    public void Free_cells_are_filled()
    {
        Blocks.Add('I', TestBlocks.Cover());
        var level = Read(".R#.").Put(Blocks, TileLayer.Upper, "...I").Refill(BlockColor.Green);
        var grid = Open(level).CurrentPuzzleGrid!;

        Assert.True(grid.CreateTileFromSpanwers());
        // Cell 2 is a hole and cell 3 lies under the cover, so only cell 0 is filled.
        Shows("GR#.");
        Assert.False(grid.CreateTileFromSpanwers());
    }

    [Fact]
    public void An_assigned_block_comes_so_often_and_no_more_at_once()
    {
        Blocks.Add('C', TestBlocks.Obstacle());
        var level = Read("....");
        level.SetDefaultSpawnerGroup(1);
        level.spawners.Add(new AssignmentLevelSpawner { groupID = 1, blockID = Blocks['C'], maxSpawnCount = 3, activityLimitCount = 2 });
        var board = Open(level);
        var grid = board.CurrentPuzzleGrid!;

        Assert.True(grid.CreateTileFromSpanwers());
        Assert.Equal(2, board.CollectTilesByID(Blocks['C'], false).Count);
        Assert.False(grid.CreateTileFromSpanwers());
        board.CollectTilesByID(Blocks['C'], false).ForEach(tile => tile.Destroy(true, false));
        Assert.True(grid.CreateTileFromSpanwers());
        // Two of the three are used up, so just one more comes, although two could lie there at
        // once.
        Assert.Single(board.CollectTilesByID(Blocks['C'], false));

        var saved = new Brambello.Game.Puzzle.Board.LevelCache();
        grid.OnSaveLevelCache(saved);
        // Counts all that were made, 2 + 1, not the one still on the board.
        Assert.Equal(3, Assert.IsType<AssignementSpawnerCache>(saved.GetSpawner(1, 0)).spawnedCount);
    }

    /// <summary>
    /// Of five cells two go to R and three to the others: one each for G, B and Y, or one for G and
    /// two for B, the last in the list.
    /// </summary>
    [Theory]
    [InlineData("GBY", "B1 G1 R2 Y1")]
    [InlineData("GB", "B2 G1 R2")]
    public void A_set_of_blocks_is_dealt_out(string subs, string expected)
    {
        var level = Read("PPPPPv");
        level.spawnerGroups[1] = [0, 1, 2, 3, 4];
        level.spawners.Add(new RandomLevelSpawner
        {
            groupID = 1,
            mainBlockID = Blocks['R'],
            mainBlockCount = 2,
            subBlockIDs = [.. subs.Select(letter => Blocks[letter])],
        });
        Open(level);

        Assert.Equal(expected,
            string.Join(' ', Picture().Split(' ').Take(5).GroupBy(letter => letter).OrderBy(group => group.Key).Select(group => group.Key + group.Count())));
        Assert.Equal("v", Picture().Split(' ')[5]);
    }

    [Fact]
    public void Queries_see_the_top_piece()
    {
        Blocks.Add('C', TestBlocks.Obstacle() with { layer = TileLayer.Upper });
        var board = Open(Read("RRGGBv").Put(Blocks, TileLayer.Upper, "C....."));

        // C hides the R below it, which leaves one R, two G and one B to be counted; v is no
        // normal block.
        Assert.Equal([Piece(1, 0)], board.CollectTopLayerTilesByTypesMinMax([BlockType.Normal], largest: false, colorCheck: true));
        Assert.Equal([Piece(2, 0), Piece(3, 0)], board.CollectTopLayerTilesByTypesMinMax([BlockType.Normal], largest: true, colorCheck: false));
        // Here the covered R counts too.
        Assert.Equal(2, board.CollectTilesByColor(BlockColor.Red, includeOthers: true).Count);
        Assert.Equal([Piece(0, 0, TileLayer.Upper)], board.CollectTopLayerTilesByID(Blocks['C']));
    }
}
