namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>Takes the colour of the first match beside it, and breaks by the next one of that colour.</summary>
public sealed class ManualColorTransformBlock : ObstacleBlock;
