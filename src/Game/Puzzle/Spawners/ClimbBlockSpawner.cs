using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Spawners;

/// <summary>Sends climbers up from the bottom, in waves: the next one comes some moves after the last climber has gone.</summary>
public sealed class ClimbBlockSpawner(PuzzleBoard board) : DynamicBlockSpawner(board)
{
    /// <summary>A climber needs a row for itself and one to climb.</summary>
    private const int FewestRows = 2;

    private ClimbLevelSpawner mLevelSpawner = null!;
    private EqualBlockCollector mBlockCollector = null!;
    private bool isRestored;

    /// <summary>Moves that were completed when the last wave came, or when its last climber went.</summary>
    public int LastSpawnTurnNumber { get; private set; }

    /// <summary>Its living climbers, the oldest first.</summary>
    public List<ClimbHeadBlock> ClimbBlocks { get; } = [];

    private bool HasRoom => CollectBlockCount() < mLevelSpawner.activityLimitCount;

    private bool IsDue => CurrentBoard.CurrentTurnAccumulNumber - LastSpawnTurnNumber >= mLevelSpawner.spawnTurnCount;

    public override void Initialize(Level level, LevelSpawner spawner, int index)
    {
        base.Initialize(level, spawner, index);
        mLevelSpawner = (ClimbLevelSpawner)spawner;
        mBlockCollector = new(CurrentBoard, mLevelSpawner.blockID, isBaseBlock: false);
        int pooled = mLevelSpawner.activityLimitCount / 2;
        AllocSpawnBlockPool(mLevelSpawner.blockID, pooled);
        if (GameTableManager.Instance.GetBlockData(mLevelSpawner.blockID) is { refID: var tail })
            AllocSpawnBlockPool(tail, pooled);
        CurrentBoard.GetTilePools()?.AddPool(pooled, ClimbHookIcon.Resource);
        if (mLevelSpawner.isStarted)
            CurrentBoard.GetEvent<LevelLoadedEvent>()?.Add(OnLevelWasLoad);
        CurrentBoard.GetEvent<LevelRearrangePostEvent>()?.Add(OnLevelPostRearranged);
    }

    public override bool InitializeFromCache(Level level, LevelSpawner spawner, int index, SpawnerCache? cache)
    {
        isRestored = base.InitializeFromCache(level, spawner, index, cache);
        if (cache is not ClimbSpawnerCache saved)
            return isRestored;

        LastSpawnTurnNumber = saved.lastSpawnTurnNumber;
        foreach (int cell in saved.climbTiles)
        {
            if (level.GetCoordToXY(cell) is not var (x, y) || CurrentBoard.GetTile(TileLayer.Upper, x, y) is not ClimbHeadBlock head)
                continue;
            ClimbBlocks.Add(head);
            head.SetBlockSpawnerFromCache(this);
        }

        return isRestored;
    }

    public override void CreateCache() => mSpawnerCache = Filled(new ClimbSpawnerCache());

    public override bool IsAvailable() => ClimbBlocks.Count == 0 && IsDue && !IsGameEnd() && HasRoom;

    /// <summary>Returns a rope for a climber.</summary>
    public ClimbHookIcon? GetHookObject() => CurrentBoard.GetTilePools()?.GetPoolOrAddObject(ClimbHookIcon.Resource)?.Get<ClimbHookIcon>();

    /// <summary>Forgets a climber that has gone.</summary>
    public void OnBlockDestory(ClimbHeadBlock head)
    {
        if (ClimbBlocks.Remove(head) && ClimbBlocks.Count == 0)
            LastSpawnTurnNumber = CurrentBoard.CurrentTurnAccumulNumber;
    }

    private int CollectBlockCount() => mBlockCollector.Collect(completed: false).Count;

    private void OnLevelWasLoad(Level level)
    {
        if (HasRoom && (!isRestored || (IsDue && ClimbBlocks.Count == 0)))
            CreateTilesWasRearranged();
    }

    private void OnLevelPostRearranged(bool isPerformMove)
    {
        if (isPerformMove && IsAvailable() && CreateTilesWasRearranged())
            LastSpawnTurnNumber = CurrentBoard.CurrentTurnAccumulNumber;
    }

    /// <summary>Sends a wave up random columns of its group. Returns true when it has tried one, even if that was blocked.</summary>
    private bool CreateTilesWasRearranged()
    {
        List<int> cells = [.. GetGroupRanges(mLevelSpawner.groupID) ?? []];
        cells.ShuffleRandom();
        bool tried = false;
        int sent = 0;
        foreach (int cell in cells)
        {
            if (sent >= mLevelSpawner.spawnTileCount || !HasRoom)
                break;

            tried = true;
            int x = cell % mCurrentLevel.width;
            if (GetSpawnableTileColumn(x) is [var bottom, .. var above] && Send(x, bottom, above))
                sent++;
        }

        return tried;
    }

    private bool Send(int x, int y, List<int> above)
    {
        if (CurrentBoard.CreateTileFromIndex(x, y, mLevelSpawner.blockID, group: 0, usePool: true, playSpawn: false) is not ClimbHeadBlock head)
            return false;

        ClimbBlocks.Add(head);
        head.Enter(this, above);
        return true;
    }

    /// <summary>Lists the rows of a column from the bottom up; returns null when something in it stops a climber.</summary>
    private List<int>? GetSpawnableTileColumn(int x)
    {
        var rows = new List<int>();
        int top = mCurrentLevel.GetFirstColumn(x);
        for (int y = mCurrentLevel.height - 1; y >= top && top >= 0; y--)
        {
            if (!mCurrentLevel.IsHole(x, y))
            {
                if (CurrentBoard.GetTile(TileLayer.Upper, x, y).GetAvailableTile() is not null
                    || CurrentBoard.GetCenterAvailableTile(x, y)?.IsHoleLike() == true)
                    return null;
                rows.Add(y);
            }
            else if (rows.Count > 0)
                return null;
        }

        return rows.Count >= FewestRows ? rows : null;
    }
}

public sealed class ClimbSpawnerCache : SpawnerCache
{
    public int lastSpawnTurnNumber;

    /// <summary>The cells of its climbers.</summary>
    public List<int> climbTiles = [];

    public override void Update(TileSpawner spawner)
    {
        base.Update(spawner);
        if (spawner is ClimbBlockSpawner climbers)
            (lastSpawnTurnNumber, climbTiles) = (climbers.LastSpawnTurnNumber, climbers.ClimbBlocks.ConvertAll(static head => head.GetCoord()));
    }
}
