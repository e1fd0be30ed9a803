using Brambello.Game.Social.Raids.Rankings;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Social.Raids;

public sealed class RewardTierTests
{
    /// <param name="lastRanks">Where each run of equal rewards ends. The runs take turns between two rewards.</param>
    [Theory]
    [InlineData(new[] { 1, 3, 10, 101 }, new[] { "1", "2 ~ 3", "4 ~ 10", "11 ~ 101" })]
    [InlineData(new[] { 100, 101 }, new[] { "1 ~ 100", "101 ~ " })]
    [InlineData(new[] { 1 }, new[] { "1 ~ " })]
    public void Neighbouring_ranks_with_one_reward_share_a_line(int[] lastRanks, string[] lines)
    {
        var tiers = WrappingRaidRankingRewardTable.Of(Enumerable.Range(1, lastRanks[^1]).Select(rank =>
            new RaidRankingRewardTable { index = rank, rewardId = 6, rewardCount = 1 + lastRanks.Count(last => last < rank) % 2 }));

        Assert.Equal(lines, tiers.Select((tier, place) => tier.Ranks(isLast: place == tiers.Count - 1)));
    }
}
