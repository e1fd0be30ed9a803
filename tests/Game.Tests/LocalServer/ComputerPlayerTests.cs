using Brambello.Game.Account.Options;
using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Guilds.Chat;
using Brambello.Game.Social.Raids;
using Brambello.Game.Stage.Challenge;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.LocalServer;

public sealed class ComputerPlayerTests : SocialServerTest
{
    private const int MostTrophiesOfSevenADay = 7 * 7 * 3;

    private readonly Visitor player;

    public ComputerPlayerTests() => player = NewVisitor();

    private List<GuildMemberData> Applicants => player.Guild.members.FindAll(static member => member.state == (short)GuildJoinState.JOINWAIT);

    private long Join(short joinType)
    {
        player.Upload(stagesWon: 4);
        var guilds = player.Ask<RSGuildRecommendPacketBody>(new RQGuildRecommendPacketBody()).departmentData!;
        long guild = guilds.First(known => known.joinType == joinType && known.joinLv == 4).id;
        player.Join(guild);
        return guild;
    }

    [Fact]
    public void A_new_player_finds_friends_hearts_requests_and_recommendations()
    {
        var lists = player.Friends;
        var strangers = player.Ask<RSFriendRecommendPacketBody>(new RQFriendRecommendPacketBody()).friends;

        Assert.Equal((3, 2, 3), (lists.friends.Count, lists.friends.Count(friend => friend.received == Clock.Now), lists.receives.Count));
        Assert.Equal([false, true], lists.friends.Select(static friend => friend.departmentId > 0).Distinct().Order());
        Assert.True(strangers.Count >= 25);
        Assert.Empty(strangers.IntersectBy(lists.friends.Concat(lists.receives).Select(static known => known.friendKey), static known => known.friendKey));

        Clock.Now += Day;
        Assert.All(player.Friends.friends, friend => player.Do(new RQFriendHeartReceivePacketBody { friendKey = $"{friend.friendKey}" }));
        Assert.All(player.Friends.friends, static friend => Assert.Equal(0, friend.received));
    }

    [Fact]
    public void Those_whose_lists_are_full_are_passed_over()
    {
        Conf.friendMax = 3;
        var counts = Enumerable.Range(0, 45).Select(_ => NewVisitor().Friends.friends.Count).ToList();
        Assert.Equal((3, 0), (counts[20], counts[^1]));
    }

    [Fact]
    public void A_friend_request_is_accepted_after_half_a_minute()
    {
        long stranger = player.Ask<RSFriendRecommendPacketBody>(new RQFriendRecommendPacketBody()).friends[0].friendKey;
        player.Do(new RQFriendRequestPacketBody { friendKey = $"{stranger}" });
        Clock.Now += 29;
        Assert.Single(player.Friends.requests);
        Clock.Now++;
        Assert.Equal((0, 4), (player.Friends.requests.Count, player.Friends.friends.Count));
    }

    [Fact]
    public void A_player_who_reaches_the_guilds_is_invited_once_to_one_that_takes_them()
    {
        short last = (short)(Core.Content.ContentsConf.teamStart - 10001);
        player.Upload((short)(last - 1));
        Assert.Empty(player.Mails);
        player.Upload(last);
        var invitation = player.Ask<RSGuildInviteInfoPacketBody>(new RQGuildInviteInfoPacketBody { mailId = Assert.Single(player.Mails).id });
        Assert.Empty(player.Mails);
        player.Join(invitation.departmentData.id);
    }

    [Fact]
    public void A_leader_approves_after_a_minute()
    {
        Join(joinType: 1);
        Clock.Now += 59;
        Assert.Single(Applicants);
        Clock.Now++;
        Assert.Empty(Applicants);
        Assert.Contains(player.Guild.members, member => member.userKey == player.Key);
    }

