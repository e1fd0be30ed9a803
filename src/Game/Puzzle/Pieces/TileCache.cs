using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>
/// A piece as it is saved with a running stage. A kind that has more to keep adds a record class of its own, whose
/// <see cref="Update"/> calls the base first, and overrides <see cref="Tile.CreateCache"/> and <see cref="Tile.CreateFromCache"/>.
/// </summary>
public class TileCache
{
    public int x, y, index, shield, group;

    /// <summary>Takes over the piece's present state.</summary>
    public virtual void Update(Tile tile) =>
        (x, y, index, shield, group) = (tile.mX, tile.mY, tile.BlockID, tile.CurrentShield, tile.GroupID);
}

public sealed class ColorChangeTileCache : TileCache
{
    public BlockColor color;

    public override void Update(Tile tile)
    {
        base.Update(tile);
        if (tile is ColorChangeBlock block) color = block.color;
    }
}

public class ObstacleTileCache : TileCache
{
    public int transStep = 1, maxShield = 1;

    /// <summary>A piece of a cell group that still has to be worn down.</summary>
    public bool isGroupMember;

    public override void Update(Tile tile)
    {
        base.Update(tile);
        isGroupMember = tile.HasFlag(TileFlags.GroupMember);
        if (tile is ObstacleBlock block) (transStep, maxShield) = (block.CurrentTransStep, block.MaxShield);
    }
}

public sealed class TrainTileCache : ObstacleTileCache
{
    public bool isHeadTrain;
    public int tailCount = 1;

    public override void Update(Tile tile)
    {
        base.Update(tile);
        if (tile is TrainBlock car) (isHeadTrain, tailCount) = (car.IsHeadTrain(), car.AllocTailCount);
    }
}
