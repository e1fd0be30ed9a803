using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>Explosions that combos, items and pieces ask for.</summary>
public sealed partial class PuzzleBoard
{
    public void ExplodeGeneratedTiles(List<Tile> genTiles, float delay, Action? callback = null) =>
        Start(ExplodeGeneratedTilesSync(genTiles, delay, false, 1, false, callback));

    public void ExplodeGeneratedBooster(List<Tile> genTiles, float delay, int explodeCount, bool isNearExplodeMatch, Action? callback) =>
        Start(ExplodeGeneratedTilesSync(genTiles, delay, true, explodeCount, isNearExplodeMatch, callback));

    public IEnumerator<Wait> ExplodeGeneratedTilesSync(
        List<Tile> explodeTiles, float delay, bool isBooster, int explodeCount, bool isNearExplodeMatch, Action? callback)
    {
        yield break;
    }

    public IEnumerator<Wait> ExplodeGeneratedTilesAsync(List<Tile> explodeTiles, float delay, int explodeCount)
    {
        yield break;
    }

    public void ExplodeGeneratedSpecialCombo(List<Tile> genTiles, List<int> matchCoordinate) { }

    public void ExplodeGeneratedRainbowCombo(List<Tile> genTiles, float delay, bool skipDelay) { }

    public void ReplaceGeneratedBooster(List<(Tile Tile, int Block)> replaceTiles, float delay, Action? callback) { }
}
