using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Spawners;

/// <summary>Puts new pieces on a board. It lives as long as the level, and so does what it listens to.</summary>
public abstract class TileSpawner(PuzzleBoard board)
{
    protected SpawnerCache? mSpawnerCache { get; set; }

    protected Level mCurrentLevel { get; private set; } = null!;

    /// <summary>Its place among the level's spawners, by which it is saved.</summary>
    public int Index { get; private set; }

    public PuzzleBoard CurrentBoard => board;

    public LevelSpawner? CurrentLevelSpawner { get; private set; }

    public virtual void Initialize(Level level, LevelSpawner spawner, int index)
    {
        mCurrentLevel = level;
        CurrentLevelSpawner = spawner;
        Index = index;
        if (mSpawnerCache is null)
            CreateCache();
    }

    /// <summary>Restores a saved spawner; returns false without a record. A derived class that keeps more overrides it and calls the base first.</summary>
    public virtual bool InitializeFromCache(Level level, LevelSpawner spawner, int index, SpawnerCache? cache)
    {
        mSpawnerCache = cache;
        Initialize(level, spawner, cache?.index ?? index);
        return cache is not null;
    }

    public virtual void Destroy() { }

    /// <summary>Whether the board has to count emptied cells for it.</summary>
    public virtual bool IsAccumulateEmptyTiles() => false;

    /// <summary>Whether it may create pieces now.</summary>
    public abstract bool IsAvailable();

    /// <summary>Creates pieces. Returns true when there was one.</summary>
    public abstract bool CreateTiles();

    public virtual void CreateCache() => mSpawnerCache = Filled(new SpawnerCache());

    public SpawnerCache? GetCache() => mSpawnerCache;

    public int GetPriority() => CurrentLevelSpawner?.priority ?? 10;

    public int GetGroupID() => CurrentLevelSpawner?.groupID ?? 0;

    /// <summary>Returns the cells of a group, null when it has none.</summary>
    public List<int>? GetGroupRanges(int group) => mCurrentLevel.spawnerGroups.GetValueOrDefault(group) is { Count: > 0 } cells ? cells : null;

    /// <summary>Returns the pool for a block, which is made if there is none.</summary>
    protected ObjectPool? AllocSpawnBlockPool(int block, int poolCount) =>
        GameTableManager.Instance.GetBlockData(block) is { } row ? board.GetTilePools()?.AddPool(poolCount, row.resource) : null;

    protected T Filled<T>(T cache) where T : SpawnerCache
    {
        cache.Update(this);
        return cache;
    }

    public static List<TileSpawner>? CreateSpawnersFromLevel(Level level, PuzzleBoard board) =>
        CreateAll(level, board, static (spawner, level, record, index) => spawner.Initialize(level, record, index));

    public static List<TileSpawner>? CreateSpawnersFromCache(Level level, PuzzleBoard board, LevelCache saved) =>
        CreateAll(level, board, (spawner, _, record, index) => spawner.InitializeFromCache(level, record, index, saved.GetSpawner(record.groupID, index)));

    private static List<TileSpawner>? CreateAll(Level level, PuzzleBoard board, Action<TileSpawner, Level, LevelSpawner, int> initialize)
    {
        if (level.spawners.Count == 0)
            return null;

        var made = new List<TileSpawner>();
        foreach (var record in level.spawners)
        {
            if (CreateSpawner(board, record) is not { } spawner)
                continue;
            initialize(spawner, level, record, made.Count);
            made.Add(spawner);
        }

        return made;
    }

    /// <summary>Creates the spawner of a level's record; returns null for a record that stands for none.</summary>
    public static TileSpawner? CreateSpawner(PuzzleBoard board, LevelSpawner? record) => record switch
    {
        ColorLevelSpawner => new ColorBlockSpawner(board),
        AssignmentLevelSpawner => new AssignmentSpawner(board),
        ClimbLevelSpawner => new ClimbBlockSpawner(board),
        RandomLevelSpawner => new RandomBlockSpawner(board),
        ProliferationLevelSpawner => new ProliferationSpawner(board),
        TrainRailLevelSpawner => new TrainRailSpawner(board),
        GeneratorLevelSpawner => new GeneratorBlockSpawner(board),
        _ => null,
    };
}

/// <summary>A spawner that the board asks after every fall whether it has something to add.</summary>
public abstract class DynamicBlockSpawner(PuzzleBoard board) : TileSpawner(board)
{
    public override bool IsAvailable() => false;

    public override bool CreateTiles() => false;

    /// <summary>Whether the stage is decided, so that nothing more has to come.</summary>
    protected bool IsGameEnd() => CurrentBoard.IsStageEnd() || CurrentBoard.CurrentlyAwarding;

    /// <summary>Returns the cell, if something can come into it.</summary>
    protected (int X, int Y)? FindFree(int cell) =>
        mCurrentLevel.GetCoordToXY(cell) is var (x, y) && CurrentBoard.IsMoveableCoord(TileLayer.Upper, x, y)
            && CurrentBoard.GetCenterAvailableTile(x, y) is null
            ? (x, y)
            : null;
}
