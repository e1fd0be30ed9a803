using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage;

/// <summary>Stages for the gallery, where no board is played.</summary>
internal static class StageSamples
{
    public const short Stage = 10024, BossStage = 10030;

    public static StageTableBase Row(short stage = Stage) => GameTableManager.Instance.GetStageTable(StageModeType.Normal, stage)!;

    public static StageMapTable Map(short stage = Stage) => GameTableManager.GetNullableData<StageMapTable>(Row(stage).stage)!.Value;

    /// <summary>Returns what the last phase asks for.</summary>
    public static List<CollectBlockGoal> Goals(short stage = Stage)
    {
        List<CollectBlockGoal> goals = [.. LevelFile.Load(Map(stage).mapId![^1])!.goals.OfType<CollectBlockGoal>()];
        foreach (var goal in goals)
            goal.totalCount = goal.amount;
        return goals;
    }
}
