namespace Brambello.Game.Tables;

public enum SkillTargetType { None, InputId, InputLoc, PastId, PastLoc, RandomBlock, MissionBlock, MinBlock, MaxBlock, InputColor }

public enum SkillActionType { None, Destroy, Bomb, Replace, Replace_S, ReplaceInput, Regen, AddTurn, Lock, AddTime, Link, Switch, ScoreBonus }

/// <summary>How the texts of <see cref="SkillTable.targetValue"/> are read.</summary>
public enum SkillTargetSubType { None, BlockMainType, BlockSubType, BaseId }

/// <summary>What an item does on the board; the skill has the item's id.</summary>
public struct SkillTable
{
    public SkillTargetType targetMainType;
    public SkillActionType action;
    public SkillTargetSubType targetSubType;
    public short inputLockOn, availiable;
    public int index, name, targetCount;
    public string icon;
    public int actionValue, nextskill;
    public int[]? actionId;
    public string[]? targetValue;
}

public struct SkillWappingTable
{
    public SkillTable table;
    public int[]? targetId;
}

public struct SkillDirectingGroupTable
{
    public int index;
    public int[]? directingGroup;
    public int operationEffect, targetingSound, operationSound;
}

public struct SkillDirectingTable
{
    public int index, backgroundIndex;
    public float intervalTime, nextActionTime, closeTime;
    public string resourcePath;
}
