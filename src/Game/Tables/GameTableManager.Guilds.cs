namespace Brambello.Game.Tables;

public sealed partial class GameTableManager
{
    public void LoadGuildTable()
    {
        AddTable<GuildBadgeTable>("badge.csv");
        AddTable<GuildLanguageTable>("team_language.csv");
        AddTable<RaidBossTable>("raidBoss.csv");
        AddTable<RaidLevelTable>("raidLv.csv");
        AddTable<RaidRewardTable>("raidReward.csv");
        AddTable<RaidBonusTable>("raidBonus.csv");
        AddTable<RaidRankingRewardTable>("raid_RankingReward.csv");
    }

    public RaidBossTable? GetRaidBossTableByBossId(int raidBossId)
    {
        foreach (RaidBossTable row in Rows<RaidBossTable>())
            if (row.bossId == raidBossId)
                return row;
        return null;
    }

    /// <summary>A character's damage factor against a raid boss, 1 when there is no such boss. So far no boss grants a bonus.</summary>
    public int GetRaidDamage(int characterIndex, int characterLevel, int raidBossId, int stageIndex, bool useSkill, out bool applyedBonus)
    {
        applyedBonus = false;
        return GetRaidBossTableByBossId(raidBossId) is null ? 1 : GetRaidDamage(characterLevel, useSkill, attributeBonus: false);
    }

    /// <summary>A character's damage factor against any raid boss.</summary>
    public int GetRaidDamage(int characterLevel, bool useableCharacter, bool attributeBonus)
    {
        if (!useableCharacter)
            return 1;
        if (!FindData<RaidBonusTable>(characterLevel, out var bonus))
            return 4;
        return attributeBonus ? bonus.bonusAtt : bonus.bonusLv;
    }
}
