namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>An obstacle that is collected at a goal post. Its row says all else.</summary>
public sealed class GoalCollectBlock : ObstacleBlock;
