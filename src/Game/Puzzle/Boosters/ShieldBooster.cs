using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Boosters;

/// <summary>Lets pieces take more hits.</summary>
public sealed class ShieldBooster : Booster
{
    public List<Tile> mShieldTiles { get; private set; } = [];

    /// <summary>Chooses what is in the cells and, until there are enough, random pieces of the blocks.</summary>
    public void SetResolveData(PuzzleBoard board, int[]? tileIndx, int[]? blockIndex, int tilesCount)
    {
        mShieldTiles = FindInCells(board, tileIndx);
        Fill(mShieldTiles, FindBlocks(board, blockIndex), tilesCount);
    }

    public void Resolve(int shieldCount, int effectIndex, Action? callback)
    {
        foreach (var tile in mShieldTiles)
        {
            tile.AddShield(shieldCount);
            tile.SetDamageEffect(effectIndex);
            tile.DamageEffectShow();
        }

        callback?.Invoke();
    }
}
