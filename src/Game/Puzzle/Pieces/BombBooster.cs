using Brambello.Game.Core;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>Hits an area around each chosen cell, with the walls that face it.</summary>
public sealed class BombBooster : Booster
{
    public List<Tile> mExplosionTiles { get; } = [];

    /// <param name="rangeID">The area, as a row of the explode-range table.</param>
    /// <param name="effectIndex">What each piece shows when it is hit.</param>
    public void SetResolveData(PuzzleBoard board, int[]? tileArray, int rangeID, int effectIndex)
    {
        foreach (int cell in tileArray ?? [])
            if (board.CurrentLevel?.GetCoordToXY(cell) is var (x, y)) AddArea(board, x, y, rangeID);
        foreach (var tile in mExplosionTiles)
        {
            if (tile.HasFlag(TileFlags.ExplodeLocked)) continue;
            tile.SetDamageEffect(effectIndex);
            tile.ExplodeLocked();
        }
    }

    public void Resolve(PuzzleBoard board, int explodeCount, Action? callback)
    {
        if (mExplosionTiles.Count == 0) callback?.Invoke();
        else board.ExplodeGeneratedBooster(mExplosionTiles, ActionDelay, Math.Max(1, explodeCount), isNearExplodeMatch: false, callback);
    }

    private void AddArea(PuzzleBoard board, int x, int y, int rangeID)
    {
        foreach (var (atX, atY) in BlastArea.Around(board, x, y, rangeID))
        {
            mExplosionTiles.AddIfNotContains(board.GetSpecialExplodeTile(atX, atY, ExplodeType.General));
            mExplosionTiles.AddRangeNotContains(board.GetGeneralExplodePartition(atX, atY, PuzzleBlockExtension.GetDirection(x, y, atX, atY)));
        }
    }
}
