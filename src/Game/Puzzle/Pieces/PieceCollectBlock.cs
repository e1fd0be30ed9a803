namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>Lies below an area of the board, and is collected when the area is free.</summary>
public sealed class PieceCollectBlock : ObstacleBlock
{
    public bool IsCollectCompleted() => false;
}
