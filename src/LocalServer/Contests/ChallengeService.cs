using Brambello.Game.Net;
using Brambello.Game.Stage.Challenge;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Contests;

/// <summary>Ranks the trophies that games upload for the running week, and pays each rank by mail when that week is over.</summary>
internal sealed class ChallengeService(GameServer server)
{
    private const int Neighbours = 10;

    private Ranking Trophies => server.Trophies;

    public void Serve()
    {
        server.Router.On<RQChallengeInfoBody, RSChallengeInfoBody>(Lobby);
        server.Router.On<RQChallengeMyRankPacketBody, RSChallengeMyRankPacketBody>(AroundCaller);
        server.States.Uploaded += CopyTrophies;
        server.Mailbox.Listing += PayPastWeeks;
        server.Accounts.Withdrawing += Trophies.Forget;
    }

    private RSChallengeInfoBody Lobby(Caller caller, RQChallengeInfoBody request)
    {
        long season = server.Season;
        var own = Trophies.Of(caller.Account, season);
        var record = server.States.Find(caller.Account)?.challenge;
        return new()
        {
            season = season,
            rank = own.Rank,
            trophy = own.Points,
            finalStage = record?.season == season ? record.finalStage : default,
            top100 = Describe(Trophies.Top(season)),
        };
    }

    private RSChallengeMyRankPacketBody AroundCaller(Caller caller, RQChallengeMyRankPacketBody request)
    {
        long season = server.Season;
        int rank = Trophies.Of(caller.Account, season).Rank;
        return rank == 0 ? new() : new() { myRank = Describe(Trophies.From(Math.Max(rank - Neighbours, 1), 2 * Neighbours + 1, season)) };
    }

    private List<RankData> Describe(IEnumerable<Standing> standings) =>
    [
        .. from standing in standings
           let player = server.Accounts.Get(standing.Owner)
           select new RankData { rank = standing.Rank, trophy = standing.Points, avatar = player.Avatar, name = player.Name },
    ];

    /// <summary>A record of a week that is over comes too late, for others may have been paid by its ranking.</summary>
    private void CopyTrophies(long account, PlayerState state)
    {
        if (state.challenge is { } record && record.season == server.Season)
            Trophies.Set(account, record.season, record.trophy, server.Now);
    }

    private void PayPastWeeks(long account)
    {
        foreach (long season in Trophies.PastSeasonsOf(account))
        {
            if (!server.Claims.Take(account, $"challenge:{season}"))
                continue;

            var rewards = server.Content.Table<ChallengeRankingRward>("stage_special_reward.csv");
            var reward = rewards.GetValueOrDefault(Trophies.Of(account, season).Rank, rewards[rewards.Keys.Max()]);
            int week = (int)server.Content.Seasons.NumberAt(season - 1);
            server.Mailbox.SendGoods(account, reward.rewardId, reward.rewardCount, server.Content.ContentsConf.challengeTitleString, gm: week);
        }
    }
}
