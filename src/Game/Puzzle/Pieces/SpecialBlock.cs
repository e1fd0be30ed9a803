using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

// Not built yet.

/// <summary>A piece that matches make, and that explodes step by step.</summary>
public abstract class SpecialBlock : Tile
{
    protected override int LockedSortingOrder => 103;

    public override bool IsExplodeRoutine() => true;

    public override List<Tile> Explode(bool isHandleMatches)
    {
        var hit = new List<Tile>();
        ExplodeOverlapTiles(hit);
        return hit;
    }

    public override IEnumerator<Wait> Explode(bool isHandleMatches, List<Tile> explodeTiles)
    {
        yield break;
    }

    public override void ExplodeOverlapTiles(List<Tile> explosionTiles) =>
        explosionTiles.AddIfNotContains(Board.GetOverlapExplodeTile(BlockColor.None, mX, mY));

    public override void UpdateGameState(GameState state) { }
}
