using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Tools.Simulator;

/// <summary>How one play ended.</summary>
/// <param name="Moves">The moves that the player made, on a stage with a clock too.</param>
/// <param name="GoalLeft">The share of the goals that was not reached, from 0 to 1.</param>
/// <param name="Trouble">The first warning or error on the way.</param>
public readonly record struct PlayResult(bool Won, int Moves, int Score, int Phase, int Reshuffles, double GoalLeft, string? Trouble)
{
    /// <summary>The bosses on the boards that were reached.</summary>
    public int Bosses { get; init; }

    /// <summary>How many of them attacked at least once.</summary>
    public int Attackers { get; init; }

    internal static int CountBosses(PuzzleBoardScroller scroller) => Enumerable.Range(1, scroller.CurrentPhaseNum)
        .SelectMany(phase => scroller.GetPhaseBoard(phase)!.CurrentLevel?.tileLayers.Values.SelectMany(static tiles => tiles) ?? [])
        .Count(static tile => GameTableManager.Instance.GetBlockData(tile?.index ?? 0) is { sub: BlockSubType.Generator, intervalTurn: > 0 });

    /// <summary>Every goal of every phase weighs the same.</summary>
    internal static double ShareLeft(PuzzleBoardScroller scroller, GameState state)
    {
        int goals = 0;
        double left = 0;
        for (int phase = 1; phase <= scroller.GetPhaseTotalCount(); phase++)
            foreach (var goal in scroller.GetPhaseBoard(phase)!.CurrentLevel?.goals ?? [])
            {
                goals++;
                if (phase > scroller.CurrentPhaseNum)
                    left++;
                else if (phase == scroller.CurrentPhaseNum && !goal.IsComplete(state))
                    left += 1 - ShareReached(goal, state);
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
