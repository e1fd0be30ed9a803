using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>
/// Can't be destroyed: hits charge it step by step, and at the last step it fires. Its <see cref="Spawners.GeneratorBlockSpawner"/> makes
/// something of that when the board has settled, and switches it off when it has made enough.
/// </summary>
public sealed class GeneratorBlock : ObstacleBlock
{
    private const double FiringTime = 0.01;

    public bool IsTerminated { get; private set; }

    /// <summary>Whether it has reached its last step and is about to fire.</summary>
    public bool IsGenerate { get; private set; }

    protected override void EnterService()
    {
        base.EnterService();
        IsTerminated = IsGenerate = false;
    }

    public override void CreateCache() => mTileCache = Filled(new GeneratorBlockCache());

    public override void CreateFromCache(PuzzleBoard board, TileCache cache)
    {
        base.CreateFromCache(board, cache);
        if (cache is not GeneratorBlockCache saved)
            return;

        IsGenerate = saved.isGenerate;
        if (saved.isTerminated)
            Terminate();
    }

    public override int MoveNextTransition(int step)
    {
        if (IsTerminated)
        {
            RestoreTransition();
            return 0;
        }

        int moved = base.MoveNextTransition(step);
        if (!IsFinalTransition())
            return moved;

        IsGenerate = true;
        RestoreTransition();
        return moved;
    }

    public override int CalcExplodeDamage(int hitCount, bool isBooster)
    {
        base.CalcExplodeDamage(hitCount, isBooster);
        if (hitCount >= 1 && !IsTerminated && IsGenerate)
        {
            IsGenerate = false;
            Board.GetEvent<GeneratorSpawn>()?.Raise(new(BlockID, GetCoord()));
        }

        return 0;
    }

    /// <summary>Shows for a moment how it fires.</summary>
    public void OnGenerate()
    {
        SetTransitionAnimation(TileData.transitionStep, skipPlay: false);
        IsGenerate = false;
        var use = new TileUse(this);
        SceneWorld.Calls.After(this, FiringTime, () =>
        {
            if (use.Tile is not null && !IsTerminated)
                SetCurrentTransitionAnimation();
        });
    }

    /// <summary>Switches it off: from then on hits do nothing to it.</summary>
    public void Terminate()
    {
        (IsTerminated, IsGenerate) = (true, false);
        RestoreTransition();
    }

    /// <summary>Takes it back to its first step, as it was before any hit.</summary>
    public void RestoreTransition()
    {
        CurrentTransStep = 1;
        SetCurrentTransitionAnimation();
        if (IsTerminated)
            ShowPicture("_off");
    }

    private void SetCurrentTransitionAnimation() => SetTransitionAnimation(CurrentTransStep, skipPlay: false);
}

public sealed class GeneratorBlockCache : ObstacleTileCache
{
    public bool isTerminated, isGenerate;

    public override void Update(Tile tile)
    {
        base.Update(tile);
        if (tile is GeneratorBlock block)
            (isTerminated, isGenerate) = (block.IsTerminated, block.IsGenerate);
    }
}
