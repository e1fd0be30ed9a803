using System.Globalization;
using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Spawners;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>
/// Climbs a row every few moves, on a rope that hangs down its column; at the top the stage is lost. The cells above it are taken by its
/// <see cref="ClimbTailBlock"/>s: whatever hits one of them hits the climber.
/// </summary>
public sealed class ClimbHeadBlock : ObstacleBlock
{
    private const int Above = 100, EntryDepth = 2;
    private const double HookTime = 0.5, UnrollTime = 0.65, RiseTime = 1, ClimbTime = 0.5;
    private const float FadeTime = 0.2f;

    private bool mClimbCompleted, mExplodedFromTailTile;
    private int mCumulativeTurnCount;
    private ClimbHookIcon? mClimbHookIcon;
    private ClimbBlockSpawner? mClimbSpawner;

    public List<ClimbTailBlock> TailTiles { get; } = [];

    /// <summary>The row that it must not reach.</summary>
    public int CompletColumn { get; private set; }

    public ClimbBlockSpawner? ClimbSpawner => mClimbSpawner;

    /// <summary>Returns the number of rows that it still has to climb.</summary>
    private int GetColumnBetweenCount() => Math.Max(mY - CompletColumn, 0);

    protected override void EnterService()
    {
        base.EnterService();
        CompletColumn = 0;
        mCumulativeTurnCount = 0;
        mClimbCompleted = false;
        mExplodedFromTailTile = false;
        mClimbSpawner = null;
        TailTiles.Clear();
    }

    public override void CreateCache() => mTileCache = Filled(new ClimbTileCache());

    /// <summary>Gives a restored climber its spawner again.</summary>
    public void SetBlockSpawnerFromCache(ClimbBlockSpawner spawner)
    {
        mClimbSpawner = spawner;
        if (mTileCache is not ClimbTileCache saved)
            return;

        CreateHookAndTailTiles(saved.tailTiles, saved.completColumn);
        mClimbCompleted = GetColumnBetweenCount() == 0;
        mClimbHookIcon?.OnMoveUpperClimingFromCache(GetColumnBetweenCount());
        Land();
    }

    /// <summary>Lets it come up from below the board on its rope. It counts moves once it is there.</summary>
    /// <param name="above">The rows up to the top one.</param>
    public void Enter(ClimbBlockSpawner spawner, List<int> above)
    {
        mClimbSpawner = spawner;
        CreateHookAndTailTiles(above, above[^1]);
        Start(EnterRoutine());
    }

    public override List<Tile> Explode(bool isHandleMatches) => mClimbCompleted || !IsAvailable() ? [] : [this, .. TakeTails()];

    /// <summary>Called when an explosion has reached it through one of its tail pieces.</summary>
    public void OnExplodeTailTile(List<Tile> explosionTiles)
    {
        if (mClimbCompleted || TailTiles.Count == 0)
            return;

        mExplodedFromTailTile = true;
        explosionTiles.AddRangeNotContains(TakeTails());
        explosionTiles.AddIfNotContains(this);
    }

    public override void OnDamage(BlockAnchor dirType)
    {
        if (!mExplodedFromTailTile)
            base.OnDamage(dirType);
        mExplodedFromTailTile = false;
    }

    public override bool PlayAnimation(BlockAnimType animType, BlockAnchor dirType = BlockAnchor.Left)
    {
        if (!base.PlayAnimation(animType, dirType))
            return false;

        if (animType == BlockAnimType.Climing)
            Animator!.SetBool("Climing", dirType == BlockAnchor.Top);
        if (animType != BlockAnimType.Failed)
            return true;

        SetSorting(GetLayerSortingOrder() + Above);
        Animator!.SetTrigger("Failed");
        return true;
    }

    public override void SetSorting(int addOrder)
    {
        base.SetSorting(addOrder);
        mClimbHookIcon?.SetSorting(HasFlag(TileFlags.Visible) ? addOrder : GetLayerSortingOrder());
    }

    protected override void BeforeDestroy(bool isExplosion)
    {
        foreach (var tail in TailTiles.ToArray())
            Board.DestroyTile(tail, isScore: false);
        mClimbSpawner?.OnBlockDestory(this);
        base.BeforeDestroy(isExplosion);
    }

    protected override void LeaveService()
    {
        StopAll();
        mClimbHookIcon?.Node.ReturnOrDestroy();
        mClimbHookIcon = null;
        base.LeaveService();
    }

    private void CreateHookAndTailTiles(List<int> rows, int top)
    {
        CompletColumn = top;
        foreach (int y in rows)
        {
            // A board that an earlier version saved has them already.
            var tail = Board.GetTile(LayerType, mX, y).GetAvailableTile() ?? Board.CreateTileFromIndex(mX, y, RefID, group: 0, usePool: true, playSpawn: false);
            if (tail is not ClimbTailBlock piece)
                continue;
            piece.Head = this;
            TailTiles.Add(piece);
        }

        mClimbHookIcon = mClimbSpawner?.GetHookObject();
        if (mClimbHookIcon is null)
            return;

        mClimbHookIcon.Create(Board.GetTileSize());
        mClimbHookIcon.Node.Name = string.Create(CultureInfo.InvariantCulture, $"{ClimbHookIcon.Resource} ({mX} {CompletColumn})");
        mClimbHookIcon.Node.Position = Board.GetTilePos(mX, CompletColumn)!.Value + new Vector3(0, Board.GetTileSize(), 0);
        mClimbHookIcon.SetSorting(GetLayerSortingOrder());
    }