    [Fact]
    public void Four_come_to_a_persons_guild_and_give_their_places_to_people()
    {
        Conf.teamMemberLimit = 12;
        long guild = player.Found("Moon");
        Clock.Now += Day;
        Assert.Equal(5, player.Guild.members.Count);
        player.Do(new RQGuildFiredPacketBody { id = guild, fireusers = [player.Guild.members.Find(member => member.userKey != player.Key)!.userKey] });
        Clock.Now += Day;
        Assert.Equal(4, player.Guild.members.Count);

        for (int people = 2; people <= 12; people++)
        {
            var newcomer = NewVisitor();
            newcomer.Join(guild);
            Assert.Contains(newcomer.Guild.members, member => member.userKey == newcomer.Key);
        }

        Assert.DoesNotContain(player.Guild.members, static member => member.userKey < ComputerPlayerTable.KeyLimit);
    }

    [Fact]
    public void A_leader_can_approve_all_applicants_at_once()
    {
        Conf.teamMemberLimit = 12;
        long guild = player.Found("Moon", joinType: 1);
        Clock.Now += Day;
        player.Do(new RQGuildApprovePacketBody { id = guild, departmentUserKey = Applicants[0].userKey });
        for (int people = 2; people <= 12; people++)
        {
            var newcomer = NewVisitor();
            newcomer.Do(new RQGuildGetInfoPacketBody { id = guild });
            newcomer.Join(guild);
        }

        Assert.All(Applicants, applicant => player.Do(new RQGuildApprovePacketBody { id = guild, departmentUserKey = applicant.userKey }));
        Assert.Equal(12, player.Guild.members.Count(static member => member.userKey >= ComputerPlayerTable.KeyLimit));
    }

    [Fact]
    public void Up_to_three_wait_to_join_a_persons_guild_and_none_asks_twice()
    {
        long guild = player.Found("Moon", joinType: 1);
        Clock.Now += 119;
        Assert.Empty(Applicants);
        Clock.Now++;
        long refused = Assert.Single(Applicants).userKey;
        player.Do(new RQGuildRefusePacketBody { id = guild, departmentUserKey = refused });

        Clock.Now += Day;
        Assert.Equal(3, Applicants.Count);
        Assert.DoesNotContain(Applicants, member => member.userKey == refused);
    }

    [Fact]
    public void A_guild_whose_leader_withdraws_stays_with_people()
    {
        long guild = player.Found("Moon", joinType: 0);
        Clock.Now += Day;
        Assert.InRange(player.Guild.members.Count, 2, 30);
        var child = NewVisitor();
        child.Upload(stagesWon: 4);
        child.Join(guild);

        player.Do(new RQUserWithDrawPacket());
        Assert.Equal(child.Key, child.Guild.departmentData.leader);

        // Without people it ends, and its name is free again.
        child.Do(new RQUserWithDrawPacket());
        NewVisitor().Found("Moon");
    }

    [Fact]
    public void An_invited_friend_joins_after_a_minute()
    {
        long guild = player.Found("Moon", joinType: 1), friend = player.Friends.friends.First(static known => known.departmentId == 0).friendKey;
        player.Do(new RQGuildInvitePacketBody { id = guild, inviteuserKey = friend });
        Clock.Now += 59;
        Assert.Equal(1, player.Guild.departmentData.memberCnt);
        Clock.Now++;
        Assert.Equal(guild, player.Friends.friends.Single(known => known.friendKey == friend).departmentId);
    }

    [Fact]
    public void Members_talk_ask_for_hearts_and_answer_a_request_once()
    {
        long guild = Join(joinType: 0);
        var chat = player.Chat;
        Assert.Contains(chat.msg, static line => line.type == (int)GuildChatType.MESSAGE);
        long helped = chat.heartMsg[0].userKey;
        player.Do(new RQGuildHeartHelpPacketBody { id = guild, helpuserKey = helped, helptime = chat.heartMsg[0].time });
        Assert.Single(Server.Core.Mailbox.List(helped, connection: ""));

        player.Do(new RQGuildChatSendPacketBody { id = guild, type = (short)GuildChatType.HEART });
        Clock.Now += 29;
        Assert.Empty(player.Mails);
        Clock.Now++;
        Assert.Equal((int)GoodsType.Heart, Assert.Single(player.Mails).itemId);

        Clock.Now += Day;
        Assert.Equal(GuildChatTexts.GaveHeart, Assert.Single(player.Chat.heartMsg, line => line.sendName == player.Name).msg);
        Assert.InRange(player.Chat.msg.Count - chat.msg.Count, 1, 10);
        Assert.Empty(Server.Core.Mailbox.List(helped, connection: ""));
    }

