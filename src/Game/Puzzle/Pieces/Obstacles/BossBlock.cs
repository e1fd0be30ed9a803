using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>
/// Hides the pieces below it and attacks every few moves, unless it was hit since the last time: it puts blocks of its own on the board,
/// the nearest cells first. Its kinds differ in the cells that they choose.
/// </summary>
public abstract class BossBlock : LargeBlock
{
    private const int MostPooled = 10;

    private static readonly TileLayer[] underLayers = [TileLayer.Center, TileLayer.Lower, TileLayer.Lowest];

    private bool mIgnoreGenerate;
    private int mCumulativeTurnCount, maxShield;

    /// <summary>The move that was counted last, by what was left of the limit then.</summary>
    private int mGenerateTurnCount;

    public override int MaxShield => maxShield;

    protected override int ShownShield => CurrentShield + 1;

    public override bool IsMovableTransition(int step) => false;

    public override int GetTransitionRemainStep() => 0;

    protected override void EnterService()
    {
        base.EnterService();
        (maxShield, mIgnoreGenerate, mGenerateTurnCount, mCumulativeTurnCount) = (CurrentShield, false, -1, 0);
        if (GameTableManager.Instance.GetBlockData(TileData.cloneBlockID) is { } clone)
            Board.GetTilePools()?.AddPool(Math.Min((Board.CurrentLevel?.GetTileCount() ?? 0) / 4, MostPooled), clone.resource);
        Listen(Board.GetEvent<LevelRearrangeEndEvent>(), OnLevelWasRearranged);
    }

    public override void CreateFromCache(PuzzleBoard board, TileCache cache)
    {
        base.CreateFromCache(board, cache);
        if (cache is ObstacleTileCache saved)
            maxShield = saved.maxShield;
    }

    protected override void BeforeDestroy(bool isExplosion)
    {
        SetActiveUnderLayerTiles(true);
        base.BeforeDestroy(isExplosion);
    }

    /// <summary>Takes a worse look when two thirds of the shield are left, and again at one third. That uses up no hit.</summary>
    public override int MoveNextTransition(int step)
    {
        if (IsFinalTransition())
            return 0;

        float left = maxShield > 0 ? (float)CurrentShield / maxShield * 100 : 100;
        CurrentTransStep = Math.Min(left > 66 ? 1 : left > 33 ? 2 : 3, TileData.transitionStep);
        SetTransitionAnimation(CurrentTransStep, skipPlay: false);
        return 0;
    }

    public override int CalcExplodeDamage(int hitCount, bool isBooster)
    {
        int rest = base.CalcExplodeDamage(hitCount, isBooster);
        if (rest > 0)
            return rest;

        MoveNextTransition(1);
        OnDamage(BlockAnchor.Center);
        mIgnoreGenerate = true;
        return 0;
    }

    public override bool PlayAnimation(BlockAnimType animType, BlockAnchor dirType = BlockAnchor.Left)
    {
        if (!base.PlayAnimation(animType, dirType))
            return false;

        if (animType == BlockAnimType.Attack)
            Animator!.SetTrigger("Attack");
        return true;
    }

    /// <summary>Lists the cells that it may attack, in any order.</summary>
    protected abstract IEnumerable<(int X, int Y)> CollectTargets();

    /// <summary>Orders the attacks: cells with the lowest rank come first.</summary>
    protected virtual int Rank(int x, int y) => Distance(x, y);

    protected override void OnLayerWasLoaded(Level level)
    {
        base.OnLayerWasLoaded(level);
        SetActiveUnderLayerTiles(false);
    }

    private void SetActiveUnderLayerTiles(bool active)
    {
        foreach (int cell in Footprint.Cells)
            if (Board.CurrentLevel?.GetCoordToXY(cell) is var (x, y))
                foreach (var layer in underLayers)
                    Board.GetTile(layer, x, y).GetAvailableTile()?.SetVisible(active);
    }

    private void OnLevelWasRearranged(bool isPerformMove)
    {
        if (!isPerformMove || this.GetAvailableTile() is null || Board.CurrentTurnCount == mGenerateTurnCount)
            return;

        mGenerateTurnCount = Board.CurrentTurnCount;
        if (++mCumulativeTurnCount < TileData.intervalTurn)
            return;

        if (!mIgnoreGenerate && GenerateTiles())
            OnAttack();
        (mIgnoreGenerate, mCumulativeTurnCount) = (false, 0);
    }

    /// <summary>Fills as many cells as its row says, one at least. Returns true when a block came.</summary>
    private bool GenerateTiles()
    {
        int made = 0;
        foreach (var (x, y) in CollectTargets().Distinct().Where(cell => !InnerCoord(cell.X, cell.Y)).OrderBy(cell => Rank(cell.X, cell.Y)))
            if (Board.ReplaceTile(x, y, TileData.cloneBlockID) is not null && ++made >= TileData.cloneBlockCount)
                break;
        return made > 0;
    }

    private void OnAttack()
    {
        PlayEffect(TileData.attackFX);
        PlayAnimation(BlockAnimType.Attack);
        PuzzleServices.Instance.CountAttack(this);
    }
}

/// <summary>Attacks colour blocks.</summary>
public sealed class CenterBossBlock : BossBlock
{
    protected override IEnumerable<(int X, int Y)> CollectTargets() =>
        Board.CollectOpenColorBlocks().Where(static tile => tile is not ColorChangeBlock).Select(static tile => (tile.mX, tile.mY));
}

/// <summary>Attacks whatever lies open and can be destroyed.</summary>
public sealed class UpperBossBlock : BossBlock
{
    protected override IEnumerable<(int X, int Y)> CollectTargets()
    {
        foreach (var entry in Board.CenterLayer ?? [])
            if (entry.GetAvailableTile() is { GroupID: 0 } tile and not ColorChangeBlock
                && tile.IsDestuctable() && !tile.IsHoleLike() && !tile.IsExistUpperTile(false))
                yield return (tile.mX, tile.mY);
    }
}

/// <summary>Attacks the ground where it is free: above hidden things first.</summary>
public sealed class LowerBossBlock : BossBlock
{
    private const int First = 1000;

    protected override IEnumerable<(int X, int Y)> CollectTargets()
    {
        for (int y = 0; y < Board.CurrentLevel!.height; y++)
            for (int x = 0; x < Board.CurrentLevel.width; x++)
                if (IsOpen(x, y))
                    yield return (x, y);
    }

    protected override int Rank(int x, int y) => Distance(x, y) - (Standing(TileLayer.Lowest, x, y) is null ? 0 : First);

    private bool IsOpen(int x, int y) =>
        !Board.IsHoleTile(x, y) && Standing(TileLayer.Lower, x, y) is null && Standing(TileLayer.Center, x, y) is not ColorChangeBlock
        && Standing(TileLayer.Center, x, y)?.IsHoleLike() != true && Standing(TileLayer.Upper, x, y)?.IsHoleLike() != true;

    private Tile? Standing(TileLayer layer, int x, int y) => Board.GetTile(layer, x, y).GetAvailableTile();
}
