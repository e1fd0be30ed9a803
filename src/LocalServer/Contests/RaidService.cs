using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.Social.Raids;
using Brambello.Game.Tables;
using Brambello.LocalServer.Computers;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Contests;

/// <summary>Serves a guild's raid to its members, and the raid's rankings to everybody.</summary>
internal sealed class RaidService(GameServer server)
{
    private Raids Raids => server.Raids;

    public void Serve()
    {
        server.Router.On<RQRaidListPacketBody, RSRaidListPacketBody>(List);
        server.Router.On<RQRaidBossLogPacketBody, RSRaidBossLogPacketBody>(
            (caller, request) => new() { raidBossLogs = Raids.LogOf(OwnBoss(caller.Account, request.bossKey).Key) });
        server.Router.On<RQRaidRankListPacketBody, RSRaidRankListPacketBody>(Ranks);
        server.Router.On<RQRaidRewardPacketBody, RSRaidRewardPacketBody>(Reward);
        server.Accounts.Withdrawing += Raids.PlayerRanking.Forget;
    }

    private RSRaidListPacketBody List(Caller caller, RQRaidListPacketBody request)
    {
        long guild = server.Members.RequireMember(caller.Account), season = server.Season;
        bool isRewarded = server.Claims.Has(caller.Account, RewardOf(season));
        return new()
        {
            bossId = Raids.RowOf(season, BossKind.Running).index,
            end = season,
            raidbosss = Raids.BossesOf(guild, season).ConvertAll(boss => Describe(boss, isRewarded)),
            lastrank = PayLastSeason(caller.Account, guild),
        };
    }

    private RaidBossData Describe(Boss boss, bool isRewarded) => new()
    {
        bossKey = boss.Key,
        season = boss.Season,
        bossId = (short)Raids.RowOf(boss.Season, boss.Kind).bossId,
        lv = (short)boss.Level.lv,
        maxHp = boss.Level.bossHP,
        remainHp = boss.HpLeft,
        damageSum = boss.Damage,
        expire = boss.Kind == BossKind.Running ? boss.Season : boss.Season - server.Content.Seasons.Length,
        summoner = boss.Summoner,
        mapid = server.Content.Table<StageMapTable>("stage.csv").Keys.Min(),
        result = boss.Kind == BossKind.Running ? default : RaidBossData.Closed,
        part = boss.Kind == BossKind.Beaten,
        rewarded = boss.Kind == BossKind.Beaten && isRewarded,
    };

    /// <summary>Mails the reward for the guild's last ranking to one who was a member when that season ended.</summary>
    /// <returns>The rank that was paid for just now, else 0.</returns>
    private int PayLastSeason(long account, long guild)
    {
        if (Raids.GuildRanking.PastSeasonsOf(guild) is not [.., var season])
            return 0;
        if (server.Members.Find(account)?.Since >= season || !server.Claims.Take(account, $"raid-rank:{season}"))
            return 0;

        int rank = Raids.GuildRanking.Of(guild, season).Rank;
        var reward = server.Content.Table<RaidRankingRewardTable>("raid_RankingReward.csv").GetValueOrDefault(Math.Min(rank, RaidRequests.LastRewardedRank));
        server.Mailbox.SendGoods(account, reward.rewardId, reward.rewardCount, MailTitles.RaidRank);
        return rank;
    }

    private RSRaidRankListPacketBody Ranks(Caller caller, RQRaidRankListPacketBody request)
    {
        long season = server.Season;
        var guild = Raids.GuildRanking.Of(server.Members.GuildOf(caller.Account), season);
        var player = Raids.PlayerRanking.Of(caller.Account, season);
        return new()
        {
            deptRank = guild.Rank,
            deptPoint = guild.Points,
            top100 = [.. Raids.GuildRanking.Top(season).Select(DescribeGuild)],
            userRank = player.Rank,
            userPoint = player.Points,
            usertop100 = [.. Raids.PlayerRanking.Top(season).Select(DescribePlayer)],
        };
    }

    private GuildRankData DescribeGuild(Standing standing)
    {
        var guild = server.Guilds.Get(standing.Owner);
        return new()
        {
            rank = standing.Rank,
            point = standing.Points,
            id = guild.id,
            name = guild.name,
            memberCnt = guild.memberCnt,
            badge = guild.badge,
            joinType = guild.joinType,
            language = guild.language,
        };
    }

    private UserRankData DescribePlayer(Standing standing)
    {
        var player = server.Accounts.Get(standing.Owner);
        return new()
        {
            rank = standing.Rank,
            point = standing.Points,
            userKey = player.Key,
            name = player.Name,
            avatar = player.Avatar,
            country = ComputerPlayers.Is(player.Key) ? Roster.Players(server).GetValueOrDefault((int)player.Key).country ?? "" : player.Country,
        };
    }

    /// <summary>The game's popup shows one reward, so the first is handed over at once and the others go by mail.</summary>
    private RSRaidRewardPacketBody Reward(Caller caller, RQRaidRewardPacketBody request)
    {
        var boss = OwnBoss(caller.Account, request.bossKey);
        if (boss.Kind != BossKind.Beaten)
            throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);
        if (boss.Season != server.Season)
            throw new Refusal(ResponseError.MISSION_TIME_OVER);
        if (!server.Claims.Take(caller.Account, RewardOf(boss.Season)))
            throw new Refusal(ResponseError.ALREADY_RECEIVED_MISSION_REWARD);

        List<RewardItem> received = [];
        foreach (var row in server.Content.Table<RaidRewardTable>("raidReward.csv").Values.OrderBy(static row => row.index))
        {
            bool byMail = received.Count > 0;
            if (byMail)
                server.Mailbox.SendGoods(caller.Account, row.rewardId, row.count, MailTitles.RaidReward);
            received.Add(new() { itemId = row.rewardId, quantity = row.count, byMail = (short)(byMail ? 1 : 0) });
        }

        return new() { received = received };
    }

    private Boss OwnBoss(long account, long key) =>
        Raids.Find(server.Members.RequireMember(account), key) ?? throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);

    /// <summary>It is the account's and not the guild's, so that a change of guilds pays nothing twice.</summary>
    private static string RewardOf(long season) => $"raid:{season}";
}
