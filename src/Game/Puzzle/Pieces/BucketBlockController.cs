using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>Lets the full buckets of a board break one after the other.</summary>
public sealed class BucketBlockController(PuzzleBoard board)
{
    public void Clear() => _ = board;
}
