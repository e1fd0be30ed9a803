namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>Lies over a piece and holds it, every other move.</summary>
public sealed class LockTransformBlock : ObstacleBlock
{
    public bool IsOpen() => CurrentTransStep == 2;
}
