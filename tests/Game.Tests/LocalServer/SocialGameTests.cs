using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Mails;
using Brambello.Game.Social.Raids;
using Brambello.Game.Stage.Challenge;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.LocalServer;

/// <summary>Real games on one server: what the replies leave on each device.</summary>
public sealed class SocialGameTests : OnlineTest
{
    private const int Heart = (int)GoodsType.Heart, Gold = (int)GoodsType.Gold;

    private static FriendManager Friends => FriendManager.Instance;

    private static GuildManager Guilds => GuildManager.Instance;

    private static RSCallBackData Do(TestGame game, Action<WebManager, Action<RSCallBackData>> request)
    {
        var answer = game.Ask(request);
        Assert.Equal((true, 0), (answer.success, answer.code));
        return answer;
    }

    private static long Found(TestGame game, string name)
    {
        Do(game, (web, done) => web.RequestGuildCreate(name, "Hello", joinType: 0, joinLv: 1, badge: 3, language: 2, done));
        return Guilds.MyGuildID;
    }

    private static IEnumerable<(long, string)> Messages() =>
        Guilds.GetGuildChatDatas().Where(static line => line.type == (int)GuildChatType.MESSAGE).Select(static line => (line.userKey, line.msg));

    [Fact]
    public void Two_games_become_friends_send_each_other_a_heart_share_a_guild_and_read_each_others_lines()
    {
        TestGame ann = NewPlayer(), bob = NewPlayer();
        string bobsName = Store.Player.GetUserName();

        long found = Do(ann, (web, done) => web.RequestFriendFind(bobsName, done)).GetBody<RSFriendFindPacketBody>()!.friendKey;
        Do(ann, (web, done) => web.RequestFriendRequest(found, socialId: 0, done));
        Do(bob, static (web, done) => web.RequestFriendAll(done));
        Assert.True(Friends.IsInvited(ann.Key));
        Do(bob, (web, done) => web.RequestFriendApprove(ann.Key, accept: true, done));

        Do(ann, (web, done) => web.RequestFriendHeartSend(bob.Key, done));
        Do(bob, (web, done) => web.RequestFriendHeartSend(ann.Key, done));
        foreach (var (game, friend) in new[] { (ann, bob.Key), (bob, ann.Key) })
        {
            Do(game, static (web, done) => web.RequestFriendAll(done));
            Assert.True(Friends.IsSendedToFriend(friend) && Friends.IsCanClaimFromFriend(friend));
            Store.Items.AddItem(Heart, -3);
            Do(game, (web, done) => web.RequestFriendHeartReceive(friend, done));
            Assert.Equal(3, Store.Items.GetItemCount(Heart));
        }

        long guild = Found(ann, "Moon");
        Do(ann, (web, done) => web.RequestGuildInvite(guild, bob.Key, done));
        Do(bob, static (web, done) => web.RequestMailList(done));
        long invitation = Store.Mails.GetMailList().Single(static mail => mail.type == (short)MailType.INVITE_GUILD).id;
        long invitedTo = Do(bob, (web, done) => web.RequestGuildInviteInfo(invitation, done)).GetBody<RSGuildInviteInfoPacketBody>()!.departmentData.id;
        Do(bob, (web, done) => web.RequestGuildRequest(invitedTo, finalStage: 10001, done));
        Assert.True(Guilds.IsMyGuild(guild) && Guilds.IsMyGuildLeader(ann.Key) && Guilds.GetMyGuildMemberCount() == 2);

        Do(ann, (web, done) => web.RequestGuildChatSend(guild, "Hi [b]Bob[/b]!", GuildChatType.MESSAGE, done));
        Clock.Now++;
        Do(bob, (web, done) => web.RequestGuildChatSend(guild, "안녕, Ann!", GuildChatType.MESSAGE, done));
        Assert.Equal([(ann.Key, "Hi [b]Bob[/b]!"), (bob.Key, "안녕, Ann!")], Messages());
        Do(ann, (web, done) => web.RequestGuildChatAll(guild, done));
        Assert.Equal([(ann.Key, "Hi [b]Bob[/b]!"), (bob.Key, "안녕, Ann!")], Messages());
    }

    [Fact]
    public void What_a_reply_costs_or_brings_survives_a_kill_and_a_refusal_costs_nothing()
    {
        var game = NewPlayer();
        Store.Items.AddItem(Gold, 12_000 - Store.Items.GetItemCount(Gold));
        Store.Items.AddItem(Heart, -4);
        long gold = 12_000 - GameTableManager.Instance.ContentsConf!.teamMakeCost![1];

        var taken = game.Ask(static (web, done) => web.RequestGuildCreate("Berry Pickers", "", joinType: 0, joinLv: 1, badge: 1, language: 0, done));
        Assert.Equal((int)ResponseError.UNAVAILABLE_NICKNAME, taken.code);
        Assert.NotNull(Shown<UIWindowDialogCommon>());
        Found(game, "Moon");
        game.Start().LogIn();
        Assert.Equal(gold, Store.Items.GetItemCount(Gold));

        Do(game, static (web, done) => web.RequestFriendAll(done));
        Do(game, static (web, done) => web.RequestFriendHeartReceive(Friends.mListFriend.First(static friend => friend.received > 0).friendKey, done));
        game.Start().LogIn();
        Assert.Equal(2, Store.Items.GetItemCount(Heart));

        Do(game, static (web, done) => web.RequestRaidList(done));
        var boss = Guilds.GetRaidList().Single(static known => known.part);
        var received = Do(game, (web, done) => web.RequestRaidReward(boss.bossKey, boss.lv, boss.season, done)).GetBody<RSRaidRewardPacketBody>()!.received;
        game.Start();
        Assert.Equal(gold + received.Single(static item => item is { itemId: Gold, byMail: 0 }).quantity, Store.Items.GetItemCount(Gold));
    }

    [Fact]
    public void The_leaders_ticks_go_also_when_no_reply_comes()
    {
        var game = NewPlayer();
        long guild = Found(game, "Moon");
        Guilds.SetMyGuildMemberMarking(game.Key, isMark: true);
        Server.Once<RQGuildFiredPacketBody>(static link => link.LoseReply());

        Assert.Equal(RSCallBackData.NoReply, game.Ask((web, done) => web.RequestGuildFired(guild, [7], done)).code);

        Assert.Empty(Guilds.GetMyGuildMarkingMember());
        Assert.Equal(1, Guilds.GetMyGuildData().memberCnt);
    }

    [Fact]
    public void Uploaded_trophies_bring_a_rank_and_a_raid_seasons_end_shows_its_reward()
    {
        var game = NewPlayer();
        Store.Challenge.ChallengeInfoExpireRefrsh();
        Store.Challenge.SetChallengeStep();
        int mostTrophies = 3 * GameTableManager.Instance.ContentsConf!.maxChallengeStep;
        Store.Challenge.AddTrophyCount(mostTrophies);
        Store.WriteGameCaching(changeId: true);
        game.Upload();
        Do(game, static (web, done) => web.RequestChallengeLobby(done));
        Do(game, static (web, done) => web.RequestChallengeMyRank(done));
        Assert.Equal((1, mostTrophies), (Store.Challenge.GetRanking(), Store.Challenge.GetMyRankingList()[0].trophy));

        Found(game, "Moon");
        Do(game, static (web, done) => web.RequestRaidList(done));
        Assert.Null(Shown<UIEventRewardPopup>());
        Clock.Now = Store.Challenge.GetChallengeEndTime();
        Do(game, static (web, done) => web.RequestRaidList(done));
        Assert.NotNull(Shown<UIEventRewardPopup>());
    }
}
