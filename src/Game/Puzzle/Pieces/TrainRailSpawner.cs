using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>Lays a rail for each item that is collected.</summary>
public sealed class TrainRailSpawner(PuzzleBoard board) : DynamicBlockSpawner(board);
