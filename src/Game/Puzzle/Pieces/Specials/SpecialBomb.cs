using Brambello.Engine.Time;

namespace Brambello.Game.Puzzle.Pieces.Specials;

/// <summary>Explodes over the area of its row: lines and squares.</summary>
public sealed class SpecialBomb : SpecialBlock
{
    public override List<Tile> Explode(bool isHandleMatches)
    {
        var hit = base.Explode(isHandleMatches);
        hit.AddIfNotContains(this);
        hit.AddRangeNotContains(BlastArea.Hit(this, BlastArea.Around(Board, mX, mY, TileData.explodeRange), TileData.explodeType));
        return hit;
    }

    public override IEnumerator<Wait> Explode(bool isHandleMatches, List<Tile> explodeTiles)
    {
        PlayExplosionReady();
        foreach (var tile in Explode(isHandleMatches))
        {
            if (tile.IsBlockDestroyed())
                continue;
            explodeTiles.AddIfNotContains(tile);
            tile.ExplodeLocked();
        }

        yield return Board.CurrentlyAwarding ? Board.AwardedExplodeDelayTime : GameplayConstants.TimeBetweenSpecialBlockExplodeReadyDelay;
        PlayExplosionDelay();
    }
}
