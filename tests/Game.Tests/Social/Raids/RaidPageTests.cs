using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Raids;
using Brambello.Game.Social.Raids.Rankings;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Rewards;
using Brambello.Game.Ui.Widgets;
using Brambello.LocalServer.Contests;

namespace Brambello.Game.Tests.Social.Raids;

/// <summary>The player has founded a guild, which has a running boss, a beaten one and one that it missed.</summary>
public sealed class RaidPageTests : OnlineWindowTest
{
    private readonly UIWindowGuild_Raid raid;
    private readonly UIWindowGuild_Ranking ranking;

    public RaidPageTests()
    {
        Store.Stages.SetFinalStage(10020);
        Store.Items.AddItem((int)GoodsType.Gold, 5000);
        Store.WriteGameCaching(changeId: true);
        Game.Upload();
        Assert.True(Game.Ask((web, done) => web.RequestGuildCreate("Moon", "", joinType: 1, joinLv: 5, badge: 1, language: 0, done)).success);
        GuildEntry.Open();
        Settle();
        raid = Shown<UIWindowGuild>()!.Node.GetBelow<UIWindowGuild_Raid>(hiddenToo: true)!;
        ranking = Shown<UIWindowGuild>()!.Node.GetBelow<UIWindowGuild_Ranking>(hiddenToo: true)!;
    }

    private static GuildManager Guild => GuildManager.Instance;

    [Fact]
    public void The_tab_asks_once_and_lists_the_boss_with_a_reward_first()
    {
        Settle();

        Assert.Equal(1, Server.Count<RQRaidListPacketBody>());
        Assert.Equal([true, false], Rows<UIScrollItemGuildMission>(raid).Select(static row => row.mRewardButton!.Node.Shown));
        Assert.Equal(1, raid.mBossHpBar!.Value);
        Assert.True(raid.mStartToggle!.mIsActive);
    }

    [Fact]
    public void The_founders_row_tells_the_last_stage_that_was_won()
    {
        Assert.Equal(10020, Assert.Single(Guild.GetMyGuildMemberDatas()).finalStage);
    }

    [Fact]
    public void The_fight_button_says_that_there_is_no_battle()
    {
        raid.OnClickStartGame();
        Settle();
        Assert.Equal(GameTableManager.GetText(2220019), Toast);
    }

    [Fact]
    public void A_tab_that_is_left_before_its_reply_stays_hidden()
    {
        Tap("tab_my_guild");
        Game.Link.IsStalled = true;
        raid.ShowPage(show: true);
        ranking.ShowPage(show: true);
        raid.ShowPage(show: false);
        ranking.ShowPage(show: false);
        Game.Link.IsStalled = false;
        Settle();

        Assert.False(raid.Node.Active || ranking.Node.Active);
    }

    [Fact]
    public void A_reward_is_collected_once_and_outlasts_a_restart()
    {
        var reward = Server.Core.Content.Table<RaidRewardTable>("raidReward.csv").Values.MinBy(static row => row.index);
        long before = Store.Items.GetItemCount(reward.rewardId);
        var beaten = Rows<UIScrollItemGuildMission>(raid)[0];
        beaten.OnRewardClick();
        Settle();
        Assert.NotNull(Shown<UIRewardSinglePopUp>());
        Assert.Equal(GameTableManager.GetText(1011030), Toast);

        foreach (var row in Rows<UIScrollItemGuildMission>(raid))
            row.OnRewardClick();
        Settle();
        Assert.Equal(1, Server.Count<RQRaidRewardPacketBody>());
        Game.Start();
        Assert.Equal(before + reward.count, Store.Items.GetItemCount(reward.rewardId));
    }

    [Fact]
    public void A_reward_whose_reply_was_lost_is_shown_as_collected_after_the_next_try()
    {
        Server.Once<RQRaidRewardPacketBody>(static link => link.LoseReply());
        Rows<UIScrollItemGuildMission>(raid)[0].OnRewardClick();
        Game.Seconds(5);
        Rows<UIScrollItemGuildMission>(raid)[0].OnRewardClick();
        Settle();

        Assert.StartsWith(GameTableManager.GetText(11000273), Dialog);
        Assert.DoesNotContain(Rows<UIScrollItemGuildMission>(raid), static row => row.mRewardButton!.Node.Shown);
    }

    [Fact]
    public void The_log_of_a_boss_that_was_hit_meanwhile_fetches_the_list_first()
    {
        Tap("btn_log");
        Assert.Equal(1, Server.Count<RQRaidListPacketBody>());
        Shown<UIGuildRaidRecordPopup>()!.Close();
        Settle();

        var boss = Server.Core.Raids.BossesOf(Guild.MyGuildID, Server.Core.Season)[(int)BossKind.Running];
        Server.Core.Raids.Hit(boss, Game.Key, damage: boss.HpLeft / 4, battles: 2);
        Tap("btn_log");
        var log = Shown<UIGuildRaidRecordPopup>()!;
        Assert.Equal(2, Server.Count<RQRaidListPacketBody>());
        Assert.Equal("75%", log.mBossRemainHpRatioLabel!.Text);
        Assert.True(Assert.Single(Rows<UIScrollItemGuildRaidRecord>(log)).mLeaderObj!.Shown);
    }

