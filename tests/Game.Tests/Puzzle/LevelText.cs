using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>
/// Levels written as rows of letters, with or without spaces between: "." is nothing, "#" a hole, "r" a random colour,
/// every other letter a block of <see cref="TestBlocks"/>. A number behind a letter is its shield.
/// </summary>
public static class LevelText
{
    public static Level Read(TestBlocks blocks, string rows)
    {
        string[][] cells = Cells(rows);
        var level = new Level
        {
            id = 1,
            width = cells[0].Length,
            height = cells.Length,
            availableColors = [BlockColor.Red, BlockColor.Green, BlockColor.Blue, BlockColor.Yellow],
        };
        level.goals.Add(new ReachScoreGoal { score = 999_999 });
        return level.Put(blocks, TileLayer.Center, rows);
    }

    /// <summary>Fills one more layer.</summary>
    public static Level Put(this Level level, TestBlocks blocks, TileLayer layer, string rows)
    {
        level.tileLayers[layer] = [.. Cells(rows).SelectMany((row, y) => row.Select((cell, x) => Record(blocks, cell, x, y)))];
        return level;
    }

    /// <summary>Puts a record of its own kind into one cell.</summary>
    public static Level Put(this Level level, TileLayer layer, int x, int y, LevelTile record)
    {
        if (!level.tileLayers.TryGetValue(layer, out var tiles))
            level.tileLayers.Add(layer, tiles = [.. new LevelTile?[level.GetTileCount()]]);
        (record.x, record.y) = (x, y);
        tiles[x + y * level.width] = record;
        return level;
    }

    /// <summary>A wall at the right of a cell (Column) or below it (Row).</summary>
    public static Level Wall(this Level level, TestBlocks blocks, TileLayer side, int x, int y) =>
        level.Put(side, x, y, new PartitionTile { index = blocks[side == TileLayer.Row ? '-' : '|'] });

    /// <summary>Lets colours come in from the top row.</summary>
    public static Level Refill(this Level level, params BlockColor[] colors)
    {
        if (colors.Length > 0)
            level.availableColors = [.. colors];
        level.SetDefaultSpawnerGroup(1);
        level.spawners.Add(new ColorLevelSpawner { groupID = 1 });
        return level;
    }

    public static string[][] Cells(string rows) =>
    [
        .. rows.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            .Select(static row => row.Contains(' ') ? row.Split(' ', StringSplitOptions.RemoveEmptyEntries) : [.. row.Select(static c => c.ToString())]),
    ];

    private static LevelTile? Record(TestBlocks blocks, string cell, int x, int y)
    {
        if (cell == ".")
            return null;

        int shield = cell.Length > 1 ? int.Parse(cell[1..]) : 0;
        LevelTile record;
        if (cell[0] == '#')
            record = new HoleTile();
        else if (cell[0] == 'r')
            record = new ColorTile { color = BlockColor.Random, index = blocks['R'] };
        else
        {
            int id = blocks[cell[0]];
            var row = blocks.Rows.Find(row => row.index == id);
            record = row.type switch
            {
                BlockType.Normal when row.color != BlockColor.None => new ColorTile { color = row.color },
                BlockType.Special => new SpecialTile(),
                BlockType.Rainbow => new RainbowTile(),
                BlockType.Partition => new PartitionTile(),
                _ => new ObstacleTile(),
            };
            record.index = id;
        }

        (record.x, record.y, record.shield) = (x, y, shield);
        return record;
    }
}
