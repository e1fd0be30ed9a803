namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>Hides in obstacles, and is collected when the last one that shelters it breaks.</summary>
public sealed class MoveCollectBlock : ObstacleBlock
{
    public bool IsCollectCompleted() => false;

    public void SetCollectCompleted() { }

    /// <summary>Goes on into another obstacle; false when that has no room for it.</summary>
    public bool MoveObstacleInside(ObstacleBlock obstacleBlock) => false;
}
