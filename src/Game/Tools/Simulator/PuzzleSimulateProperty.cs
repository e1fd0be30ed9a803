using Brambello.Game.Tables;

namespace Brambello.Game.Tools.Simulator;

/// <summary>A task plays one stage, all from a first to a last one, or those of a list.</summary>
public enum StageStepType { Single, Sequence, Assignment }

/// <summary>Each member but <see cref="Custom"/> is itself the number of plays.</summary>
public enum StageLoopType { Custom = 0, Thousand = 1000, TwoThousandFiveHundred = 2500, FiveThousand = 5000, TenThousand = 10000 }

/// <summary>A play gets the limit of the configuration, or that of its stage.</summary>
public enum StageLimitTurnType { None, Limit }

public enum SkillTimingType { Default, Random, Limited }

/// <summary>The settings of one task. The fields are those of the task file.</summary>
public sealed class PuzzleSimulateProperty
{
    private PuzzleSimulateTask? mSimulateTask;

    public StageStepType mStageStepType = StageStepType.Sequence;
    public StageLoopType mStageLoopType = StageLoopType.Thousand;
    public StageLimitTurnType mStageLimitTurnType;
    public SkillTimingType mSkillTimingType;
    public StageModeType mStageModeType = StageModeType.Normal;
    public int mStageLoopCount;

    /// <summary>The stage, the first and the last stage, or all stages in their order, as the step type says.</summary>
    public int[] mStageStepRange = [10001, 10002];

    /// <summary>Characters and patterns are kept with the task, and no play reads them.</summary>
    public List<CharSetData> mCharSetData = [];

    public List<AIPatternSetData> mAIPatternSetData = [];

    /// <summary>Whether the task can be played. A file may hold anything, so this is checked after reading.</summary>
    public bool IsPlayable => mStageStepRange is { Length: > 0 } && Enum.IsDefined(mStageStepType) && mCharSetData?.Contains(null!) == false;

    public static PuzzleSimulateProperty OneStage(int stage, int plays) =>
        new() { mStageStepType = StageStepType.Single, mStageStepRange = [stage], mStageLoopType = StageLoopType.Custom, mStageLoopCount = plays };

    public void Initialize(PuzzleSimulateTask task) => mSimulateTask = task;

    public int GetStageLoopCount() => mStageLoopType == StageLoopType.Custom ? mStageLoopCount : (int)mStageLoopType;

    public int GetStageLimitTurnCount(PuzzleSimulatorConfig config)
    {
        var stage = mStageLimitTurnType == StageLimitTurnType.Limit ? mSimulateTask?.CurrentStage : null;
        return Math.Max(1, stage?.limitValue ?? config.mDefaultLimitCount);
    }
}

public sealed class CharSetData
{
    public int ID;
    public int level = 1;
    public SkillTimingType skillTiming;
}

public abstract class AIPatternSetData;

public sealed class AIPatternMixingData : AIPatternSetData
{
    public bool allMixing;
    public int blockAID, blockBID, mixPercent = 50;
}

public sealed class AIPatternMatchingData : AIPatternSetData
{
    public int rainbowMatchPercent = 90, smallMatchPercent = 60, stripedMatchPercent = 30, missileMatchPercent = 10;
}

public sealed class AIPatternPerformSpecialData : AIPatternSetData
{
    public int performExplodePercent = 50, performDragingPercent = 50;
}

public sealed class AIPatternPerformSkillData : AIPatternSetData;
