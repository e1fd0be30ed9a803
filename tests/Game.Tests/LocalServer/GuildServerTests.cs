using Brambello.Game.Account.Options;
using Brambello.Game.Net;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Raids;
using Brambello.Game.Tables;
using Brambello.LocalServer.Guilds;
using Brambello.LocalServer.Storage;
using static Brambello.Game.Net.ResponseError;

namespace Brambello.Game.Tests.LocalServer;

public sealed class GuildServerTests : SocialServerTest
{
    private readonly Visitor leader, member, applicant;
    private readonly long guild;

    public GuildServerTests()
    {
        leader = NewVisitor();
        member = NewVisitor();
        applicant = NewVisitor();
        guild = leader.Found(" Möön ", joinType: 1);
        member.Join(guild);
        leader.Do(Approve(member));
        applicant.Join(guild);
    }

    private RQGuildApprovePacketBody Approve(Visitor who) => new() { id = guild, departmentUserKey = who.Key };

    private RQGuildChatSendPacketBody Say(string text, GuildChatType type = GuildChatType.MESSAGE) => new() { id = guild, msg = text, type = (short)type };

    private static long[] Keys(RSGuildGetInfoPacketBody info) => [.. info.members.Select(static known => known.userKey).Order()];

    private static long[] Keys(params Visitor[] visitors) => [.. visitors.Select(static visitor => visitor.Key).Order()];

    [Fact]
    public void Rights_come_from_the_store_whatever_guild_a_request_names()
    {
        var rival = NewVisitor();
        rival.Found("Sun");
        long boss = leader.Raid.raidbosss.Single(static known => known.part).bossKey;
        leader.Do(Say("", GuildChatType.HEART));
        PacketBody[] forLeader =
        [
            Approve(applicant), new RQGuildRefusePacketBody { id = guild, departmentUserKey = applicant.Key },
            new RQGuildInvitePacketBody { id = guild, inviteuserKey = applicant.Key }, new RQGuildFiredPacketBody { id = guild, fireusers = [leader.Key] },
            new RQGuildJoinChangePacketBody { id = guild }, new RQGuildNameChangePacketBody { id = guild, name = "Mine" },
            new RQGuildNoticeChangePacketBody { id = guild }, new RQGuildDefusePacketBody { id = guild },
        ];
        PacketBody[] forMembers =
        [
            new RQGuildChatAllPacketBody { id = guild }, Say("Hi"),
            new RQGuildHeartHelpPacketBody { id = guild, helpuserKey = leader.Key, helptime = Clock.Now },
            new RQRaidBossLogPacketBody { bossKey = boss }, new RQRaidRewardPacketBody { bossKey = boss },
        ];

        foreach (var stranger in new[] { applicant, rival, NewVisitor() })
            Assert.All(forLeader.Concat(forMembers), request => Assert.Equal(NOT_ALLOWED_ACCESS, stranger.Try(request)));
        Assert.All(forLeader, request => Assert.Equal(NOT_ALLOWED_ACCESS, member.Try(request)));
        Assert.Equal(NOT_ALLOWED_ACCESS, member.Try(new RQGuildDelegationPacketBody { departmentUserKey = member.Key }));
        Assert.All(forMembers, member.Do);

        // Leading one guild gives no hold on the people of another.
        long sun = rival.Guild.departmentData.id;
        rival.Do(new RQGuildFiredPacketBody { id = sun, fireusers = [member.Key] });
        Assert.Equal(USER_NOT_FOUND, rival.Try(new RQGuildApprovePacketBody { id = sun, departmentUserKey = applicant.Key }));
        Assert.Equal(Keys(leader, member, applicant), Keys(leader.Guild));
    }

    [Fact]
    public void An_applicant_is_seen_only_by_the_leader_and_by_themselves()
    {
        Assert.Equal(Keys(leader, member), Keys(member.Guild));
        Assert.Equal((short)GuildJoinState.JOINWAIT, applicant.Guild.members.Single(known => known.userKey == applicant.Key).state);
        Assert.Equal((2, true, false), (leader.Guild.departmentData.memberCnt, leader.Guild.management, member.Guild.management));

        applicant.Do(new RQGuildCancelPacketBody { id = guild });
        Assert.Equal(0, applicant.Guild.departmentData.id);
    }

    [Theory]
    [InlineData("mÖÖn"), InlineData("  "), InlineData("Sixteen letters!"), InlineData("Two\nlines")]
    public void A_name_must_be_free_and_fit(string name)
    {
        Assert.Equal(UNAVAILABLE_NICKNAME, NewVisitor().Try(new RQGuildCreatePacketBody { name = name }));
        Assert.Equal(UNAVAILABLE_NICKNAME, leader.Try(new RQGuildNameChangePacketBody { id = guild, name = name }));
    }

