namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>After a win the moves that are left become specials.</summary>
public sealed partial class PuzzleBoard
{
    public void AwardSpecialBlocks() { }
}
