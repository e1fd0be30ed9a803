using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Spawners;

/// <summary>Remembers which generators fired during a move, and turns colour blocks into what they make when the board has settled.</summary>
public sealed class GeneratorBlockSpawner(PuzzleBoard board) : DynamicBlockSpawner(board)
{
    private readonly Dictionary<int, GeneratorBlock> mGenerators = [];
    private GeneratorLevelSpawner mLevelSpawner = null!;
    private BlockData mBlockData;

    /// <summary>How often each generator has fired since the board last settled, by cell.</summary>
    public Dictionary<int, int> AvailableGeneratorIDs { get; private set; } = [];

    /// <summary>The number of blocks made in this level.</summary>
    public int CurrentSpawnedCount { get; private set; }

    private bool IsSpent => CurrentSpawnedCount >= mLevelSpawner.maxSpawnCount;

    public override void Initialize(Level level, LevelSpawner spawner, int index)
    {
        mLevelSpawner = (GeneratorLevelSpawner)spawner;
        base.Initialize(level, spawner, index);
        var tables = GameTableManager.Instance;
        if (!tables.FindData(mLevelSpawner.blockID, out mBlockData) || tables.GetBlockData(mBlockData.cloneBlockID) is null)
            return;

        CurrentBoard.GetEvent<GeneratorSpawn>()?.Add(OnSpawn);
        CurrentBoard.GetEvent<LevelLoadedEvent>()?.Add(OnLevelWasLoad);
        CurrentBoard.GetEvent<LevelRearrangePostEvent>()?.Add(OnLevelPostRearranged);
    }

    public override bool InitializeFromCache(Level level, LevelSpawner spawner, int index, SpawnerCache? cache)
    {
        if (!base.InitializeFromCache(level, spawner, index, cache))
            return false;

        if (cache is GeneratorSpawnerCache saved)
            (CurrentSpawnedCount, AvailableGeneratorIDs) = (saved.spawnedCount, new(saved.availableGeneratorIDs));
        return true;
    }

    public override void CreateCache() => mSpawnerCache = Filled(new GeneratorSpawnerCache());

    public override bool IsAvailable() => !IsSpent && AvailableGeneratorIDs.Count > 0 && !IsGameEnd();

    private void OnLevelWasLoad(Level level)
    {
        mGenerators.Clear();
        foreach (var tile in CurrentBoard.CenterLayer ?? [])
            if (tile.GetAvailableTile() is GeneratorBlock generator && generator.BlockID == mLevelSpawner.blockID)
                mGenerators[generator.GetCoord()] = generator;
    }

    private void OnSpawn(Generated fired)
    {
        if (fired.BlockID == mLevelSpawner.blockID && GetAvailableGenratorBlock(fired.Cell) is not null)
            AvailableGeneratorIDs[fired.Cell] = AvailableGeneratorIDs.GetValueOrDefault(fired.Cell) + 1;
    }

    private GeneratorBlock? GetAvailableGenratorBlock(int cell) => mGenerators.GetValueOrDefault(cell).GetAvailableTile() as GeneratorBlock;

    private void OnLevelPostRearranged(bool isPerformMove)
    {
        if (IsAvailable())
            CreateTilesWasRearranged();
    }

    private void CreateTilesWasRearranged()
    {
        foreach (int cell in AvailableGeneratorIDs.Keys)
            GetAvailableGenratorBlock(cell)?.OnGenerate();
        foreach (var (cell, times) in AvailableGeneratorIDs)
            if (GetAvailableGenratorBlock(cell) is { } generator)
                MakeClones(generator, Math.Max(1, mBlockData.cloneBlockCount * times));
        if (IsSpent)
            foreach (var generator in mGenerators.Values)
                generator.Terminate();
        AvailableGeneratorIDs.Clear();
    }

    private void MakeClones(Tile generator, int count)
    {
        foreach (var block in CollectGenerateTiles(generator))
        {
            if (count < 1 || IsSpent)
                return;
            if (CurrentBoard.ReplaceTile(block.mX, block.mY, mBlockData.cloneBlockID) is null)
                continue;
            count--;
            CurrentSpawnedCount++;
        }
    }

    /// <summary>Lists the blocks that it may take, in random order.</summary>
    private List<Tile> CollectGenerateTiles(Tile generator)
    {
        var blocks = CurrentBoard.CollectOpenColorBlocks();
        blocks.RemoveAll(block => block is ColorChangeBlock || block == generator);
        blocks.ShuffleRandom();
        return blocks;
    }
}

public sealed class GeneratorSpawnerCache : SpawnerCache
{
    public int spawnedCount;
    public Dictionary<int, int> availableGeneratorIDs = [];

    public override void Update(TileSpawner spawner)
    {
        base.Update(spawner);
        if (spawner is GeneratorBlockSpawner generators)
            (spawnedCount, availableGeneratorIDs) = (generators.CurrentSpawnedCount, new(generators.AvailableGeneratorIDs));
    }
}
