using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>
/// Explosions that combos, items and pieces ask for. Each waits until the board is free, explodes its pieces one after another and lets
/// the board settle.
/// </summary>
public sealed partial class PuzzleBoard
{
    private const double ItemMarkTime = 1, ReplacedMarkTime = 2, ReplaceInterval = 0.1, RainbowComboPause = 1;

    public void ExplodeGeneratedTiles(List<Tile> genTiles, float delay, Action? callback = null) =>
        Start(ExplodeGeneratedTilesSync(genTiles, delay, isBooster: false, explodeCount: 1, isNearExplodeMatch: false, callback));

    public void ExplodeGeneratedBooster(List<Tile> genTiles, float delay, int explodeCount, bool isNearExplodeMatch, Action? callback) =>
        Start(ExplodeGeneratedTilesSync(genTiles, delay, isBooster: true, explodeCount, isNearExplodeMatch, callback));

    /// <param name="isBooster">Whether an item asked for it, which is no move.</param>
    /// <param name="explodeCount">The hits that each reached piece takes.</param>
    /// <param name="isNearExplodeMatch">Whether the neighbours are hit as by a match.</param>
    public IEnumerator<Wait> ExplodeGeneratedTilesSync(
        List<Tile> explodeTiles, float delay, bool isBooster, int explodeCount, bool isNearExplodeMatch, Action? callback)
    {
        var uses = InUse(explodeTiles);
        yield return Wait.For(BeginRequest(delay));
        if (uses.Length > 0)
        {
            if (isBooster)
                foreach (var use in uses)
                    use.Tile?.ShowBoosterFx((float)ItemMarkTime);
            foreach (var use in uses)
                yield return Wait.For(ExplodeTileRoutine(isNearExplodeMatch, use.Tile, explodeCount, isBooster));
        }

        yield return GameplayConstants.TimeBetweenExplodedRearranging;
        yield return Wait.For(ApplyGravityAsync(!isBooster, delay: 0));
        if (isBooster)
            yield return Wait.For(PuzzleYieldInstruction.WaitWhileRearrangingSync(this));
        RemovePBCondition(PBCondiType.TileExploed);
        callback?.Invoke();
    }

    /// <summary>Plays only the explosions: the caller applies gravity afterwards.</summary>
    public IEnumerator<Wait> ExplodeGeneratedTilesAsync(List<Tile> explodeTiles, float delay, int explodeCount)
    {
        var uses = InUse(explodeTiles);
        AddPBCondition(PBCondiType.TileExploed);
        yield return delay > 0 ? delay : Wait.Frame;
        foreach (var use in uses)
            yield return Wait.For(ExplodeTileRoutine(isHandleMatches: false, use.Tile, explodeCount, isBooster: false));
        RemovePBCondition(PBCondiType.TileExploed);
    }

    /// <summary>Makes the specials of a swap, and then plays the explosions, which spare them.</summary>
    /// <param name="matchCoordinate">The cells of the swap.</param>
    public void ExplodeGeneratedSpecialCombo(List<Tile> genTiles, List<int> matchCoordinate)
    {
        if (genTiles.Count > 0)
            Start(ExplodeGeneratedSpecialComboAsync(genTiles, delay: 0, matchCoordinate));
    }

    /// <param name="skipDelay">Whether to leave out the pauses in which the player sees the combo.</param>
    public void ExplodeGeneratedRainbowCombo(List<Tile> genTiles, float delay, bool skipDelay) =>
        Start(ExplodeGeneratedRainbowComboAsync(genTiles, delay, skipDelay));

    public void ReplaceGeneratedBooster(List<(Tile Tile, int Block)> replaceTiles, float delay, Action? callback) =>
        Start(ReplaceGeneratedTilesAsync(replaceTiles, delay, isBooster: true, callback));

    private IEnumerator<Wait> BeginRequest(float delay)
    {
        AddPBCondition(PBCondiType.TileExploed);
        yield return delay;
        yield return Wait.For(PuzzleYieldInstruction.WaitWhileRearrangingSync(this));
    }

