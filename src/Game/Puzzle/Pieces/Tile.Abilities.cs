using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>What the piece is and can do. That depends on its row, and on the cover of its cell.</summary>
public abstract partial class Tile
{
    public int GetScore() => TileData.score;

    public BlockType GetBlockType() => TileData.type;

    public BlockSubType GetBlockSubType() => TileData.sub;

    public bool IsCenterLayer() => LayerType == TileLayer.Center;

    public bool IsSelectExplode() => TileData.selectExplodeCheck == 1;

    public bool IsGenExplode() => TileData.genExplodeCheck == 1;

    public bool IsProliferationCheck() => TileData.proliferationCheck == 1;

    public bool IsCollectCheck() => TileData.collectCheck == 1;

    /// <summary>Whether lines, bombs and items may hit it.</summary>
    public virtual bool IsGeneralExplode() => TileData.specialExplodeCheck == 1;

    public virtual bool IsMatchCheck() => TileData.matchCheck == 1;

    public virtual bool IsPartition() => false;

    public virtual bool IsDestuctable() => HasFlag(TileFlags.Destructable);

    /// <summary>Whether it neither moves nor breaks.</summary>
    public virtual bool IsHoleLike() => !HasFlag(TileFlags.Destructable) && TileData.moveCheck != 1;

    /// <summary>Whether it can move. On the centre layer a cover that can't move holds it.</summary>
    public virtual bool IsMoveable()
    {
        if (IsCenterLayer() && Board.GetTile(TileLayer.Upper, mX, mY).GetAvailableTile() is { } cover && !cover.IsMoveable())
            return false;
        return TileData.moveCheck == 1;
    }

    /// <summary>Whether it takes part in matches where it stands: a cover has to let it.</summary>
    public virtual bool IsMatchable() =>
        IsCenterLayer() && IsMatchCheck() && Board.GetTile(TileLayer.Upper, mX, mY).GetAvailableTile()?.IsMatchCheck() != false;
}
