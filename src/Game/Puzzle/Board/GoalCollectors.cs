using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>Blocks that have come to a goal post.</summary>
public sealed class GoalBlockCollector(PuzzleBoard board) : TileCollector(board)
{
    public override List<Tile> Collect(bool completed) => [];
}

/// <summary>Pieces whose area is free.</summary>
public sealed class PieceBlockCollector(PuzzleBoard board) : TileCollector(board)
{
    public override List<Tile> Collect(bool completed) => [];
}

/// <summary>Blocks that hide in obstacles, and lets them move on.</summary>
public sealed class MoveBlockCollector(PuzzleBoard board) : TileCollector(board)
{
    public override List<Tile> Collect(bool completed) => [];
}
