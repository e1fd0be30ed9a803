using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage;

/// <summary>A running stage as it is saved, without its board.</summary>
public sealed class CrashPuzzleCache
{
    public StageModeType mLastSelectStageMode;
    public bool mIsUseSkill;
    public short mLastSelectStage;
    public long mChallengeWeek;

    /// <summary>The challenge's step, and when its season ends.</summary>
    public long finalStage, mSeasonChallenge;
    public int CurrentPhaseNum, ContinueCount, ContinueRegenCount;

    /// <summary>Moves or seconds left.</summary>
    public int CurrentLimit;
    public GameState CurrentScore = new();

    /// <summary>What the levels of all phases held, so that a changed stage is known again. Empty in files from before that was noted.</summary>
    public string levels = "";

    /// <summary>How many tries the player has paid for, this one included. Below 0 in files from before that was noted.</summary>
    public long tries = -1;

    /// <summary>Items that were spent before the stage and have yet to act.</summary>
    public List<int> startItems = [];

    /// <inheritdoc cref="PuzzleStageManager.OwesAdSpecial"/>
    public bool owesAdSpecial;

    /// <inheritdoc cref="PuzzleStageManager.StreakStep"/>
    public int streakStep;
    public QuestBlockConditionData? mBlockConditionData;
    public short mBuddy;
    public int nSkillCoolTime;
}
