using System.Numerics;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Levels;

public sealed class LevelTests : BoardTest
{
    private const string Tag = "\"$type\": \"PlayOrchard.Game.Common.";

    private Level? Load(string members)
    {
        Files["levels/37.json"] = $"{{\"id\": 5, \"width\": 2, \"height\": 2, {members}}}";
        return LevelFile.Load(37);
    }

    [Fact]
    public void The_files_number_and_base_ids_hold_whatever_the_file_says()
    {
        var level = Load($"\"goals\": [{{{Tag}CollectObstacleBlockGoal\", \"isBase\": false, \"collect\": 9, \"amount\": 3}}]")!;

        Assert.Equal(37, level.id);
        Assert.True(Assert.IsType<CollectObstacleBlockGoal>(level.goals[0]).isBase);
    }

    [Fact]
    public void What_a_file_leaves_out_keeps_its_usual_value()
    {
        var level = Load($$"""
            "spawnerGroups": [{"Key": 1, "Value": [0, 1]}], "availableProbs": {"Blue": 30, "Red": 20},
            "spawners": [{ {{Tag}}AssignmentLevelSpawner", "groupID": 1}],
            "tileLayers": {"Center": [{ {{Tag}}ColorTile", "color": "Red", "index": 1}, { {{Tag}}ColorTile", "color": 4}, null, {"index": 2}]}
            """)!;

        var spawner = Assert.IsType<AssignmentLevelSpawner>(level.spawners[0]);
        Assert.Equal((true, 10, 10, 1), (spawner.showIcon, spawner.chargingNumber, spawner.maxSpawnCount, spawner.priority));
        Assert.Equal([BlockColor.Red, BlockColor.Red], level.tileLayers[TileLayer.Center].Take(2).Select(tile => ((ColorTile)tile!).color));
        Assert.Equal(BlockType.Empty, level.GetTile(TileLayer.Center, 3)!.GetBlockType());
        Assert.Equal([0, 1], level.spawnerGroups[1]);
    }

    [Fact]
    public void Nearly_all_pieces_may_be_of_one_colour() =>
        Assert.NotNull(Load("\"availableProbs\": {\"Blue\": 98, \"Green\": 1, \"Red\": 1}"));

    [Theory]
    [InlineData("\"spawnerGroups\": {\"1\": [0]}")]
    [InlineData("\"availableColors\": [\"Rouge\"]")]
    [InlineData("\"goals\": [{\"amount\": 1}]")]
    [InlineData("\"goals\": [null]")]
    [InlineData("\"tileLayers\": {\"Center\": [{\"$type\": \"System.IO.FileInfo\"}]}")]
    [InlineData("\"tileLayers\": {\"Center\": [{\"$type\": \"PlayOrchard.Game.Common.ReachScoreGoal\"}]}")]
    [InlineData("\"spawnerGroups\": [{\"Key\": 1, \"Value\": null}]")]
    [InlineData("\"trainRailGroups\": [{\"Key\": 1, \"Value\": [0, 9999]}]")]
    [InlineData("\"goals\": null")]
    [InlineData("\"availableProbs\": {\"Blue\": 2000000000, \"Red\": 2000000000}")]
    [InlineData("\"availableProbs\": {\"Blue\": 900, \"Red\": 1, \"Green\": 1}")]
    [InlineData("\"availableProbs\": {\"Blue\": 0, \"Red\": 0}")]
    [InlineData("\"width\": 0")]
    [InlineData("\"width\": 100000, \"height\": 100000")]
    [InlineData("\"height\": ")]
    public void A_broken_file_builds_nothing_and_is_named_in_the_log(string members)
    {
        Assert.Null(Load(members));
        Assert.Contains("levels/37.json", Assert.Single(Errors));
    }

    [Fact]
    public void A_board_without_its_level_stays_empty()
    {
        var board = AddBoard();

        Assert.False(board.LoadLevel(404));

        Assert.Null(board.CurrentLevel);
        Assert.Null(board.GetCenterTile(0, 0));
        Assert.Contains("levels/404.json", Assert.Single(Errors));
    }

    [Fact]
    public void A_cell_is_a_hole_by_its_block_alone()
    {
        var level = Read("R#.").Put(TileLayer.Center, 0, 0, new HoleTile { index = 7 });

        Assert.Equal([false, true, false], Enumerable.Range(0, 3).Select(cell => level.IsHole(cell)));
        Assert.True(level.IsHole(-1, 0) && level.IsHole(3, 0));
        Assert.False(level.IsHole(-1) || level.IsHole(3));
        Open(level);
        Assert.Null(Board.GetCenterTile(0, 0));
    }

    [Theory]
    [InlineData(4, 4, 0, 1, 0, 1, 4, 5, 4, 5)]
    [InlineData(4, 4, 0, 2, 0, 2, 3, 6, 3, 6)]
    [InlineData(0, 8, 0, 2, 0, 2, 0, 2, 7, 9)]
    [InlineData(4, 4, 0, -1, 0, 1, 0, 9, 4, 5)]
    [InlineData(4, 4, 2, 1, -1, 1, 6, 7, 3, 4)]
    public void Areas_are_cut_at_the_edge(int x, int y, int offsetX, int halfX, int offsetY, int halfY, int left, int right, int top, int bottom) =>
        Assert.Equal(new CellArea(left, right, top, bottom),
            new Level { width = 9, height = 9 }.GetGridCoordinate(x, y, new Vector4(offsetX, halfX, offsetY, halfY)));

    [Fact]
    public void A_hole_takes_what_the_cell_had()
    {
        var level = Read("RG").Put(Blocks, TileLayer.Upper, "R.").Refill();
        level.goalposts.Add(0);

        Assert.True(level.SetTile(TileLayer.Center, 0, new HoleTile()));

        Assert.Equal([1], level.spawnerGroups[1]);
        Assert.Empty(level.goalposts);
        Assert.True(level.IsEmpty(TileLayer.Upper, 0));
        level.RemoveTileSpanwerGroup(1, 0);
        Assert.Empty(level.spawnerGroups);
    }

    [Fact]
    public void Colour_spawners_are_found_by_their_group()
    {
        var level = Read("RG").Refill();
        level.spawnerGroups[2] = [1];
        level.spawners.Insert(0, new AssignmentLevelSpawner { groupID = 2 });

        Assert.True(level.IsColorSpawner(0));
        Assert.Equal([1, 2], level.GetTileSpawnerGroups(1)!);
        Assert.Null(level.GetSpawnerFromGroup(2));
    }
}
