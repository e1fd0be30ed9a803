using Brambello.Engine.Time;

namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>Flies to a piece that the goals want.</summary>
public sealed class MissileBomb : SpecialBlock
{
    public override IEnumerator<Wait> Explode(bool isHandleMatches, List<Tile> explodeTiles)
    {
        yield break;
    }
}
