using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>Gives the colour blocks new colours until a move is possible.</summary>
public static class WaitWhileLevelRegen
{
    /// <param name="completion">Gets the new pieces, unless nothing had to be done.</param>
    public static void Excute(PuzzleBoard board, Action<List<Tile>>? completion) { }
}
