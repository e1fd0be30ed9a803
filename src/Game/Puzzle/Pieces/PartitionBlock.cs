namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>A wall between two cells.</summary>
public sealed class PartitionBlock : ObstacleBlock
{
    public override bool IsPartition() => true;

    public override bool IsMoveable() => false;

    public override bool IsMatchable() => false;

    public override bool IsExistUpperTile(bool checkLockTransformBlock) => false;

    public override Tile? GetExistUpperTile(bool isHigher, bool checkLockTransformBlock) => null;
}
