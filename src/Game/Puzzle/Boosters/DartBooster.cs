using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Boosters;

/// <summary>Hits single pieces, and what is beside them as a match would.</summary>
public sealed class DartBooster : Booster
{
    public List<Tile> mExplosionTiles { get; private set; } = [];

    /// <summary>Chooses what is in the cells and, until there are enough, random pieces of the blocks and then of the colours.</summary>
    /// <param name="explodeCount">How many are enough.</param>
    /// <param name="effectIndex">The effect on each piece that is hit.</param>
    public void SetResolveData(PuzzleBoard board, int[]? tileIndx, int[]? blockIndex, BlockColor[]? blockColor, int explodeCount, int effectIndex)
    {
        mExplosionTiles = FindInCells(board, tileIndx);
        Fill(mExplosionTiles, FindTargets(board, FindBlocks(board, blockIndex)), explodeCount);
        Fill(mExplosionTiles, FindTargets(board, (blockColor ?? []).SelectMany(color => board.CollectTilesByColor(color, includeOthers: true))), explodeCount);
        foreach (var tile in mExplosionTiles)
            tile.SetDamageEffect(effectIndex);
    }

    public void Resolve(PuzzleBoard board, int explodeCount, Action? callback)
    {
        if (mExplosionTiles.Count == 0)
            callback?.Invoke();
        else
            board.ExplodeGeneratedBooster(mExplosionTiles, ActionDelay, Math.Max(1, explodeCount), isNearExplodeMatch: true, callback);
    }

    /// <summary>Returns what is hit for each of these pieces: itself, or what covers it. A worn down piece of a group is left out.</summary>
    private static IEnumerable<Tile> FindTargets(PuzzleBoard board, IEnumerable<Tile> wanted) =>
        from tile in wanted
        where MissionBlockGuide.AvaliaveTargetTile(tile)
        let hit = board.GetSpecialExplodeTile(tile.mX, tile.mY, ExplodeType.General).GetAvailableTile()
        where hit is not null && (!hit.IsGroupTile() || hit.GetTransitionRemainStep() != 0)
        select hit;
}
