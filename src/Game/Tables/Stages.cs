namespace Brambello.Game.Tables;

public enum StageModeType { Normal = 1, Challenge = 2 }

public enum LimitType { Moves, Time }

/// <summary>The side from which the next phase's board comes in.</summary>
public enum PhaseWayType { None, Right, Left, Up, Down }

public class StageTableBase
{
    public LimitType limitType;
    public int index;
    /// <summary>The <see cref="StageMapTable"/> row that is played.</summary>
    public int stage;
    public int gold, heart, limitValue, rewardId, rewardCnt;
    public int[]? bgmSound, starScore;
}

public sealed class NormalStageTable : StageTableBase
{
    public string hintVideoLink = "";
    /// <summary>Extra gold for each grade reached.</summary>
    public int[]? starGold;
}

/// <summary>A stage of the challenge.</summary>
public sealed class SpecialStageTable : StageTableBase
{
    public short character, characterLv;
    public short[]? starRewardId, starRewarCnt;
}

public struct StageMapTable
{
    public PhaseWayType phaseWay;
    public int index, name, bossStage;
    public SkillActionType[]? recommendSkill;
    /// <summary>The level of each phase.</summary>
    public int[]? mapId;
}

/// <summary>The highest normal stage open from a time on.</summary>
public struct StageScheduleTable
{
    public int index, openStage;
    public long openTime;
}

/// <summary>The challenge stages of one week, step by step.</summary>
public struct ChallengeSchedule
{
    public int index;
    public int[]? specialStage;
}

/// <summary>The reward of a place in the challenge ranking.</summary>
public struct ChallengeRankingRward
{
    public int index, rewardId, rewardCount;
}

/// <summary>The game doesn't use it yet.</summary>
public struct StageRewardTable
{
    public short stageIndex;
    public int index, gachaType;
}