    [Fact]
    public void A_request_for_a_heart_from_before_they_came_is_answered_after_they_have_joined()
    {
        long guild = player.Found("Moon");
        player.Do(new RQGuildChatSendPacketBody { id = guild, type = (short)GuildChatType.HEART });
        Clock.Now += 600;
        var chat = player.Chat;
        var answer = Assert.Single(chat.heartMsg, line => line.sendName == player.Name);
        Assert.Contains(chat.msg, line => line.userKey == answer.userKey && line.time <= answer.time);
    }

    [Fact]
    public void Their_talk_leaves_what_people_write_and_brings_new_lines_every_day()
    {
        long guild = Join(joinType: 0);
        player.Do(new RQGuildChatSendPacketBody { id = guild, type = (short)GuildChatType.MESSAGE, msg = "Dinner at seven" });
        player.Do(new RQGuildChatSendPacketBody { id = guild, type = (short)GuildChatType.HEART });
        for (int look = 0; look < 30; look++)
        {
            Clock.Now += Day;
            var chat = player.Chat;
            Assert.Contains(chat.msg, static line => line.msg == "Dinner at seven");
            Assert.Contains(chat.heartMsg, line => line.userKey == player.Key);
            Assert.Distinct(chat.msg.Select(static line => line.msg));
        }
    }

    [Fact]
    public void One_whose_name_a_person_has_joins_a_running_store_under_another()
    {
        const long Newcomer = 37;
        string name = Core.Accounts.Get(Newcomer).Name;
        Core.Store.Run("DELETE FROM accounts WHERE key = ?1", Newcomer);
        player.Do(new RQBUserNameChangePacketBody { name = name });

        Clock.Now += 600;
        Assert.Equal(player.Key, player.Ask<RSFriendFindPacketBody>(new RQFriendFindPacketBody { name = name }).friendKey);
        Assert.Equal(Newcomer, player.Ask<RSFriendFindPacketBody>(new RQFriendFindPacketBody { name = name + "2" }).friendKey);
    }

    [Fact]
    public void They_wear_the_running_boss_down_and_every_log_adds_up()
    {
        Join(joinType: 0);
        var before = player.Raid;
        Clock.Now += 3600;
        var bosses = player.Raid.raidbosss;
        var running = bosses.MaxBy(static boss => boss.expire)!;

        Assert.Equal([(0, false), (1, true), (1, false)], bosses.Select(static boss => ((int)boss.result, boss.part)));
        Assert.Equal(Core.Content.Table<RaidBossTable>("raidBoss.csv")[before.bossId].bossId, running.bossId);
        Assert.InRange(running.remainHp, 1, before.raidbosss[0].remainHp - 1);
        Assert.All(bosses, boss => Assert.Equal(boss.maxHp - boss.remainHp,
            player.Ask<RSRaidBossLogPacketBody>(new RQRaidBossLogPacketBody { bossKey = boss.bossKey }).raidBossLogs.Sum(static entry => entry.damage)));
        Assert.Equal(bosses.Sum(static boss => boss.damageSum), player.Ask<RSRaidRankListPacketBody>(new RQRaidRankListPacketBody()).deptPoint);
    }

    [Fact]
    public void They_collect_trophies_to_the_weeks_end_also_while_nobody_asks()
    {
        var lobby = player.Ask<RSChallengeInfoBody>(new RQChallengeInfoBody());
        player.Upload(stagesWon: 31, lobby.top100[0].trophy + 1, lobby.season);
        Assert.Equal(1, Core.Trophies.Of(player.Key, lobby.season).Rank);

        Clock.Now += 30 * Day;
        player.Do(new RQChallengeInfoBody());

        Assert.True(Core.Trophies.Of(player.Key, lobby.season).Rank > 1);
        Assert.InRange(Core.Trophies.Top(lobby.season).First().Points, 1, MostTrophiesOfSevenADay);
    }
}
