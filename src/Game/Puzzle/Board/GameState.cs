using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>
/// Score and collected blocks of a running stage. Phases count from 1, and only blocks that a goal of the phase asks for are counted.
/// The fields are those that a saved stage keeps.
/// </summary>
public sealed class GameState
{
    public int score, consecutiveMaxCombo;
    public bool destroyedAllProliferations;

    /// <summary>The numbers of collected blocks, by phase and then by block id or base id.</summary>
    public Dictionary<int, Dictionary<int, int>> collectedBlockIndexs = [], collectedBaseIndexs = [];

    /// <summary>The collect goals, by phase and then by the block that they name.</summary>
    private readonly Dictionary<int, Dictionary<int, CollectBlockGoal>> collectGoals = [];

    private PuzzleBoardScroller? puzzleBoardScroller;

    private int Phase => puzzleBoardScroller?.CurrentPhaseNum ?? 0;

    public void SetBoardScroller(PuzzleBoardScroller? scroller) => puzzleBoardScroller = scroller;

    /// <summary>Takes over the goals of every phase.</summary>
    public void InitLevel(PuzzleBoardScroller? scroller)
    {
        destroyedAllProliferations = false;
        for (int phase = 1; phase <= scroller?.GetPhaseTotalCount(); phase++)
            if (scroller.GetPhaseBoard(phase)?.CurrentLevel is { } level)
                SetGoals(phase, level.goals);
    }

    /// <summary>Sets the goals of a phase. Of goals for the same block the first one counts.</summary>
    public void SetGoals(int phase, List<Goal> goals)
    {
        foreach (var goal in goals)
        {
            if (goal is not CollectBlockGoal collect || GameTableManager.Instance.GetBlockData(collect.collect) is not { } block)
                continue;
            if (!SetCollectGoals(phase, collect))
                continue;

            if (collect.isBase)
                SetBlockIndexGoals(collectedBaseIndexs, phase, block.baseID);
            else
                SetBlockIndexGoals(collectedBlockIndexs, phase, collect.collect);
        }
    }

    public void GoalCollectCount(int block, int baseBlock)
    {
        AddBlockCount(collectedBlockIndexs, block);
        AddBlockCount(collectedBaseIndexs, baseBlock);
    }

    /// <summary>Returns how many blocks were collected in the present phase.</summary>
    /// <param name="isBase">Whether to count the whole family of the block.</param>
    public int GetCollectBlockAmount(int block, bool isBase)
    {
        if (!isBase)
            return collectedBlockIndexs.GetValueOrDefault(Phase)?.GetValueOrDefault(block) ?? 0;
        return GameTableManager.Instance.GetBlockData(block) is { } row ? collectedBaseIndexs.GetValueOrDefault(Phase)?.GetValueOrDefault(row.baseID) ?? 0 : 0;
    }

    public bool TryGoalCollectable(Tile tile, out CollectBlockGoal? goal) => TryGoalCollectable(tile.BaseID, tile.BlockID, out goal);

    /// <summary>Finds the present phase's goal that this block counts for. Returns true unless more than it asks for was collected.</summary>
    public bool TryGoalCollectable(int baseBlock, int block, out CollectBlockGoal? goal)
    {
        goal = null;
        if (!collectGoals.TryGetValue(Phase, out var goals))
            return false;

        if (!goals.TryGetValue(block, out goal) && goals.TryGetValue(baseBlock, out var family) && family.isBase)
            goal = family;
        return goal is not null && GetCollectBlockAmount(goal.collect, goal.isBase) <= goal.amount;
    }

    /// <summary>Lists the collect goals of the present phase. Returns false when there are none.</summary>
    public bool TryGoalCollectBlocks(out List<CollectBlockGoal>? goals, bool onlyUnfinished)
    {
        goals = collectGoals.TryGetValue(Phase, out var all) ? [.. all.Values] : null;
        if (onlyUnfinished)
            goals?.RemoveAll(goal => GetCollectBlockAmount(goal.collect, goal.isBase) >= goal.amount);
        return goals is { Count: > 0 };
    }

    /// <summary>Returns how many blocks were collected in the whole stage: what earlier phases asked for counts as collected.</summary>
    public int GetTotalCollectBlockAmount(int block, bool isBase)
    {
        int all = GetPreCollectGoalsMaxAmount((puzzleBoardScroller?.GetPhaseTotalCount() ?? 0) + 1, block, isBase);
        return Math.Min(all, GetPreCollectGoalsMaxAmount(Phase, block, isBase) + GetCollectBlockAmount(block, isBase));
    }

    /// <summary>Returns how many blocks the phases before this one ask for.</summary>
    public int GetPreCollectGoalsMaxAmount(int phase, int block, bool isBase)
    {
        int amount = 0;
        foreach (int earlier in collectGoals.Keys)
            if (earlier < phase)
                amount += GetCollectGoalsPhaseMaxAmount(earlier, block, isBase);
        return amount;
    }

    /// <param name="isBase">Whether the block is a base id: then all goals of its family count.</param>
    public int GetCollectGoalsPhaseMaxAmount(int phase, int block, bool isBase)
    {
        if (!collectGoals.TryGetValue(phase, out var goals))
            return 0;
        if (!isBase)
            return goals.GetValueOrDefault(block)?.amount ?? 0;

        int amount = 0;
        foreach (var (collect, goal) in goals)
            if (GameTableManager.Instance.GetBlockData(collect)?.baseID == block)
                amount += goal.amount;
        return amount;
    }

    public bool CheckCollectGoalsComplete(Level level) => level.goals.TrueForAll(goal => goal.IsComplete(this));

    public void Reset()
    {
        score = consecutiveMaxCombo = 0;
        ResetCollect();
    }

    /// <summary>Forgets the goals and the collected blocks, but not the score.</summary>
    public void ResetCollect()
    {
        destroyedAllProliferations = false;
        collectGoals.Clear();
        (collectedBlockIndexs, collectedBaseIndexs) = ([], []);
    }

    /// <summary>Hands this state over to the other one. From then on both count in the same maps.</summary>
    public void SaveCrashGameStateData(GameState cache) => cache.LoadCrashGameStateDataFromCache(this);

    public void LoadCrashGameStateDataFromCache(GameState cache) =>
        (score, consecutiveMaxCombo, destroyedAllProliferations, collectedBaseIndexs, collectedBlockIndexs) =
        (cache.score, cache.consecutiveMaxCombo, cache.destroyedAllProliferations, cache.collectedBaseIndexs, cache.collectedBlockIndexs);

    public void Destroy()
    {
        ResetCollect();
        puzzleBoardScroller = null;
    }

    private bool SetCollectGoals(int phase, CollectBlockGoal goal) => Of(collectGoals, phase).TryAdd(goal.collect, goal);

    /// <summary>Begins to count these blocks.</summary>
    private static void SetBlockIndexGoals(Dictionary<int, Dictionary<int, int>> counts, int phase, int key) => Of(counts, phase)[key] = 0;

    private void AddBlockCount(Dictionary<int, Dictionary<int, int>> counts, int key)
    {
        if (counts.TryGetValue(Phase, out var own) && own.TryGetValue(key, out int count))
            own[key] = count + 1;
    }

    private static Dictionary<int, T> Of<T>(Dictionary<int, Dictionary<int, T>> phases, int phase)
    {
        if (!phases.TryGetValue(phase, out var own))
            phases.Add(phase, own = []);
        return own;
    }
}