    [Theory]
    [InlineData("Möön\u200b"), InlineData("\u202eMöön"), InlineData("Mö\u3164ön"), InlineData("Möön\ufe0f")]
    public void No_name_of_a_guild_or_a_player_holds_what_cannot_be_seen(string name)
    {
        Assert.Equal(UNAVAILABLE_NICKNAME, leader.Try(new RQGuildNameChangePacketBody { id = guild, name = name }));
        Assert.Equal(UNAVAILABLE_NICKNAME, leader.Try(new RQBUserNameChangePacketBody { name = name }));
        leader.Do(new RQBUserNameChangePacketBody { name = "도토리 ünd Ко́т" });
    }

    [Fact]
    public void Joining_needs_a_free_player_an_uploaded_stage_and_room()
    {
        var player = NewVisitor();
        leader.Do(new RQGuildJoinChangePacketBody { id = guild, joinLv = 12 });
        Assert.Equal(ALREADY_IN_GUILD, applicant.Try(new RQGuildCreatePacketBody { name = "Sun" }));
        Assert.Equal(ALREADY_IN_GUILD, member.Try(new RQGuildRequestPacketBody { id = guild }));
        Assert.Equal(GUILD_UNAVAILABLE, player.Try(new RQGuildRequestPacketBody { id = 777 }));
        player.Upload(stagesWon: 10);
        Assert.Equal(NOT_ALLOWED_ACCESS, player.Try(new RQGuildRequestPacketBody { id = guild, finalStage = 10999 }));

        Conf.teamMemberLimit = 3;
        player.Upload(stagesWon: 11);
        player.Join(guild);
        Assert.Equal(GUILD_UNAVAILABLE, leader.Try(Approve(applicant)));
    }

    [Fact]
    public void A_leader_hands_over_before_leaving_and_the_last_one_ends_the_guild()
    {
        Assert.Equal(NOT_ALLOWED_ACCESS, leader.Try(new RQGuildWithdrawPacketBody()));
        Assert.Equal(NOT_ALLOWED_ACCESS, leader.Try(new RQGuildDefusePacketBody { id = guild }));
        Assert.Equal(USER_NOT_FOUND, leader.Try(new RQGuildDelegationPacketBody { departmentUserKey = applicant.Key }));
        Assert.NotEmpty(leader.Raid.raidbosss);
        leader.Do(new RQGuildDelegationPacketBody { departmentUserKey = member.Key });
        leader.Do(new RQGuildWithdrawPacketBody());
        Assert.Equal((leader.Name, $"{GuildChat.LeftText}"), (member.Chat.msg[^1].name, member.Chat.msg[^1].msg));

        member.Do(new RQGuildDefusePacketBody { id = guild });
        Assert.Equal(0, applicant.Guild.departmentData.id);
        Assert.Null(member.Ask<RSGuildFindPacketBody>(new RQGuildFindPacketBody { name = "Möön" }).departmentData);
        Assert.DoesNotContain(member.Ask<RSRaidRankListPacketBody>(new RQRaidRankListPacketBody()).top100, row => row.id == guild);
    }

    [Fact]
    public void A_leader_who_withdraws_is_followed_by_the_member_who_has_been_there_longest()
    {
        Clock.Now++;
        applicant.Upload(stagesWon: 20);
        leader.Do(Approve(applicant));
        long boss = leader.Raid.raidbosss.Single(static known => known.part).bossKey;
        leader.Do(Say("Bye"));

        leader.Do(new RQUserWithDrawPacket());

        Assert.Equal(member.Key, applicant.Guild.departmentData.leader);
        Assert.DoesNotContain(member.Chat.msg, line => line.userKey == leader.Key);
        Assert.Contains(member.Ask<RSRaidBossLogPacketBody>(new RQRaidBossLogPacketBody { bossKey = boss }).raidBossLogs, static entry => entry.userKey == 0);
        member.Do(new RQRaidRankListPacketBody());
    }

    [Fact]
    public void People_get_a_guild_back_that_had_gone_to_a_computer_player()
    {
        string file = NewGame().Folder + "/store.db";
        OldStore.Make(file, schemaFiles: 4, """
            INSERT INTO accounts (key, sync_id) VALUES (1, 1), (2, 2), (7001, 1), (7002, 1), (7003, 1), (7004, 1);
            INSERT INTO guilds (id, name, folded, leader) VALUES (1, 'Their own', 'A', 1), (2, 'Moon', 'B', 2);
            INSERT INTO members VALUES (1, 1, 0, 0), (7001, 1, 0, 50), (2, 2, 0, 30), (7002, 2, 1, 10), (7003, 2, 0, 40), (7004, 2, 0, 20);
            """);

        using var opened = new Store(file);
        Assert.Equal([1, 7004], opened.List(static row => row.GetInt64(0), "SELECT leader FROM guilds ORDER BY id"));
    }

