namespace Brambello.Game.Tables;

/// <summary>The game doesn't use it yet.</summary>
public enum GuildBadgeType { Basic, Premium }

public struct GuildBadgeTable
{
    public int index;
    public short onOff, sort;
    public GuildBadgeType Type;
    public int moneyType, price;
    public string resources;
}

public struct GuildLanguageTable
{
    public int index;
    public string language, code;
}

public struct RaidBossTable
{
    public int index, bossId, name;
    public string img;
    public int attribution;
    public int[]? dialogue;
}

public struct RaidLevelTable
{
    public int index, lv, bossHP, rewardMin, rewardMax;
    public long expire;
    public int appearRate;
}

public struct RaidRewardTable
{
    public int index, rewardId, count;
}

/// <summary>Damage by character level, without and with the boss's weakness.</summary>
public struct RaidBonusTable
{
    public int index, bonusLv, bonusAtt;
}

public struct RaidRankingRewardTable
{
    public int index, rewardId, rewardCount;
}
