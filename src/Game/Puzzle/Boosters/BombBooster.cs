using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Boosters;

/// <summary>Hits an area around each chosen cell, with the walls that face it.</summary>
public sealed class BombBooster : Booster
{
    public List<Tile> mExplosionTiles { get; private set; } = [];

    /// <param name="rangeID">The area, as a row of the explode-range table.</param>
    /// <param name="effectIndex">The effect on each piece that is hit.</param>
    public void SetResolveData(PuzzleBoard board, int[]? tileArray, int rangeID, int effectIndex)
    {
        mExplosionTiles = GetExplosiveArea(board, tileArray, rangeID);
        foreach (var tile in mExplosionTiles)
        {
            if (tile.HasFlag(TileFlags.ExplodeLocked))
                continue;
            tile.SetDamageEffect(effectIndex);
            tile.ExplodeLocked();
        }
    }

    public void Resolve(PuzzleBoard board, int explodeCount, Action? callback)
    {
        if (mExplosionTiles.Count == 0)
            callback?.Invoke();
        else
            board.ExplodeGeneratedBooster(mExplosionTiles, ActionDelay, Math.Max(1, explodeCount), isNearExplodeMatch: false, callback);
    }

    /// <summary>Lists the pieces that the bomb would hit.</summary>
    public static List<Tile> GetExplosiveArea(PuzzleBoard board, int[]? tileArray, int rangeID)
    {
        var found = new List<Tile>();
        foreach (int cell in tileArray ?? [])
        {
            if (board.CurrentLevel?.GetCoordToXY(cell) is not var (x, y))
                continue;

            foreach (var (atX, atY) in BlastArea.Around(board, x, y, rangeID))
            {
                found.AddIfNotContains(board.GetSpecialExplodeTile(atX, atY, ExplodeType.General));
                found.AddRangeNotContains(board.GetGeneralExplodePartition(atX, atY, PuzzleBlockExtension.GetDirection(x, y, atX, atY)));
            }
        }

        return found;
    }
}
