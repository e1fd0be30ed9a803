using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Spawners;

/// <summary>
/// Lets blocks spread to cells beside them every few moves, unless the player has destroyed one in the move. It also keeps the goal
/// that asks for the last of them.
/// </summary>
public sealed class ProliferationSpawner(PuzzleBoard board) : TileSpawner(board)
{
    private ProliferationLevelSpawner mLevelSpawner = null!;
    private EqualBlockCollector? mProlifeBlockCollector;
    private DestroyAllProliferationGoal? mDestroyAllProlifeGoal;
    private bool mIsLoadFromCache;

    /// <summary>The move that was handled last, by what was left of the limit then.</summary>
    private int mSpawnTurnCount = -1;

    private int mBeforeCollectedCount, mCumulativeTurnCount, mProlifableCyclicTurn = 1;

    public override void Initialize(Level level, LevelSpawner spawner, int index)
    {
        mLevelSpawner = (ProliferationLevelSpawner)spawner;
        base.Initialize(level, spawner, index);
        if (GameTableManager.Instance.GetBlockData(mLevelSpawner.blockID) is not { } block)
            return;

        AllocSpawnBlockPool(block.index, level.GetTileCount() / 4);
        mProlifeBlockCollector = new(CurrentBoard, block.index, isBaseBlock: false);
        mBeforeCollectedCount = mProlifeBlockCollector.Collect(true).Count;
        mProlifableCyclicTurn = Math.Max(1, block.intervalTurn);
        CurrentBoard.GetEvent<LevelRearrangeEndEvent>()?.Add(OnLevelWasRearranged);
        CurrentBoard.GetEvent<BoardPhaseStarted>()?.Add(OnBoardPhaseStarted);
    }

    public override bool InitializeFromCache(Level level, LevelSpawner spawner, int index, SpawnerCache? cache) =>
        mIsLoadFromCache = base.InitializeFromCache(level, spawner, index, cache);

    public override bool IsAvailable() => !CurrentBoard.CurrentlyAwarding && mProlifeBlockCollector is { CollectCount: > 0 };

    /// <summary>Whether so many moves are enough for the blocks to spread.</summary>
    public bool IsProlifableCyclic(int turnCount) => turnCount >= mProlifableCyclicTurn;

    public override bool CreateTiles()
    {
        if (GetCollectProlifeBlocks() is not { Count: > 0 } found)
            return false;

        foreach (int cell in Choose(found))
        {
            var (x, y) = mCurrentLevel.GetCoordToXY(cell)!.Value;
            CurrentBoard.ReplaceTile(x, y, mLevelSpawner.blockID);
        }

        UpdateGoalScore(mProlifeBlockCollector!.Collect(true).Count);
        return true;
    }

    private void OnLevelWasRearranged(bool isPerformMove)
    {
        if (!IsAvailable())
            return;

        if (!isPerformMove || CurrentBoard.CurrentTurnCount == mSpawnTurnCount)
        {
            CheckGoalComplete();
            return;
        }

        mSpawnTurnCount = CurrentBoard.CurrentTurnCount;
        mCumulativeTurnCount++;
        CreateTiles();
        mBeforeCollectedCount = mProlifeBlockCollector!.Collect(true).Count;
    }

    /// <summary>Lists the cells that can be taken now, by what stands there; returns null when it isn't time.</summary>
    private SortedDictionary<BlockType, List<int>>? GetCollectProlifeBlocks()
    {
        var blocks = mProlifeBlockCollector!.Collect(true);
        if (blocks.Count == 0)
        {
            UpdateGoalComplete();
            return null;
        }

        if (blocks.Count < mBeforeCollectedCount)
        {
            UpdateGoalScore(blocks.Count);
            return null;
        }

        if (!IsProlifableCyclic(mCumulativeTurnCount))
            return null;

        mCumulativeTurnCount = 0;

        var found = new SortedDictionary<BlockType, List<int>>();
        var spreading = blocks.OfType<ProliferationBlock>().ToLookup(IsBelowDispensor);
        foreach (var block in spreading[false])
            block.ProliferationNeighborTiles(found);
        if (found.Count == 0)
            foreach (var block in spreading[true])
                block.ProliferationNeighborTiles(found);
        return found;
    }

    private static bool IsBelowDispensor(Tile block) => block.GetExistUpperTile(false, false)?.GetBlockSubType() == BlockSubType.Dispensor;

    /// <summary>Chooses free cells first, then those of colour blocks and so on, and equals in random order.</summary>
    private IEnumerable<int> Choose(SortedDictionary<BlockType, List<int>> found)
    {
        foreach (var cells in found.Values)
            cells.ShuffleRandom();
        return found.Values.SelectMany(static cells => cells).Take(mLevelSpawner.proliferationCount);
    }

    private void OnBoardPhaseStarted(int phaseNum)
    {
        GetDestroyAllProlifeGoal();
        if (mIsLoadFromCache)
            CheckGoalComplete();
    }

    private void GetDestroyAllProlifeGoal()
    {
        if (CurrentBoard.CurrentGameState?.TryGoalCollectable(mLevelSpawner.blockID, mLevelSpawner.blockID, out var goal) == true)
            mDestroyAllProlifeGoal = goal as DestroyAllProliferationGoal;
    }

    private void CheckGoalComplete()
    {
        if (mProlifeBlockCollector!.Collect(true).Count == 0)
            UpdateGoalComplete();
    }

    private void UpdateGoalComplete() => UpdateGoalScore(0, destroyedAll: true);

    private void UpdateGoalScore(int collectCount, bool destroyedAll = false)
    {
        if (mDestroyAllProlifeGoal is not { } goal || CurrentBoard.CurrentGameState is not { } state || goal.IsComplete(state))
            return;

        CurrentBoard.CurrentPuzzleScreen?.GetGoalElement(goal.collect)?.SetCollectAmount(collectCount);
        goal.destroyedAllBlocks |= destroyedAll;
        CurrentBoard.CurrentPuzzleScreen?.UpdateGoals(state);
    }
}
