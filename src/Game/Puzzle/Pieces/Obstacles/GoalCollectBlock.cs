namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>Is collected at a goal post. It is what its row makes it.</summary>
public sealed class GoalCollectBlock : ObstacleBlock;
