using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>
/// Wants so many blocks of one kind: each that is destroyed anywhere on the board flies to it. When it is full it breaks, in its turn,
/// and leaves its clone block, which may explode. Nothing else destroys it.
/// </summary>
public sealed class BucketBlock : LargeBlock, IGoalMissionTile
{
    private const string mIconPreStr = "monitor_";
    private const double mKillAnimLength = 0.42, BetweenIcons = 0.1;

    /// <summary>The range covers all columns and rows.</summary>
    private static readonly Vector4 EXPLODE_RANGE = new(0, -1, 0, -1);

    /// <summary>How many icons have set off from each place: they don't fly on top of each other.</summary>
    private readonly Dictionary<Vector3, int> mCollectStartPositions = [];

    /// <summary>The board waits for each icon in the air.</summary>
    private readonly Queue<PuzzleBoard.ConditionHold> flights = [];

    private BucketTile? mLevelTile;
    private BucketBlockController? mController;
    private int mCollectCount;

    /// <summary>Shows what it collects.</summary>
    public SpriteRenderer? mCollectIcon;

    /// <summary>Where the icons fly to: the sprite of what it collects, unless the template says otherwise.</summary>
    public Node? mCollectGoal;

    /// <summary>The number of blocks that it still wants.</summary>
    public int CollectCount => mCollectCount;

    /// <summary>Its place in the group that is filled one after the other; 0 when it collects for itself.</summary>
    public int CollectOrder => mLevelTile?.collectOrder ?? 0;

    protected override int ShownShield => mCollectCount;

    protected override void EnterService()
    {
        base.EnterService();
        mCollectStartPositions.Clear();
        mLevelTile = Board.CurrentLevel?.GetTile(LayerType, mX, mY) as BucketTile;
        ShowCollectCount(mLevelTile?.collectCount ?? 0);
        if (mLevelTile is null || GameTableManager.Instance.GetBlockData(mLevelTile.collectBlock) is not { } wanted)
            return;

        if (mCollectIcon is not null)
            mCollectIcon.SpriteName = mIconPreStr + wanted.icon;
        mController = Board.GetCurrentBucketController();
    }

    public override void CreateCache() => mTileCache = Filled(new BucketBlockCache());

    public override void CreateFromCache(PuzzleBoard board, TileCache cache)
    {
        base.CreateFromCache(board, cache);
        if (cache is BucketBlockCache saved)
            ShowCollectCount(saved.collectCount);
    }

    /// <summary>Hits nothing while it collects, and the whole board when it is full.</summary>
    public override List<Tile> Explode(bool isHandleMatches)
    {
        if (mCollectCount > 0)
            return [];

        var hit = BlastArea.Hit(this, BlastArea.Cells(Board.GetGridCoordinate(mX, mY, EXPLODE_RANGE)), ExplodeType.Penetrate);
        hit.Remove(this);
        return hit;
    }

    /// <summary>Counts a destroyed block. Returns false when the bucket doesn't want it, or is full.</summary>
    public bool Collect(Tile tile)
    {
        if (mCollectCount < 1 || tile == this || !IsAvailable() || !IsCollectTarget(tile))
            return false;

        mCollectCount--;
        UpdateCollectBlock(tile);
        return true;
    }

    /// <summary>Lets the icon of a block fly here, if there is a screen to show it.</summary>
    private void UpdateCollectBlock(Tile tile)
    {
        flights.Enqueue(Board.Hold(PBCondiType.Rearranging));
        if (Board.CurrentPuzzleScreen?.SetGoalElementForBlockTarget(tile, this, mCollectCount == 0, GetCollectDelay(tile)) != true)
            OnCompleteGoalMovement(mCollectCount == 0);
    }

    public Vector3 GetGoalPosition() => (mCollectGoal ?? mCollectIcon?.Node ?? Node).Position;

    public void OnCompleteGoalMovement(bool isLastCollect)
    {
        if (!flights.TryDequeue(out var flight))
            return; // it set off for another bucket, which this object was before
        ShieldText?.UpdateShield(mCollectCount);
        if (mCollectCount > 0)
            PlayAnimation(BlockAnimType.Goal);
        flight.Dispose();
        if (mCollectCount > 0 || flights.Count > 0)
            return;
        ShowPicture("_full");
        mController?.ReserveDestoryBlock(this);
    }

    /// <summary>Breaks the bucket, whose turn has come; returns false when it can't break yet.</summary>
    public bool OnExplosion()
    {
        if (mCollectCount > 0 || IsDestroyed())
            return false;
        Board.Start(BreakRoutine(Board));
        return true;
    }

    protected override void OnLayerWasLoaded(Level level)
    {
        base.OnLayerWasLoaded(level);
        if (mController is null)
            return;

        if (mCollectCount > 0)
            mController.StartCollecting(this);
        else if (mLevelTile!.collectCount > 0)
            mController.ReserveDestoryBlock(this); // it was saved before it could break
    }

    protected override void LeaveService()
    {
        mController?.Remove(this);
        mController = null;
        while (flights.TryDequeue(out var flight))
            flight.Dispose();
        base.LeaveService();
    }

    private IEnumerator<Wait> BreakRoutine(PuzzleBoard board)
    {
        using var held = board.Hold(PBCondiType.Rearranging);
        var use = new TileUse(this);
        PlayAnimation(BlockAnimType.Kill);
        yield return mKillAnimLength;
        if (use.Tile is null)
            yield break;

        var (x, y, middle, clone) = (mX, mY, Node.Position, TileData.cloneBlockID);
        ShowExplosionFx();
        board.DestroyTile(this, isScore: true);
        var left = board.CreateTileFromIndex(x, y, clone, group: 0, usePool: true, playSpawn: true);
        held.Dispose();
        if (left?.IsGenExplode() == true)
        {
            left.SetPosition(middle);
            left.AddFlag(TileFlags.Exploding);
            board.ExplodeGeneratedRainbowCombo([left], delay: 0, skipDelay: true);
        }
        else
            board.StartApplyGravityWaitAsync();
    }

    private bool IsCollectTarget(Tile tile) => mLevelTile is { } wanted && (wanted.isBase ? tile.BaseID : tile.BlockID) == wanted.collectBlock;

    /// <summary>The pieces of a special match have left their cells and lie on top of each other.</summary>
    private float GetCollectDelay(Tile tile)
    {
        var place = tile.Node.LocalPosition;
        int before = mCollectStartPositions.GetValueOrDefault(place);
        mCollectStartPositions[place] = before + 1;
        return (float)(before * BetweenIcons);
    }

    private void ShowCollectCount(int count)
    {
        mCollectCount = count;
        ShieldText?.InitShield(Sprite, count, addOrder: false, maxShield: 0);
        ShowPicture("");
    }
}

public sealed class BucketBlockCache : ObstacleTileCache
{
    public int collectCount;

    public override void Update(Tile tile)
    {
        base.Update(tile);
        if (tile is BucketBlock bucket)
            collectCount = bucket.CollectCount;
    }
}
