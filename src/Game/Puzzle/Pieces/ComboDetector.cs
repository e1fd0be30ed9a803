using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>What two pieces do together when one is dragged onto the other.</summary>
public abstract class Combo(Tile target, Tile dragged)
{
    protected Tile mTileA => target;
    protected Tile mTileB => dragged;

    /// <summary>The pieces change places in the grid.</summary>
    public virtual bool IsSwapping() => true;

    /// <summary>Changes the grid; true when the target moves to the dragged piece's cell, too.</summary>
    public virtual bool Swapping(PuzzleBoard board, int idxA, int idxB) => false;

    public virtual void Resolve(PuzzleBoard board) { }
}

public sealed class ComboDetector
{
    /// <summary>Null when the two are no combo.</summary>
    public Combo? GetCombo(Tile target, Tile dragged) => null;
}
