namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>Explodes over the area of its row: lines and squares.</summary>
public sealed class SpecialBomb : SpecialBlock;
