using System.Globalization;
using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;

namespace Brambello.Game.Puzzle.Spawners;

/// <summary>Drops one kind of block into its cells: so many in all, and so many at once. Icons above the cells tell what comes.</summary>
public sealed class AssignmentSpawner(PuzzleBoard board) : DynamicBlockSpawner(board)
{
    private const float IconAbove = 0.82f;

    private readonly List<int> mCurrentGroupRanges = [];
    private readonly List<Node> mSpawnerIconObjects = [];
    private AssignmentLevelSpawner mLevelSpawner = null!;
    private EqualBlockCollector mBlockCollector = null!;

    public int CurrentSpawnedCount { get; private set; }

    public int CurrentAccumulateCount { get; private set; }

    public override bool IsAccumulateEmptyTiles() => true;

    public override bool IsAvailable() =>
        CurrentSpawnedCount < mLevelSpawner.maxSpawnCount && mBlockCollector.Collect(completed: false).Count < mLevelSpawner.activityLimitCount;

    public override void Initialize(Level level, LevelSpawner spawner, int index)
    {
        base.Initialize(level, spawner, index);
        mLevelSpawner = (AssignmentLevelSpawner)spawner;
        mBlockCollector = new(CurrentBoard, mLevelSpawner.blockID, isBaseBlock: false);
        AllocSpawnBlockPool(mLevelSpawner.blockID, mLevelSpawner.activityLimitCount / 2);
        if (GetGroupRanges(mLevelSpawner.groupID) is not { } cells)
            return;

        mCurrentGroupRanges.AddRange(cells);
        if (mLevelSpawner.showIcon)
            CreateIconObjects(cells);
    }

    public override bool InitializeFromCache(Level level, LevelSpawner spawner, int index, SpawnerCache? cache)
    {
        if (!base.InitializeFromCache(level, spawner, index, cache))
            return false;

        if (cache is AssignementSpawnerCache saved)
            (CurrentSpawnedCount, CurrentAccumulateCount) = (saved.spawnedCount, saved.accumulateCount);
        return true;
    }

    public override void CreateCache() => mSpawnerCache = Filled(new AssignementSpawnerCache());

    public override bool CreateTiles()
    {
        bool created = false;
        mCurrentGroupRanges.ShuffleRandom();
        foreach (int cell in mCurrentGroupRanges)
        {
            if (!IsAvailable())
                break;
            if (FindFree(cell) is not var (x, y))
                continue;
            if (CurrentBoard.CreateTileFromIndex(x, y, mLevelSpawner.blockID, group: 0, usePool: true, playSpawn: false) is not { } tile)
                continue;

            CurrentBoard.MoveTileToCreatePosition(tile);
            CurrentSpawnedCount++;
            CurrentAccumulateCount += mLevelSpawner.chargingNumber;
            created = true;
        }

        return created;
    }

    public override void Destroy()
    {
        foreach (var icon in mSpawnerIconObjects)
        {
            icon.Get<TileSpawnerIcon>()?.Clear();
            icon.ReturnOrDestroy();
        }

        mSpawnerIconObjects.Clear();
    }

    private void CreateIconObjects(List<int> cells)
    {
        int[] shown = [.. cells.Where(cell => !mCurrentLevel.IsHole(cell)).Distinct()];
        if (shown.Length == 0 || CurrentBoard.GetTilePools()?.AddPool(shown.Length, TilePools.spawnerIconResource) is not { } pool)
            return;

        foreach (int cell in shown)
        {
            if (mCurrentLevel.GetCoordToXY(cell) is not var (x, y) || CurrentBoard.GetTilePos(x, y) is not { } position || pool.GetObject() is not { } icon)
                continue;

            icon.Name = string.Create(CultureInfo.InvariantCulture, $"{TilePools.spawnerIconResource} ({x} {y})");
            icon.Position = position + new Vector3(0, CurrentBoard.GetTileSize() * IconAbove, 0);
            icon.GetOrAdd<TileSpawnerIcon>().Initialize(mLevelSpawner.blockID);
            mSpawnerIconObjects.Add(icon);
        }
    }
}

public sealed class AssignementSpawnerCache : SpawnerCache
{
    public int spawnedCount, accumulateCount;

    public override void Update(TileSpawner spawner)
    {
        base.Update(spawner);
        if (spawner is AssignmentSpawner assigned)
            (spawnedCount, accumulateCount) = (assigned.CurrentSpawnedCount, assigned.CurrentAccumulateCount);
    }
}
