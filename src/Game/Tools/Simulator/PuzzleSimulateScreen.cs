/*
 * Stands in for the puzzle screen while a stage is simulated. InitLevel builds one GoalElement for
 * each goal, and UpdateGoals then lets each element read its progress from the game state. The
 * calls that would only display something have empty bodies, and those that offer a tile to a goal
 * return false.
 */
using System.Numerics;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Tools.Simulator;

/// <summary>The screen of a simulated stage keeps count of the goals and shows nothing.</summary>
public sealed class PuzzleSimulateScreen : IPuzzleScreen
{
    public readonly List<GoalElement> goalElements = [];

    public void InitLevel(StageTableBase stage, StageMapTable mapTable, IReadOnlyList<Goal> goals)
    {
        // Without this, a second InitLevel on the same screen would add its goals to those of the
        // stage before.
        goalElements.Clear();
        foreach (var goal in goals)
        {
            var element = new GoalElement();
            element.Fill(goal);
            goalElements.Add(element);
        }
    }

    public void UpdateGoals(GameState state)
    {
        foreach (var element in goalElements)
            element.UpdateGoal(state);
    }

    /// <summary>
    /// Gives the first collect goal with this number, or null if there is none.
    /// </summary>
    public IGoalElement? GetGoalElement(int collect) => goalElements.Find(element => element.IsGoalCollect(collect));

    public bool SetGoalElement(Tile tile) => false;
    public bool SetGoalElementForBlockTarget(Tile tile, IGoalMissionTile goalMissionTile, bool isLastCollect, float delay) => false;
    public void SetLimit(int amount) { }
    public void SetPhase(int phaseNum) { }
    public void SetScore(int score) { }
    public void SetCompliment(int consecutiveCount) { }
    public void ShowAwardSpecialSkipBtn(bool isShow) { }
    public void ShowStageFinishFrame(bool isShow, Action? callback) { }
}

/// <summary>One goal of a simulated stage, over all its phases.</summary>
public sealed class GoalElement : IGoalElement
{
    private int collectAmount, currentAmount;

    public bool IsCompleted { get; private set; }
    public Goal? CurrentGoal { get; private set; }

    public bool IsGoalCollect(int collect) => CurrentGoal is CollectBlockGoal goal && goal.collect == collect;

    public void Fill(Goal goal)
    {
        CurrentGoal = goal;
        // Other kinds of goal leave the amount as it was, which is 0 on a new element.
        if (goal is CollectBlockGoal collect)
            collectAmount = collect.totalCount;
    }

    public void UpdateGoal(GameState state)
    {
        // Equal amounts mean that nothing is left to count. An element whose amount is 0 also
        // stops here, until SetCollectAmount gives it another.
        if (collectAmount == currentAmount)
            return;

        if (CurrentGoal is DestroyAllProliferationGoal spreading)
        {
            currentAmount = collectAmount;
            // The goal's own flag is set together with the element's, and a goal already completed
            // is not marked again.
            if (spreading is { destroyedAllBlocks: true, completed: false })
                IsCompleted = spreading.completed = true;
        }
        else if (CurrentGoal is CollectBlockGoal goal)
        {
            int collected = state.GetTotalCollectBlockAmount(goal.collect, goal.isBase);
            if (collected == 0)
                return;
            // The cap lets an overshoot end the counting: 12 collected of 10 is stored as 10, so
            // the check at the top returns from then on.
            currentAmount = Math.Min(collected, collectAmount);
            // Once reached, completion is not undone by a later count; only SetCompletedTick can
            // take it back.
            IsCompleted |= collected >= collectAmount;
        }
    }

    public void SetCollectAmount(int count) => collectAmount = count;

    public Vector3 GetGoalPosition() => Vector3.Zero;

    public void SetCompletedTick(bool isCompleted) => IsCompleted = isCompleted;
}
