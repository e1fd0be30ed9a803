using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Game.Core.Messages;
using Brambello.Game.Tables;

namespace Brambello.Game.Tools.Simulator.Reports;

/// <summary>Sums up the plays of the stage that a task is at. Used moves are the ordinary ones and those with specials together.</summary>
public sealed class PuzzleSimulateAnalytics
{
    private PuzzleSimulateTask? mSimulateTask;
    private bool mIsSuccAwardSpecial;
    private double mStartTime;

    public int mTotalStageLoopCount, mTotalSuccCount, mTotalFailedCount;
    public int mTotalPerformMove, mMinPerformMove, mMaxPerformMove;
    public int mTotalPerformBomb, mMinPerformBomb, mMaxPerformBomb;
    public int mMinPerformTurn, mMaxPerformTurn;
    public int mTotalRegenCount, mMinRegenCount, mMaxRegenCount;
    public int mMinSuccUsedTurns, mMaxSuccUsedTurns, mTotalSuccRemainTurns;
    public int mMinSuccTotalScore, mMaxSuccTotalScore;
    public long mTotalSuccUsedTurns, mTotalSuccBaseScore, mTotalSuccBonusScore, mTotalFailedScore;

    /// <summary>Seconds of game time.</summary>
    public double mTotalElapsedTime, mMinElapsedTime, mMaxElapsedTime;

    /// <summary>The <see cref="StageResult"/> of the last play.</summary>
    public int mCurrentStageResult;

    /// <summary>The reshuffles in a row that lost the last play, or 0.</summary>
    public int mCurrentStageLimitedRegen;

    /// <summary>The lost plays, by the level of the phase in which they ended.</summary>
    public OrderedDictionary<int, int> mTotalFailedPhases { get; } = [];

    // These tell of the last play that has ended.
    public int CurrentPerformMove { get; set; }
    public int CurrentPerformBomb { get; set; }
    public double CurrentElapsedTime { get; set; }
    public int CurrentSuccBaseScore { get; set; }
    public int CurrentFailedBaseScore { get; set; }
    public int CurrentSuccBonusScore { get; set; }
    public int CurrentSuccRemainTurns { get; set; }
    public int CurrentRegenCount { get; set; }

    // These count in the play that is under way.
    public int CurrentUsedSkillCount { get; set; }
    public Dictionary<int, int> CurrentMatchedCounts { get; } = [];
    public Dictionary<BlockColor, int> CurrentRandomColorCounts { get; } = [];

    private static double Now => SceneWorld.Current.Clock.Now;

    public void Initialize(PuzzleSimulateTask task)
    {
        mSimulateTask = task;
        mTotalStageLoopCount = mTotalSuccCount = mTotalFailedCount = 0;
        mTotalPerformMove = mMinPerformMove = mMaxPerformMove = 0;
        mTotalPerformBomb = mMinPerformBomb = mMaxPerformBomb = 0;
        mMinPerformTurn = mMaxPerformTurn = 0;
        mTotalRegenCount = mMinRegenCount = mMaxRegenCount = 0;
        mMinSuccUsedTurns = mMaxSuccUsedTurns = mTotalSuccRemainTurns = 0;
        mMinSuccTotalScore = mMaxSuccTotalScore = 0;
        mTotalSuccUsedTurns = mTotalSuccBaseScore = mTotalSuccBonusScore = mTotalFailedScore = 0;
        mTotalElapsedTime = mMinElapsedTime = mMaxElapsedTime = CurrentElapsedTime = 0;
        CurrentPerformMove = CurrentPerformBomb = CurrentSuccRemainTurns = CurrentRegenCount = 0;
        CurrentSuccBaseScore = CurrentFailedBaseScore = CurrentSuccBonusScore = 0;
        mTotalFailedPhases.Clear();
        ResetPlay();
    }

    /// <summary>Called when a play begins.</summary>
    public void OnStageStart()
    {
        mStartTime = Now;
        foreach (int level in mSimulateTask?.CurrentMap.mapId ?? [])
            mTotalFailedPhases.TryAdd(level, 0);
        ResetPlay();
    }

    public void OnStartAwardSpecial()
    {
        if (mSimulateTask is not { } task)
            return;

        mIsSuccAwardSpecial = true;
        CurrentPerformSync();
        CurrentSuccBaseScore = task.CurrentScore.score;
    }

