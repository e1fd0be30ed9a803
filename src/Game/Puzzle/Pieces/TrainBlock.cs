namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>A car of a train.</summary>
public abstract class TrainBlock : ObstacleBlock
{
    /// <summary>The next cell of its rail is free to go.</summary>
    public bool IsMoveableNextRail() => false;
}
