namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>Explodes all blocks of one colour, or turns some of them into specials.</summary>
public sealed class RainbowBomb : SpecialBlock;
