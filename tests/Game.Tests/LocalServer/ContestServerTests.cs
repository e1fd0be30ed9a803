using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Mails;
using Brambello.Game.Social.Raids;
using Brambello.Game.Stage.Challenge;
using Brambello.Game.Tables;
using static Brambello.Game.Net.ResponseError;

namespace Brambello.Game.Tests.LocalServer;

public sealed class ContestServerTests : SocialServerTest
{
    private static RSChallengeInfoBody Lobby(Visitor player) => player.Ask<RSChallengeInfoBody>(new RQChallengeInfoBody());

    private static RQRaidRewardPacketBody Reward(Visitor player, bool part = true) =>
        new() { bossKey = player.Raid.raidbosss.First(boss => boss.part == part).bossKey };

    [Fact]
    public void Equal_trophies_get_ranks_of_their_own_in_the_order_they_were_won()
    {
        Visitor[] players = [NewVisitor(), NewVisitor(), NewVisitor()];
        players[0].Upload(stagesWon: 31, trophies: 500, Core.Season - 7 * Day);
        Assert.Equal(0, Lobby(players[0]).rank);
        foreach (var player in players.Append(players[0]))
        {
            Clock.Now++;
            player.Upload(stagesWon: 31, trophies: 2, Core.Season);
        }

        int first = Lobby(players[0]).rank;
        var around = players[1].Ask<RSChallengeMyRankPacketBody>(new RQChallengeMyRankPacketBody()).myRank;

        Assert.Equal([first, first + 1, first + 2], players.Select(static player => Lobby(player).rank));
        Assert.Equal(Enumerable.Range(around[0].rank, around.Count), around.Select(static row => row.rank));
        Assert.Equal(players[1].Name, around.Single(row => row.rank == first + 1).name);
        Assert.Equal(players[0].Name, Lobby(players[0]).top100[first - 1].name);
    }

    [Fact]
    public void A_weeks_rank_is_paid_by_mail_once_after_its_end()
    {
        Visitor best = NewVisitor(), last = NewVisitor(), idle = NewVisitor();
        long season = Lobby(best).season;
        best.Upload(stagesWon: 2, trophies: 3 * Conf.maxChallengeStep, season);
        last.Upload(stagesWon: 2, trophies: 1, season);
        var rewards = Core.Content.Table<ChallengeRankingRward>("stage_special_reward.csv");
        Clock.Now = season - 1;
        Assert.Empty(best.Mails);

        int lastRank = Lobby(last).rank;
        Clock.Now = season;
        foreach (var (player, row) in new[] { (best, rewards[1]), (best, rewards[1]), (last, rewards[Math.Min(lastRank, rewards.Count)]) })
        {
            var mail = Assert.Single(player.Mails);
            Assert.Equal((row.rewardId, row.rewardCount, Conf.challengeTitleString, 324), (mail.itemId, mail.quantity, mail.title, mail.gm));
        }

        Assert.Empty(idle.Mails);
        Assert.Equal((season + 7 * Day, 0), (Lobby(best).season, Lobby(best).rank));
    }

    [Fact]
    public void The_raids_reward_is_paid_once_a_season_whatever_the_guild()
    {
        var player = NewVisitor();
        long first = player.Found("Moon");
        Assert.Equal(NOT_ALLOWED_ACCESS, player.Try(Reward(player, part: false)));
        var received = player.Ask<RSRaidRewardPacketBody>(Reward(player)).received;
        Assert.Equal(Core.Content.Table<RaidRewardTable>("raidReward.csv").Count, received.Count);
        Assert.Equal(received.Where(static item => item.byMail != 0).Sum(static item => item.quantity), player.Mails.Sum(static mail => mail.quantity));

        player.Do(new RQGuildDefusePacketBody { id = first });
        player.Found("Sun");
        var old = Reward(player);
        Assert.True(player.Raid.raidbosss.Single(static boss => boss.part).rewarded);
        Assert.Equal(ALREADY_RECEIVED_MISSION_REWARD, player.Try(old));

        Clock.Now += 7 * Day;
        Assert.Equal(MISSION_TIME_OVER, player.Try(old));
        player.Do(Reward(player));
    }

    [Fact]
    public void A_guild_with_more_people_ranks_higher()
    {
        Conf.teamMemberLimit = 5;
        Visitor loner = NewVisitor(), leader = NewVisitor();
        loner.Found("Moon");
        long guild = leader.Found("Sun");
        for (int people = 2; people <= 5; people++)
            NewVisitor().Join(guild);

        RaidBossData[] beaten = [.. new[] { loner, leader }.Select(static player => player.Raid.raidbosss.Single(static boss => boss.part))];
        Assert.Equal([(1, 0), (5, 0)], beaten.Select(static boss => ((int)boss.lv, boss.remainHp)));
        Assert.Equal(beaten[1].maxHp, leader.Guild.departmentData.point);
        Assert.True(leader.Guild.departmentData.point > loner.Guild.departmentData.point);
    }

    [Fact]
    public void The_guilds_last_rank_is_told_and_paid_once_to_those_who_were_members()
    {
        Visitor founder = NewVisitor(), latecomer = NewVisitor();
        long guild = founder.Found("Moon");
        var raid = founder.Raid;
        Assert.Equal(0, raid.lastrank);
        int rank = founder.Ask<RSRaidRankListPacketBody>(new RQRaidRankListPacketBody()).deptRank;

        Clock.Now = raid.end + 10;
        latecomer.Join(guild);

        Assert.Equal([rank, 0, 0], new[] { founder, founder, latecomer }.Select(static player => player.Raid.lastrank));
        Assert.Equal(MailTitles.RaidRank, Assert.Single(founder.Mails).title);
    }
}
