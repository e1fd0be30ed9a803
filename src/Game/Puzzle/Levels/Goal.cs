using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Levels;

/// <summary>Something that a phase asks for. The fields are those of the level file.</summary>
public abstract class Goal
{
    public virtual void Reset() { }

    public abstract bool IsComplete(GameState state);
}

public sealed class ReachScoreGoal : Goal
{
    /// <summary>The sprite of a goal that asks for points.</summary>
    public const string Icon = "score";

    public int score;

    /// <summary>The score is kept from phase to phase, so a stage asks for the highest one that any of its levels names.</summary>
    public static ReachScoreGoal? Highest(IEnumerable<Level?> levels) =>
        levels.SelectMany(static level => level?.goals ?? []).OfType<ReachScoreGoal>().MaxBy(static goal => goal.score);

    public override bool IsComplete(GameState state) => score <= state.score;

    public override string ToString() => $"Reach {score} points";
}

public class CollectBlockGoal : Goal
{
    /// <summary>Whether it counts by base id instead of block id.</summary>
    public bool isBase = true;

    public int collect, amount;

    /// <summary>What all phases ask for together; the stage fills it in.</summary>
    public int totalCount;

    public override bool IsComplete(GameState state) =>
        state.GetCollectBlockAmount(collect, isBase) is var count && count >= 1 && count >= amount;

    public override string ToString() => $"Collect {amount} {collect}";
}

public sealed class CollectColorBlockGoal : CollectBlockGoal;

public sealed class CollectSpecialBlockGoal : CollectBlockGoal;

public sealed class CollectRainbowBlockGoal : CollectBlockGoal;

public sealed class CollectObstacleBlockGoal : CollectBlockGoal;

/// <summary>Asks for the last piece of a kind that spreads.</summary>
public sealed class DestroyAllProliferationGoal : CollectBlockGoal
{
    /// <summary>Set when the last one is gone, and when the screen has shown that.</summary>
    public bool destroyedAllBlocks, completed;

    public override void Reset() => completed = destroyedAllBlocks = false;

    public override bool IsComplete(GameState state) =>
        state.GetCollectBlockAmount(collect, isBase) is var count && count < 1 ? completed || destroyedAllBlocks : count >= amount;

    public override string ToString() => $"DestroyAllProliferationGoal {collect}";
}
