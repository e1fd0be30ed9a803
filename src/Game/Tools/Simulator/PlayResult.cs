using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;

namespace Brambello.Game.Tools.Simulator;

/// <summary>How one play ended.</summary>
/// <param name="Moves">The moves that the player made, on a stage with a clock too.</param>
/// <param name="GoalLeft">The share of the goals that was not reached, from 0 to 1.</param>
/// <param name="Trouble">The first warning or error on the way.</param>
public readonly record struct PlayResult(bool Won, int Moves, int Score, int Phase, int Reshuffles, double GoalLeft, string? Trouble)
{
    /// <summary>Every goal of every phase weighs the same.</summary>
    internal static double ShareLeft(PuzzleBoardScroller scroller, GameState state)
    {
        int goals = 0;
        double left = 0;
        for (int phase = 1; phase <= scroller.GetPhaseTotalCount(); phase++)
            foreach (var goal in scroller.GetPhaseBoard(phase)!.CurrentLevel?.goals ?? [])
            {
                goals++;
                if (phase > scroller.CurrentPhaseNum) left++;
                else if (phase == scroller.CurrentPhaseNum && !goal.IsComplete(state)) left += 1 - ShareReached(goal, state);
            }
        return left / Math.Max(1, goals);
    }

    private static double ShareReached(Goal goal, GameState state) => goal switch
    {
        CollectBlockGoal { amount: > 0 } collect => (double)state.GetCollectBlockAmount(collect.collect, collect.isBase) / collect.amount,
        ReachScoreGoal reach => (double)state.score / reach.score,
        _ => 0,
    };
}
