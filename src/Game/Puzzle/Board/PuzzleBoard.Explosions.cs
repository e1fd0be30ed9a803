using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Puzzle.Pieces.Specials;

namespace Brambello.Game.Puzzle.Board;

/// <summary>
/// How explosions spread. First all is gathered that one explosion reaches, specials that it sets off included; then each of these
/// pieces takes its hit.
/// </summary>
public sealed partial class PuzzleBoard
{
    /// <summary>Counts the hits that may have changed something.</summary>
    private int hits;

    /// <summary>Plays one explosion with all that it sets off; each piece that it reaches takes one hit.</summary>
    public void ExplodeTile(bool isHandleMatches, Tile? tile)
    {
        var reached = new List<Tile>();
        ExplodeTileRecursive(isHandleMatches, tile, reached);
        if (reached.Count == 0)
            return;

        int score = 0;
        foreach (var one in reached)
            score += Hit(one, hitCount: 1, isBooster: false);
        CountExplosion(score);
    }

    /// <summary>Plays an explosion with all that it sets off over time, as specials need it.</summary>
    public IEnumerator<Wait> ExplodeTileRoutine(bool isHandleMatches, Tile? tile, int explodeCount, bool isBooster)
    {
        if (tile.IsBlockDestroyed())
            yield break;

        using var held = Hold(PBCondiType.Rearranging);
        var reached = new List<Tile>();
        TileUse[] uses;
        try
        {
            yield return Wait.For(ExplodeTileRecursiveRoutine(isHandleMatches, tile, reached));
            if (reached.Count == 0)
                yield break;

            uses = InUse(reached);
            foreach (var one in reached)
                (one as SpecialBlock)?.PlayExplosion();
            if (reached.Exists(static one => one is SpecialBlock and not MissileBomb))
                yield return GameplayConstants.TimeBetweenSpecialBlockExplodeDelay;
        }
        finally
        {
            DrawDarkScreen(false);
        }

        HitAll(uses, explodeCount, isBooster, isItemShown: true);
    }

    /// <summary>Gathers over time what an explosion reaches; nothing takes a hit yet.</summary>
    public IEnumerator<Wait> ExplodeTileRecursiveRoutine(bool isHandleMatches, Tile? tile, List<Tile> explodedTiles)
    {
        if (tile.IsBlockDestroyed())
            yield break;

        if (SceneWorld.Clock.Scale == 0)
            yield return Wait.For(PuzzleYieldInstruction.WaitWhilePauseSync(this));
        List<Tile> hit;
        if (tile.IsExplodeRoutine())
        {
            DrawDarkScreen(true);
            yield return Wait.For(tile.Explode(isHandleMatches, hit = []));
        }
        else
            hit = tile.Explode(isHandleMatches);
        if (hit.Remove(tile))
            explodedTiles.AddIfNotContains(tile);
        foreach (var next in hit)
        {
            if (!Reach(next, explodedTiles))
                continue;

            if (next.IsExplodeRoutine())
                yield return Wait.For(ExplodeTileRecursiveRoutine(isHandleMatches, next, explodedTiles));
            else
                ExplodeTileRecursive(isHandleMatches, next, explodedTiles);
        }
    }

    /// <summary>Hits one piece once, and sets nothing off.</summary>
    public void ExplodeTileNonRecursive(Tile? tile, bool isScore, bool isShowFx)
    {
        if (!tile.IsBlockDestroyed() && tile.ExplodeDamage(hitCount: 1, isBooster: false))
            Remove(tile, isScore, isShowFx);
    }

    /// <summary>Takes a piece away whatever shield or steps it has left, unless it can't be destroyed at all.</summary>
    public void DestroyTileNonRecursive(Tile? tile, bool isScore, bool isShowFx)
    {
        if (!tile.IsBlockDestroyed() && tile.HasFlag(TileFlags.Destructable))
            Remove(tile, isScore, isShowFx);
    }

    /// <summary>Takes a piece away without an explosion.</summary>
    public bool DestroyTile(Tile? tile, bool isScore)
    {
        if (tile.IsBlockDestroyed())
            return false;

        if (isScore)
            Score(tile);
        tile.Destroy(isExplosion: false, isScore);
        return true;
    }

    /// <summary>Takes a piece away because another block comes in its place.</summary>
    public void DestroyReplacedTile(Tile? tile)
    {
        // No new changing block ever falls in: if it weren't collected here, a goal that asks for all of them would be out of reach.
        if (tile is ColorChangeBlock)
            DestroyTileNonRecursive(tile, isScore: true, isShowFx: false);
        else
            DestroyTile(tile, isScore: false);
    }

    public bool HasGroupTiles() => CurrentPuzzleGrid?.TileGroups.Count > 0;

