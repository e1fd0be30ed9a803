using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>Lets blocks spread.</summary>
public sealed class ProliferationSpawner(PuzzleBoard board) : TileSpawner(board)
{
    public override bool IsAvailable() => false;

    public override bool CreateTiles() => false;
}