    private IEnumerator<Wait> ExplodeGeneratedSpecialComboAsync(List<Tile> genTiles, float delay, List<int> matchCoordinate)
    {
        var uses = InUse(genTiles);
        yield return Wait.For(BeginRequest(delay));
        List<Tile>? made = null;
        yield return Wait.For(HandleSpecialMatches(matchCoordinate, specials => made = specials));
        var spared = InUse(made?.FindAll(static tile => tile.HasFlag(TileFlags.Destructable)) ?? []);
        foreach (var use in spared)
            use.Tile?.RemoveFlag(TileFlags.Destructable);

        foreach (var use in uses)
            yield return Wait.For(ExplodeTileRoutine(isHandleMatches: false, use.Tile, explodeCount: 1, isBooster: false));

        foreach (var use in spared)
            use.Tile?.AddFlag(TileFlags.Destructable);
        foreach (var use in spared)
            if (use.Tile is { } special && special.IsGenExplode())
                yield return Wait.For(ExplodeGeneratedTilesSync(
                    [special], delay: 0, isBooster: false, explodeCount: 1, isNearExplodeMatch: false, callback: null));
        yield return GameplayConstants.TimeBetweenExplodedRearranging;
        yield return Wait.For(ApplyGravityAsync(isPerformMove: true, delay: 0));
        RemovePBCondition(PBCondiType.TileExploed);
    }

    private IEnumerator<Wait> ExplodeGeneratedRainbowComboAsync(List<Tile> genTiles, float delay, bool skipDelay)
    {
        var uses = InUse(genTiles);
        yield return Wait.For(BeginRequest(delay));
        using (Hold(PBCondiType.Rearranging))
        {
            foreach (var use in uses)
                yield return Wait.For(ExplodeRainbowComboRoutine(use.Tile, skipDelay));
            if (!skipDelay)
                yield return GameplayConstants.TimeBetweenExplodedRearranging;
        }

        yield return Wait.For(ApplyGravityAsync(isPerformMove: true, delay: 0));
        RemovePBCondition(PBCondiType.TileExploed);
    }

    private IEnumerator<Wait> ExplodeRainbowComboRoutine(Tile? tile, bool skipDelay)
    {
        if (tile.IsBlockDestroyed())
            yield break;

        var reached = new List<Tile>();
        yield return Wait.For(ExplodeTileRecursiveRoutine(isHandleMatches: false, tile, reached));
        var uses = InUse(reached);
        DrawDarkScreen(false);
        if (!skipDelay)
            yield return GameplayConstants.TimeBetweenRainbowComboExplodeDelay;
        tile.ShowExplosionFx();
        if (!skipDelay)
            yield return RainbowComboPause;
        HitAll(uses, 1, isBooster: false, isItemShown: false);
        yield return Wait.Frame;
    }

    private IEnumerator<Wait> ReplaceGeneratedTilesAsync(List<(Tile Tile, int Block)> replaceTiles, float delay, bool isBooster, Action? callback)
    {
        var uses = replaceTiles.ConvertAll(static pair => (Use: new TileUse(pair.Tile), pair.Block));
        yield return Wait.For(BeginRequest(delay));
        if (uses.Count > 0)
        {
            foreach (var (use, block) in uses)
                yield return Wait.For(ReplaceTileRoutine(use.Tile, block));
            yield return GameplayConstants.TimeBetweenExplodedRearranging;
            yield return Wait.For(ApplyGravityAsync(!isBooster, delay: 0));
            yield return Wait.For(PuzzleYieldInstruction.WaitWhileRearrangingSync(this));
        }

        RemovePBCondition(PBCondiType.TileExploed);
        callback?.Invoke();
    }

    private IEnumerator<Wait> ReplaceTileRoutine(Tile? old, int replaceID)
    {
        if (old.GetAvailableTile() is null || GameTableManager.Instance.GetBlockData(replaceID) is null)
            yield break;

        using var held = Hold(PBCondiType.Rearranging);
        var (x, y, group) = (old!.mX, old.mY, old.GroupID);
        old.DamageEffectShow();
        DestroyReplacedTile(old);
        if (CreateTileFromIndex(x, y, replaceID, group, usePool: false, playSpawn: true) is not { } made)
            yield break;

        made.ShowBoosterFx((float)ReplacedMarkTime);
        made.PlaySpawn(isShowFX: true, isPlayAnim: true);
        yield return ReplaceInterval;
    }
}
