namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>Hides in obstacles, and is collected when the last one that shelters it breaks.</summary>
public sealed class MoveCollectBlock : ObstacleBlock
{
    public void SetCollectCompleted() { }
}
