using Brambello.Game.Tables;

namespace Brambello.Game.Social.Raids.Rankings;

/// <summary>Neighbouring ranks that pay the same at the end of a season.</summary>
public readonly record struct WrappingRaidRankingRewardTable(int minIndex, int maxIndex, int rewardId, int rewardCount)
{
    public static List<WrappingRaidRankingRewardTable> Of(IEnumerable<RaidRankingRewardTable> rows)
    {
        List<WrappingRaidRankingRewardTable> tiers = [];
        foreach (var row in rows)
        {
            if (tiers is [.., var last] && last.rewardId == row.rewardId && last.rewardCount == row.rewardCount)
                tiers[^1] = last with { minIndex = Math.Min(last.minIndex, row.index), maxIndex = Math.Max(last.maxIndex, row.index) };
            else
                tiers.Add(new(row.index, row.index, row.rewardId, row.rewardCount));
        }

        tiers.RemoveAll(static tier => tier.rewardId == 0 || tier.rewardCount == 0);
        return tiers;
    }

    /// <param name="isLast">A single rank at the end stands for all below it too.</param>
    public string Ranks(bool isLast)
    {
        if (minIndex != maxIndex)
            return $"{minIndex} ~ {maxIndex}";
        return isLast ? $"{minIndex} ~ " : $"{minIndex}";
    }
}