    /// <summary>Takes away the groups of which every piece is worn down.</summary>
    public IEnumerator<Wait> HandleGroupTilesResolves()
    {
        if (CurrentPuzzleGrid is not { } grid)
            yield break;

        var finished = grid.TileGroups.Where(static group => !group.Value.Exists(static tile => tile.HasFlag(TileFlags.GroupMember))).ToList();
        if (finished.Count == 0)
            yield break;

        AddPBCondition(PBCondiType.TileExploed);
        using (Hold(PBCondiType.Rearranging))
        {
            List<Tile> tiles = [.. finished.SelectMany(static group => group.Value).Distinct()];
            foreach (var (group, _) in finished)
                grid.ForgetGroup(group);
            yield return Wait.For(ExplodeGroupTilesAsync(tiles));
        }

        RemovePBCondition(PBCondiType.TileExploed);
    }

    private void ExplodeTileRecursive(bool isHandleMatches, Tile? tile, List<Tile> reached)
    {
        if (tile.IsBlockDestroyed())
            return;

        var hit = tile.Explode(isHandleMatches);
        if (hit.Remove(tile))
            reached.AddIfNotContains(tile);
        foreach (var next in hit)
            if (Reach(next, reached))
                ExplodeTileRecursive(isHandleMatches, next, reached);
    }

    /// <summary>Adds a piece to those that an explosion reaches. Returns false when it is gone, can't break, or was reached before.</summary>
    private static bool Reach(Tile tile, List<Tile> reached)
    {
        if (tile.IsBlockDestroyed() || !tile.HasFlag(TileFlags.Destructable) || reached.Contains(tile))
            return false;
        reached.Add(tile);
        return true;
    }

    private static TileUse[] InUse(List<Tile> tiles) => [.. tiles.Select(static tile => new TileUse(tile))];

    /// <param name="isItemShown">Whether to show the effect of the item that hit them.</param>
    private void HitAll(TileUse[] reached, int hitCount, bool isBooster, bool isItemShown)
    {
        int score = 0;
        foreach (var use in reached)
        {
            if (use.Tile is not { } tile)
                continue;

            tile.ExplodeUnlocked();
            if (isItemShown)
                tile.DamageEffectShow();
            score += Hit(tile, hitCount, isBooster);
        }

        CountExplosion(score);
    }

    /// <summary>Hits a piece and takes it away when that was too much for it. A group goes as a whole, later. Returns the score.</summary>
    private int Hit(Tile tile, int hitCount, bool isBooster)
    {
        if (tile.IsBlockDestroyed())
            return 0;

        bool isGroup = tile.IsGroupTile();
        if (!isGroup || tile.HasFlag(TileFlags.GroupMember))
            hits++;
        bool isOver = tile.ExplodeDamage(hitCount, isBooster);
        if (isGroup)
            tile.RemoveGroup();
        else if (isOver)
            return BlowUp(tile);
        return 0;
    }

    private int BlowUp(Tile tile)
    {
        int score = tile.GetScore();
        tile.ShowExplosionFx();
        if (CurrentGameState is { } state)
            tile.UpdateGameState(state);
        tile.Destroy(isExplosion: true, isScore: true);
        return score;
    }

    /// <summary>Counts an explosion that scored as one, however many pieces it destroyed.</summary>
    private void CountExplosion(int score)
    {
        if (score > 0)
        {
            consecutiveCascades++;
            CurrentPuzzleStage?.UpdateScore(score);
        }

        UpdateGoals();
    }

    private void Remove(Tile tile, bool isScore, bool isShowFx)
    {
        if (isShowFx)
            tile.ShowExplosionFx();
        if (isScore)
        {
            consecutiveCascades++;
            Score(tile);
        }

        tile.Destroy(isExplosion: true, isScore: true);
    }

    private void Score(Tile tile)
    {
        if (CurrentPuzzleStage is not { } stage)
            return;

        tile.UpdateGameState(stage.CurrentScore);
        stage.UpdateScore(tile.GetScore());
        UpdateGoals();
    }

    private void UpdateGoals()
    {
        if (CurrentGameState is { } state)
            CurrentPuzzleScreen?.UpdateGoals(state);
    }

    private IEnumerator<Wait> ExplodeGroupTilesAsync(List<Tile> explodeTiles)
    {
        const double PauseSeconds = 1, KillSeconds = 0.52;
        if (explodeTiles.Count == 0)
            yield break;

        var uses = InUse(explodeTiles);
        yield return PauseSeconds;
        foreach (var use in uses)
            use.Tile?.PlayAnimation(BlockAnimType.Kill);
        yield return KillSeconds;
        int score = 0;
        foreach (var use in uses)
        {
            if (use.Tile is not { } tile)
                continue;

            tile.ResetGroupID();
            score += BlowUp(tile);
            consecutiveCascades++;
        }

        if (score > 0)
            CurrentPuzzleStage?.UpdateScore(score);
        UpdateGoals();
    }
}
