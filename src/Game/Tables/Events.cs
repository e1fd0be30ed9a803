namespace Brambello.Game.Tables;

public enum MarbleBoardCellType { START, FORWARD, BACK, DICE, SPECIAL, NORMAL }

public struct EventRunTable
{
    public int index, step, stage, rewardId;
    public long rewardCount;
}

/// <summary>The blocks that a step of the booster event puts on the board; the index is 1000 + step.</summary>
public struct EventBoosterTable
{
    public int index, step, bombCount;
    public int[]? bomb;
}

/// <summary>A line of the bingo card and its box.</summary>
public struct EventBingoRewardTable
{
    public short group;
    public int index, rewardId, rewardCount;
    public int[]? questList;
    public string rewardBox;
}

public struct EventWakeTable : IEventStep
{
    public int index, requireCount, rewardId;
    public long rewardCount;

    public readonly EventStep Step => new(index, requireCount, rewardId, rewardCount);
}

public struct EventRouletteTable : IEventStep
{
    public int index, requireCount, rewardId;
    public long rewardCount;

    public readonly EventStep Step => new(index, requireCount, rewardId, rewardCount);
}

public struct EventMarble : IEventStep
{
    public int index, requireCount, rewardId, rewardCount;

    public readonly EventStep Step => new(index, requireCount, rewardId, rewardCount);
}

public struct EventMarbleBoard
{
    public MarbleBoardCellType cellType;
    public int index, parameter, itemId, count;
}

public struct EventFortuneTable
{
    public int index, gachaType;
    public int[]? rewardId;
}

public struct EventCapsuleTable
{
    public int index, rewardId, rewardCount;
}

public struct EventFloristTable
{
    public LimitDayType limitType;
    public int price, index, itemId, itemCount, limitCount;
}

/// <summary>The price of a draw; the index is the gacha group drawn from.</summary>
public struct EventMagicpotTable
{
    public int index, gachaPrice;
}

public struct EventTreasureTable
{
    public int index, sort, text, require;
    public string icon;
}

public struct EventNightShiftTable : IEventStep
{
    public short requireCount;
    public int index, rewardId, rewardCount;

    public readonly EventStep Step => new(index, requireCount, rewardId, rewardCount);
}

/// <summary>A quest line; its arrays hold one entry for each step.</summary>
public struct EventNightShiftQuestTable
{
    public int index;
    public string text;
    public int[]? target, require, rewardId, rewardCount;
}

public struct EventWaffleTable : IEventStep
{
    public short requireCount;
    public int index, rewardId, rewardCount;

    public readonly EventStep Step => new(index, requireCount, rewardId, rewardCount);
}

/// <summary>The price of a draw; the index is the gacha group drawn from.</summary>
public struct EventWaffleGachaTable
{
    public int index, gachaPrice;
    public string icon;
}

/// <summary>The marks of a live event that colour blocks carry.</summary>
public struct EventBlockCollectTable
{
    public BlockSubType[]? blockColors;
    public int index, eventFx;
    public string eventSprite;
    public int placementCount;
    public float spawnRate;
}

/// <summary>A row that is one step of an event's gauge.</summary>
public interface IEventStep
{
    EventStep Step { get; }
}

public readonly record struct EventStep(int Index, int RequireCount, int RewardId, long RewardCount);