    [Fact]
    public void An_invitation_is_used_up_by_reading_it_also_when_its_guild_is_gone()
    {
        Visitor guest = NewVisitor(), rival = NewVisitor();
        long sun = rival.Found("Sun");
        for (int i = 0; i < 2; i++)
            leader.Do(new RQGuildInvitePacketBody { id = guild, inviteuserKey = guest.Key });
        rival.Do(new RQGuildInvitePacketBody { id = sun, inviteuserKey = guest.Key });
        rival.Do(new RQGuildDefusePacketBody { id = sun });
        var reads = guest.Mails.ConvertAll(static mail => new RQGuildInviteInfoPacketBody { mailId = mail.id });

        Assert.Equal(GUILD_UNAVAILABLE, member.Try(reads[1]));
        Assert.Equal(GUILD_UNAVAILABLE, guest.Try(reads[0]));
        var invitation = guest.Ask<RSGuildInviteInfoPacketBody>(reads[1]);

        Assert.Equal((leader.Name, "Möön"), (invitation.name, invitation.departmentData.name));
        Assert.Empty(guest.Mails);
    }

    [Fact]
    public void The_chat_takes_only_messages_and_requests_and_caps_them()
    {
        Assert.Equal(NOT_ALLOWED_ACCESS, member.Try(Say("1021050", GuildChatType.HEARTHELP)));
        Assert.Equal(NOT_ALLOWED_ACCESS, member.Try(Say("2190002", GuildChatType.SYSTEM)));
        Assert.Empty(member.Ask<RSGuildChatSendPacketBody>(Say("1200014", GuildChatType.HEART)).heartMsg);
        for (int i = 0; i < 100; i++)
            member.Do(Say($"{i}"));
        var reply = member.Ask<RSGuildChatSendPacketBody>(Say("a\nb" + string.Concat(Enumerable.Repeat("🍓", 500))));

        Assert.Equal("a b" + string.Concat(Enumerable.Repeat("🍓", 47)), reply.msg[^1].msg);
        Assert.InRange(reply.msg.Count, 20, 50);
        Assert.Equal("1021049", Assert.Single(leader.Chat.heartMsg).msg);
    }

    [Fact]
    public void Those_who_come_and_go_push_no_message_out()
    {
        leader.Do(Say("Welcome"));
        leader.Do(new RQGuildJoinChangePacketBody { id = guild });
        for (int i = 0; i < 25; i++)
        {
            member.Do(new RQGuildWithdrawPacketBody());
            member.Join(guild);
        }

        var chat = leader.Chat.msg;
        Assert.Equal(("Welcome", $"{GuildChat.JoinedText}"), (chat[0].msg, chat[^1].msg));
    }

    [Fact]
    public void The_cool_down_of_a_request_for_a_heart_follows_the_account_into_another_guild()
    {
        var ask = Say("", GuildChatType.HEART);
        member.Do(ask);
        Assert.Equal(NOT_ALLOWED_ACCESS, member.Try(ask));
        Assert.Single(leader.Chat.heartMsg);
        leader.Do(ask);

        member.Do(new RQGuildWithdrawPacketBody());
        ask.id = member.Found("Sun");
        Clock.Now += Conf.teamHeartCoolTime - 10;
        Assert.Equal(NOT_ALLOWED_ACCESS, member.Try(ask));
        Clock.Now += 10;
        Assert.Equal([NONE, NOT_ALLOWED_ACCESS], new[] { member.Try(ask), member.Try(ask) });
    }

    [Fact]
    public void Each_other_member_answers_a_request_for_a_heart_once()
    {
        leader.Do(Approve(applicant));
        member.Do(Say("", GuildChatType.HEART));
        var help = new RQGuildHeartHelpPacketBody { id = guild, helpuserKey = member.Key, helptime = Clock.Now };

        Assert.Equal([NOT_ALLOWED_ACCESS, NONE, NOT_ALLOWED_ACCESS], new[] { member, leader, leader }.Select(helper => helper.Try(help)));
        Assert.Equal((true, false), (leader.Chat.heartMsg[0].send, applicant.Chat.heartMsg[0].send));
        applicant.Do(help);

        Assert.Equal(["", member.Name, member.Name], member.Chat.heartMsg.Select(static line => line.sendName));
        Assert.Equal([(GoodsType.Heart, 1), (GoodsType.Heart, 1)], member.Mails.Select(static mail => ((GoodsType)mail.itemId, mail.quantity)));
    }
}
