using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>Puts on the board what generators fire.</summary>
public sealed class GeneratorBlockSpawner(PuzzleBoard board) : DynamicBlockSpawner(board);