    [Fact]
    public void A_press_that_is_dropped_as_a_repeat_does_not_lock_the_log()
    {
        raid.OnClickCurrentRecord();
        Game.Until(static () => Shown<UIGuildRaidRecordPopup>() is not null);
        Shown<UIGuildRaidRecordPopup>()!.InActive();
        raid.OnClickCurrentRecord();
        Settle();
        Assert.Null(Shown<UIGuildRaidRecordPopup>());

        Tap("btn_log");
        Assert.NotNull(Shown<UIGuildRaidRecordPopup>());
    }

    [Theory]
    [InlineData(1000, "65%", new[] { "20%", "10%", "5%" })]
    [InlineData(0, "0%", new[] { "0%", "0%", "0%" })]
    public void The_log_is_sorted_and_its_bars_are_measured_by_the_best(long maxHp, string left, string[] shares)
    {
        var log = UIManager.Instance.OpenModalWindow<UIGuildRaidRecordPopup>()!;
        log.SetInfo(new() { bossId = 6300, lv = 1, maxHp = maxHp, remainHp = 650 }, [new() { damage = 50 }, new() { damage = 200 }, new() { damage = 100 }]);

        var rows = Rows<UIScrollItemGuildRaidRecord>(log);
        Assert.Equal(left, log.mBossRemainHpRatioLabel!.Text);
        Assert.Equal(shares, rows.Select(static row => row.mHpPercentLabel!.Text));
        Assert.Equal([1, 0.5f, 0.25f], rows.Select(static row => row.mHpBar!.Value));
    }

    [Fact]
    public void Every_boss_has_a_figure_and_one_that_has_not_appeared_cannot_be_fought()
    {
        foreach (var row in GameTableManager.Instance.FindTable<RaidBossTable>()!)
        {
            Guild.SetRaidInfo(row.index, end: Clock.Now + Day, [new() { bossKey = 1, bossId = 1, lv = 1, expire = Clock.Now + Day }]);
            raid.SetUI();

            Assert.Single(Rows<UIRenderer>(raid.mBossIcon!));
            Assert.Equal(("0/0", 0f), (raid.mBossHpLabel!.Text, raid.mBossHpBar!.Value));
            Assert.False(raid.mStartToggle!.mIsActive || raid.mRecrodToggle!.mIsActive);
        }
    }

    [Fact]
    public void Without_a_season_only_the_record_button_is_ready()
    {
        Guild.SetRaidInfo(bossId: 0, end: 0, []);
        raid.SetUI();
        Assert.Equal((true, false), (raid.mRecrodToggle!.mIsActive, raid.mStartToggle!.mIsActive));
    }

    [Theory]
    [InlineData(0, 0, true, false)]
    [InlineData(3, 3001, true, true)]
    [InlineData(4, 3001, false, true)]
    public void A_line_has_the_ground_of_its_rank_and_a_picture_only_with_an_avatar(int rank, int avatar, bool isTop, bool hasPicture)
    {
        var line = ranking.mMyUserRank!;
        line.SetInfo(new() { rank = rank, avatar = avatar, name = "Mo" }, onDetail: null);
        Assert.Equal((isTop, !isTop, hasPicture), (line.mTopObj!.Active, line.mOtherObj!.Active, line.mIcon!.Node.Active));
    }

    [Fact]
    public void The_rankings_pin_the_own_line_lead_to_cards_and_keep_their_mode()
    {
        Tap("tab_ranking");
        Assert.Equal("Moon", ranking.mMyGuildRank!.mNameLabel!.Text);
        Rows<UIScrollItemGuildRankGuild>(ranking.mListViews[0])[0].OnClickDetail();
        Settle();
        Shown<UIGuildInfoPopup>()!.Close();
        Settle();

        Tap("tab_players", "tab_raid", "tab_ranking");
        Assert.False(ranking.mRewardInfoButton!.Shown);
        Assert.True(ranking.mMyUserRank!.mMyObj!.Shown);
        var listed = Guild.GetIdividualRankDatas();
        Assert.Equal(ranking.mMyUserRank.mRegionLabel!.Text, listed.Single(player => player.userKey == Game.Key).country);
        Assert.DoesNotContain(listed, static player => player.country.Length == 0);
        var best = Rows<UIScrollItemGuildRankIndividual>(ranking.mListViews[1])[0];
        best.OnClickDetail();
        Settle();
        Assert.Equal(best.mNameLabel!.Text, Shown<UIUserInfoPopup>()!.mNameLabel!.Text);
    }
}
