using Brambello.Game.Tables;

namespace Brambello.Game.Events;

/// <summary>How far a reward is: not earned yet, ready to be taken, or taken.</summary>
public enum RewardStage { NONE, RECIVE, COMPLETE }

/// <summary>The steps of a gauge, each with a reward.</summary>
public static class EventSteps
{
    /// <summary>A table's steps in their order.</summary>
    public static List<T> Of<T>() where T : IEventStep => GameTableManager.Instance.FindTable<T>()?.OrderBy(static row => row.Step.Index).ToList() ?? [];

    /// <param name="key">What stands for a step among the claimed ones.</param>
    public static RewardStage StateOf<T>(T row, long value, List<long> claimed, Func<T, long> key) where T : IEventStep
    {
        if (claimed.Contains(key(row)))
            return RewardStage.COMPLETE;
        return value >= row.Step.RequireCount ? RewardStage.RECIVE : RewardStage.NONE;
    }

    public static bool AnyOpen<T>(IEnumerable<T> steps, long value, List<long> claimed, Func<T, long> key) where T : IEventStep =>
        steps.Any(row => StateOf(row, value, claimed, key) == RewardStage.RECIVE);
}
