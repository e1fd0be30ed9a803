using Brambello.Game.Puzzle.Levels;

namespace Brambello.Game.Puzzle.Board;

// Not built yet: only the score counts.

/// <summary>Score and collected blocks of a running stage.</summary>
public sealed class GameState
{
    public int score, consecutiveMaxCombo;

    public void SetBoardScroller(PuzzleBoardScroller? scroller) { }

    public void InitLevel(PuzzleBoardScroller? scroller) { }

    public void GoalCollectCount(int block, int baseBlock) { }

    public int GetCollectBlockAmount(int block, bool isBase) => 0;

    /// <summary>The present phase's goal that this block counts for.</summary>
    public bool TryGoalCollectable(int baseBlock, int block, out CollectBlockGoal? goal)
    {
        goal = null;
        return false;
    }

    public bool TryGoalCollectBlocks(out List<CollectBlockGoal>? goals, bool onlyUnfinished)
    {
        goals = null;
        return false;
    }

    public bool CheckCollectGoalsComplete(Level level) => level.goals.TrueForAll(goal => goal.IsComplete(this));

    public void Reset() => score = consecutiveMaxCombo = 0;

    public void Destroy() { }
}
