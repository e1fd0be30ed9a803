using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>Sends climbers up from the bottom.</summary>
public sealed class ClimbBlockSpawner(PuzzleBoard board) : DynamicBlockSpawner(board);
