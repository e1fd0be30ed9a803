using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Levels;

/// <summary>What a level puts on one layer of one cell. The fields are those of the level file.</summary>
public class LevelTile
{
    public int x, y;

    /// <summary>Row of the block table; 0 on the centre layer makes the cell a hole.</summary>
    public int index;

    /// <summary>Hits that the piece takes before anything else happens to it.</summary>
    public int shield;

    /// <summary>Above 0 for a piece of a cell group; for trains and rails their rail group.</summary>
    public int group;

    public virtual BlockType GetBlockType() => BlockType.Empty;

    public bool IsHole => GetBlockType() == BlockType.Hole;

    /// <summary>Whether it comes only during play.</summary>
    public bool IsDynamic => this is TrainRailTile { isDynamic: true };
}

public sealed class ColorTile : LevelTile
{
    /// <summary>Random becomes one of the level's colours when the board is built. The block's id is then of no importance.</summary>
    public BlockColor color;

    public override BlockType GetBlockType() => BlockType.Normal;
}

public sealed class SpecialTile : LevelTile
{
    public override BlockType GetBlockType() => BlockType.Special;
}

public sealed class RainbowTile : LevelTile
{
    public override BlockType GetBlockType() => BlockType.Rainbow;
}

public class ObstacleTile : LevelTile
{
    public override BlockType GetBlockType() => BlockType.Obstacle;
}

public sealed class TrainHeadTile : ObstacleTile
{
    /// <summary>The number of cars behind the head.</summary>
    public int tailCount = 1;
}

public sealed class TrainRailTile : ObstacleTile
{
    /// <summary>Whether it is laid during play.</summary>
    public bool isDynamic;
}

public sealed class CollectTile : ObstacleTile
{
    /// <summary>Whether a cell belongs to the area that this piece covers.</summary>
    public bool IsCollectInRange(int cell, Level level)
    {
        var tables = GameTableManager.Instance;
        if (tables.GetBlockData(index) is not { } block || !tables.FindData<BlockExplodeRangeData>(block.explodeRange, out var range))
            return false;

        foreach (var offset in range.coordinate2 ?? [])
            if (x + (int)offset.X + (y + (int)offset.Y) * level.width == cell)
                return true;
        return false;
    }
}

public sealed class LockTransformTile : ObstacleTile
{
    public int startStep = 1;
}

public sealed class BucketTile : ObstacleTile
{
    /// <summary>The block that it collects, and how many.</summary>
    public int collectBlock, collectCount;

    /// <summary>Whether it compares base ids instead of block ids.</summary>
    public bool isBase = true;

    /// <summary>Buckets above 0 fill one after the other, the lowest first.</summary>
    public int collectOrder;
}

public sealed class PartitionTile : LevelTile
{
    public override BlockType GetBlockType() => BlockType.Partition;
}

public sealed class HoleTile : LevelTile
{
    public override BlockType GetBlockType() => BlockType.Hole;
}
