using Brambello.Game.Tables;

namespace Brambello.Game.Stage.Challenge;

/// <summary>What a rank in the challenge pays at the end of the week.</summary>
public static class ChallengeRewards
{
    /// <summary>Returns the reward of a rank. The last row pays every rank that has none of its own.</summary>
    public static ChallengeRankingRward? OfRank(int rank)
    {
        var rows = GameTableManager.Instance.GetRankingReardList();
        if (rows.Count == 0)
            return null;
        int own = rows.FindIndex(row => row.index == rank);
        return own >= 0 ? rows[own] : rows[^1];
    }
}