    public void OnGameResult(int result)
    {
        if (mSimulateTask is not { } task)
            return;

        mTotalStageLoopCount++;
        mCurrentStageResult = result;
        mCurrentStageLimitedRegen = 0;
        CurrentPerformSync();
        if (result == StageResult.Won)
            CountWin(task);
        else
            CountLoss(task);

        CurrentRegenCount = task.CurrentRegenCount;
        CurrentElapsedTime = Now - mStartTime;
        mTotalPerformMove += CurrentPerformMove;
        mTotalPerformBomb += CurrentPerformBomb;
        mTotalRegenCount += CurrentRegenCount;
        mTotalElapsedTime += CurrentElapsedTime;
        Widen(ref mMinPerformMove, ref mMaxPerformMove, CurrentPerformMove, mTotalStageLoopCount);
        Widen(ref mMinPerformBomb, ref mMaxPerformBomb, CurrentPerformBomb, mTotalStageLoopCount);
        Widen(ref mMinPerformTurn, ref mMaxPerformTurn, GetCurrentUsedTurns(), mTotalStageLoopCount);
        Widen(ref mMinRegenCount, ref mMaxRegenCount, CurrentRegenCount, mTotalStageLoopCount);
        Widen(ref mMinElapsedTime, ref mMaxElapsedTime, CurrentElapsedTime, mTotalStageLoopCount);
    }

    /// <summary>Splits the task's moves into ordinary ones and those with specials.</summary>
    public void CurrentPerformSync()
    {
        if (mSimulateTask is not { } task)
            return;
        CurrentPerformBomb = task.CurrentPerformBomb;
        CurrentPerformMove = Math.Max(0, task.CurrentPerformMove - task.CurrentPerformBomb);
    }

    public int GetSuccPercent() => (int)Average(100L * mTotalSuccCount, mTotalStageLoopCount);
    public int GetCurrentUsedTurns() => CurrentPerformMove + CurrentPerformBomb;
    public int GetTotalUsedTurns() => mTotalPerformMove + mTotalPerformBomb;
    public long GetSuccTotalUsedTurns() => mTotalSuccUsedTurns;
    public long GetSuccTotalScore() => mTotalSuccBaseScore + mTotalSuccBonusScore;
    public long GetAvgUsedTurns() => Average(GetTotalUsedTurns(), mTotalStageLoopCount);
    public long GetSuccAvgUsedTurns() => Average(mTotalSuccUsedTurns, mTotalSuccCount);
    public long GetSuccAvgRemainTurns() => Average(mTotalSuccRemainTurns, mTotalSuccCount);
    public long GetSuccAvgTotalScore() => Average(GetSuccTotalScore(), mTotalSuccCount);
    public long GetSuccAvgBaseScore() => Average(mTotalSuccBaseScore, mTotalSuccCount);
    public long GetSuccAvgBonusScore() => Average(mTotalSuccBonusScore, mTotalSuccCount);
    public long GetFailedAvgScore() => Average(mTotalFailedScore, mTotalFailedCount);
    public int GetBaseScore(int result) => result == StageResult.Won ? CurrentSuccBaseScore : CurrentFailedBaseScore;
    public string GetFailedPhaseInfo() => mTotalFailedPhases.Count == 0 ? "(n/a)" : $"({string.Join(',', mTotalFailedPhases.Keys)})";

    private static long Average(long total, int count) => count == 0 ? 0 : total / count;

    /// <param name="count">How many values there are with this one. The first sets both ends.</param>
    private static void Widen<T>(ref T least, ref T most, T value, int count) where T : INumber<T>
    {
        least = count == 1 ? value : T.Min(least, value);
        most = T.Max(most, value);
    }

    private void ResetPlay()
    {
        mIsSuccAwardSpecial = false;
        CurrentUsedSkillCount = 0;
        CurrentMatchedCounts.Clear();
        CurrentRandomColorCounts.Clear();
    }

    private void CountWin(PuzzleSimulateTask task)
    {
        int score = task.CurrentScore.score;
        if (!mIsSuccAwardSpecial)
            CurrentSuccBaseScore = score;
        CurrentSuccBonusScore = Math.Max(score - CurrentSuccBaseScore, 0);
        CurrentSuccRemainTurns = task.CurrentLimit;
        mTotalSuccCount++;
        mTotalSuccBaseScore += CurrentSuccBaseScore;
        mTotalSuccBonusScore += CurrentSuccBonusScore;
        mTotalSuccUsedTurns += GetCurrentUsedTurns();
        mTotalSuccRemainTurns += CurrentSuccRemainTurns;
        Widen(ref mMinSuccTotalScore, ref mMaxSuccTotalScore, score, mTotalSuccCount);
        Widen(ref mMinSuccUsedTurns, ref mMaxSuccUsedTurns, GetCurrentUsedTurns(), mTotalSuccCount);
    }

    private void CountLoss(PuzzleSimulateTask task)
    {
        CurrentFailedBaseScore = task.CurrentScore.score;
        CurrentSuccBonusScore = CurrentSuccRemainTurns = 0;
        mTotalFailedCount++;
        mTotalFailedScore += CurrentFailedBaseScore;
        if (task.CurrentPhaseBoard?.CurrentLevel is { } level && mTotalFailedPhases.ContainsKey(level.id))
            mTotalFailedPhases[level.id]++;
        if (task.ContinueRegenCount >= PuzzleSimulator.Instance.CurrentConfig.mRegenLimitCount)
            mCurrentStageLimitedRegen = task.ContinueRegenCount;
    }
}