    private IEnumerator<Wait> EnterRoutine()
    {
        var home = Node.LocalPosition;
        SetPosition(Node.Position - new Vector3(0, EntryDepth * Board.GetTileSize(), 0));
        SetVisible(false);
        mClimbHookIcon?.OnSpawn();
        yield return HookTime;
        mClimbHookIcon?.OnMoveUpperCliming(GetColumnBetweenCount() + EntryDepth, UnrollTime);
        yield return UnrollTime;
        SetVisible(true);
        PlaySpawn(isShowFX: true, isPlayAnim: true);
        Node.FadeIn(0, FadeTime, Curve.QuadInOut);
        mClimbHookIcon?.OnMoveUpperCliming(GetColumnBetweenCount(), RiseTime);
        yield return Wait.For(Glide(Tween.MoveLocal(Node, home, RiseTime, Curve.QuadInOut)));
        Land();
    }

    private void Land()
    {
        OnFallLanding();
        Listen(Board.GetEvent<LevelRearrangeEndEvent>(), OnLevelWasRearranged);
    }

    private void OnLevelWasRearranged(bool isPerformMove)
    {
        if (!isPerformMove || !IsAvailable())
            return;

        if (mClimbCompleted)
            OnClimbCompleted(delay: 0);
        else if (++mCumulativeTurnCount >= TileData.intervalTurn)
        {
            mCumulativeTurnCount = 0;
            MoveToNextTile();
        }
    }

    private void MoveToNextTile()
    {
        var (x, y) = (mX, mY - 1);
        if (Board.IsStageEnd() || Board.IsHoleTile(x, y) || Board.GetCenterAvailableTile(x, y)?.IsHoleLike() == true)
            return;

        var above = Board.GetTile(LayerType, x, y).GetAvailableTile();
        if (above is not (null or ClimbTailBlock))
            return;

        Board.DestroyTile(above, isScore: false);
        Board.SetTile(LayerType, tile: null, mX, mY, coordinate: false);
        Board.SetTile(LayerType, this, x, y, coordinate: true);
        Start(ClimbRoutine(Board.GetTilePos(x, y)!.Value));
    }

    private IEnumerator<Wait> ClimbRoutine(Vector3 cell)
    {
        bool arrives = GetColumnBetweenCount() == 0;
        using (arrives ? Board.Hold(PBCondiType.Rearranging) : null)
        {
            PlayAnimation(BlockAnimType.Climing, BlockAnchor.Top);
            mClimbHookIcon?.OnMoveUpperCliming(GetColumnBetweenCount(), ClimbTime);
            yield return Wait.For(Glide(Tween.Move(Node, cell, ClimbTime, Curve.QuadInOut)));
            PlayAnimation(BlockAnimType.Climing, BlockAnchor.Center);
        }

        if (arrives)
        {
            mClimbCompleted = true;
            RemoveFlag(TileFlags.Destructable);
            PlayAnimation(BlockAnimType.Failed, BlockAnchor.Top);
            OnClimbCompleted((float)GameplayConstants.TimeBetweenClimbFailedDelay);
        }
        else if (mClimbSpawner?.ClimbBlocks is [.., var last] && last == this)
            Board.StartApplyGravityWaitAsync();
    }

    private void OnClimbCompleted(float delay)
    {
        if (!Board.IsStageEnd())
            Board.LoseStage(delay);
    }

    /// <summary>A movement that ends with its time on the board.</summary>
    private Sequence Glide(Tween way)
    {
        MoveSequenceCreate();
        MoveSequence!.Append(way).Play();
        return MoveSequence;
    }

    private List<Tile> TakeTails()
    {
        List<Tile> tails = [.. TailTiles.Where(static tail => tail.IsAvailable())];
        TailTiles.Clear();
        return tails;
    }
}

public sealed class ClimbTileCache : ObstacleTileCache
{
    public int completColumn, spawnerGroup, spawnerIndex;

    /// <summary>The rows of its tail, from the bottom up.</summary>
    public List<int> tailTiles = [];

    public override void Update(Tile tile)
    {
        base.Update(tile);
        if (tile is not ClimbHeadBlock head)
            return;

        completColumn = head.CompletColumn;
        tailTiles = [.. head.TailTiles.Where(static tail => tail.IsAvailable()).Select(static tail => tail.mY)];
        if (head.ClimbSpawner is { } spawner)
            (spawnerGroup, spawnerIndex) = (spawner.GetGroupID(), spawner.Index);
    }
}
