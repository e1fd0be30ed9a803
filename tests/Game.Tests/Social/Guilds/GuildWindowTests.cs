using Brambello.Engine.Net;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Options;
using Brambello.Game.Lobby;
using Brambello.Game.Net;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Guilds.Chat;
using Brambello.Game.Social.Guilds.Management;
using Brambello.Game.Social.Guilds.Settings;
using Brambello.Game.Social.Mails;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using static Brambello.Game.Social.Guilds.UIWindowGuild;

namespace Brambello.Game.Tests.Social.Guilds;

public sealed class GuildWindowTests : GuildTest
{
    private static UIWindowGuild Window => Shown<UIWindowGuild>()!;

    private static List<UIScrollItemGuildMember> Managed => Rows<UIScrollItemGuildMember>(Shown<UIGuildManagementPopup>()!);

    /// <summary>The input gets each character by itself, so a blank stands at its end for a moment.</summary>
    private void TypeByKeys(string name, string text)
    {
        var input = Game.SceneWorld.Find(name)!.Get<TextInput>()!;
        input.Value = "";
        foreach (char letter in text)
            input.Insert($"{letter}");
    }

    private void AskToJoin(string guild)
    {
        OpenWindow();
        Write("mInputFind", guild);
        Tap("btn_find", "mRecommendRow/mJoinButton", "UIGuildInfoPopup/mJoinButton");
    }

    [Fact]
    public void The_window_stays_shut_for_a_beginner_and_without_a_login()
    {
        NewPlayer();
        LobbyShortcuts.CreateGuildUI();
        Assert.Equal(Text(1200061), Toast);

        Game.Start();
        LobbyShortcuts.CreateGuildUI();
        Assert.NotNull(Shown<UINetworkErrorPopup>());
        Assert.Equal(0, Server.Count<RQGuildGetInfoPacketBody>());
    }

    [Fact]
    public void The_window_opens_with_what_the_game_knows_where_the_server_refuses_to_tell_the_players_guild()
    {
        Lead(applicants: 0);
        Server.Once<RQGuildGetInfoPacketBody>(static link => link.Garble = _ =>
        {
            link.Garble = null;
            return Frames.Write(nameof(RSGuildGetInfoPacketBody), new RSPacketBase { code = (int)ResponseError.GUILD_UNAVAILABLE }.ToSerialize());
        });
        OpenWindow();
        Assert.True(Guilds.IsGuildJoined());
    }

    [Fact]
    public void Founding_checks_name_badge_and_price_and_is_paid_for_good()
    {
        long price = Conf.teamMakeCost![1];
        Store.Items.AddItem((int)GoodsType.Gold, price - 1 - Store.Purse.GetGoldCount());
        OpenWindow();
        Tap("mCreateButton", "mPrice");
        Assert.Equal(Text(1021022), Toast);
        Write("mInputName", "ADMINS");
        Tap("mPrice");
        Assert.Equal(Text(1021019), Toast);
        Tap("btn_badge", "mInvenList/2", "mPrice");
        Assert.Equal(Text(1021117) + "(admin)", Toast);
        TypeByKeys("mInputName", " Blue Moon ");
        Tap("mPrice");
        Assert.Equal(Text(1200014), Shown<UIWindowDialogCommon>()?.mDescription?.Text);
        Assert.Equal(0, Server.Count<RQGuildCreatePacketBody>());

        Store.Items.AddItem((int)GoodsType.Gold, 8);
        Game.Play("key escape\nwait 0.6");
        Tap("mPrice");
        Assert.Null(Shown<UIGuildCreatePopup>());
        Assert.False(Window.mCreateButton!.Active);

        Game.Start().LogIn();
        OpenWindow();
        Assert.Equal(7, Store.Purse.GetGoldCount());
        Assert.True(Guilds.GetMyGuildData() is { name: "Blue Moon", badge: 3, memberCnt: 1 });
    }

    [Fact]
    public void A_player_whom_the_server_finds_not_far_enough_is_told_so()
    {
        long guild = NewVisitor().Found("Sun", joinLv: 50);
        OpenWindow();

        Assert.False(Game.Ask((web, done) => web.RequestGuildRequest(guild, finalStage: 10050, done)).success);
        Assert.Equal(Text(11011007), Toast);
    }

    [Fact]
    public void An_applicant_waits_and_is_a_member_after_approval_also_in_the_next_run()
    {
        WinUpTo(10010);
        AskToJoin("Combo Club");
        Assert.Equal(Text(11011007), Toast);
        Assert.Equal(0, Server.Count<RQGuildRequestPacketBody>());

        WinUpTo(10011);
        Tap("UIGuildInfoPopup/mJoinButton");
        Assert.Equal("Combo Club", Assert.Single(Rows<UIScrollItemGuildJoinWait>(Window)).mName!.Text);
        Assert.False(Window.mChatButton!.Active || Window.mCreateButton!.Active);
        OpenWindow();
        Assert.True(Guilds.IsWaitingForApproval());

        Clock.Now += 60;
        Game.Start().LogIn();
        OpenWindow();
        Assert.Equal(GuildTab.GUILDRAID, Window.Tab);
        Assert.Equal([false, true, true, true], Window.mTabToggles.Select(static tab => tab.Node.Active));
        Assert.True(Window.mChatButton!.Active);
    }

    [Fact]
    public void A_request_can_be_taken_back_and_a_search_may_find_nothing()
    {
        AskToJoin("Night Owls");
        Tap("mJoinWaitRow/btn_cancel");
        Assert.True(Window.mCreateButton!.Active);

        Write("mInputFind", "Nobody");
        Tap("btn_find");
        Assert.Empty(Rows<UIScrollItemGuildRecommend>(Window));
        Game.Play("tap mInputFind\n" + string.Concat(Enumerable.Repeat("key backspace\n", 6)));
        Assert.Equal(9, Rows<UIScrollItemGuildRecommend>(Window).Count);

        Write("mInputFind", "Nobody");
        OpenWindow();
        Assert.Equal("", Rows<UIWindowGuild_Recommend>(Window)[0].mInputFind!.Value);
    }

    [Fact]
    public void The_leader_approves_refuses_and_expels()
    {
        Lead(applicants: 5);
        Tap("tab_my_guild", "mSettingButton", "btn_members", "tab_applicants", "btn_refuse", "btn_approve", "btn_approve", "btn_approve", "btn_approve");
        Assert.Empty(Managed);
        Tap("tab_members", "mListView/0/mCheckBox", "mListView/2/mCheckBox", "btn_hand_over");
        Assert.Equal(4, Managed.Count);
        Assert.Equal(Text(1021116), Toast);
        string[] staying = [Managed[1].mName!.Text, Managed[3].mName!.Text];

        Game.Play("tap btn_expel\nwait 0.6\nkey escape\nwait 0.6");
        Assert.Null(Shown<UIWindowGuildDialogCommon>());
        Assert.Equal(0, Server.Count<RQGuildFiredPacketBody>());

        Tap("btn_expel", "btn_confirm");
        Assert.Equal(1, Server.Count<RQGuildFiredPacketBody>());
        Assert.Equal(staying, Managed.Select(static row => row.mName!.Text));
        Assert.DoesNotContain(Managed, static row => row.mCheckMark!.Active);
        Assert.Equal("3", Rows<UIGuildManegementMemberPage>(Shown<UIGuildManagementPopup>()!)[0].mMemberCount!.Text);
    }

    /// <summary>A language comes to lie right under the pointer.</summary>
    [Fact]
    public void A_double_click_on_the_language_opens_its_list_and_chooses_none()
    {
        Lead(applicants: 0);
        Tap("tab_my_guild", "mSettingButton", "btn_setting");
        var settings = Shown<UIGuildSettingPopup>()!;
        string language = settings.mLanguageSprite!.SpriteName;
        settings.OnOpenChangeLanguage();
        Game.Seconds(0.6);
        var place = settings.mLanguageButtons[^1].Node.Position;
        settings.OnCloseChangeLanguage();
        Game.SceneWorld.Find("btn_language")!.Position = place;

        var at = UIRootDontDestory.GetUIMainCamera()!.ToScreenPoint(place);
        string tap = $"tap {540 + (int)at.X},{960 - (int)at.Y}";
        Game.Play($"{tap}\nwait 0.2\n{tap}\nwait 0.6");
        Assert.Equal((true, language), (settings.mLanguagePanel!.Active, settings.mLanguageSprite.SpriteName));
    }

    [Fact]
    public void An_approval_that_fails_is_explained_and_the_applicant_goes_from_the_list()
    {
        Lead(applicants: 1)[0].Do(new RQGuildCancelPacketBody { id = Guilds.MyGuildID });
        Tap("tab_my_guild", "mSettingButton", "btn_members", "tab_applicants", "btn_approve");
        Assert.StartsWith(Text(1008019), Dialog);
        Assert.Empty(Managed);
    }

    [Fact]
    public void A_request_that_was_approved_before_it_is_taken_back_leads_into_the_guild()
    {
        var leader = NewVisitor();
        long guild = leader.Found("Sun", joinType: 1);
        AskToJoin("Sun");
        leader.Do(new RQGuildApprovePacketBody { id = guild, departmentUserKey = Game.Key });

        Tap("mJoinWaitRow/btn_cancel");
        Assert.StartsWith(Text(11000271), Dialog);
        Assert.True(Guilds.IsMyGuild(guild));
        Assert.Equal(GuildTab.GUILDRAID, Window.Tab);
    }

    [Fact]
    public void A_guild_that_somebody_has_just_joined_is_not_dissolved_and_shows_them()
    {
        Lead(applicants: 0);
        Tap("tab_my_guild", "mSettingButton", "btn_setting", "btn_join_type", "btn_save");
        Tap("btn_dissolve");
        var newcomer = NewVisitor();
        newcomer.Upload(stagesWon: 10);
        newcomer.Join(Guilds.MyGuildID);

        Tap("btn_confirm");
        Assert.Equal(Text(1021115), Toast);
        Assert.Equal(2, Rows<UIScrollItemGuildMember>(Window).Count);
    }

    [Theory]
    [InlineData("tab_raid")]
    [InlineData("mChatButton")]
    [InlineData("mChatButton", "btn_heart")]
    public void One_who_was_expelled_meanwhile_learns_it_at_the_next_tap_and_sees_other_guilds(params string[] taps)
    {
        var leader = Follow();
        Tap(["tab_my_guild", .. taps[..^1]]);
        leader.Do(new RQGuildFiredPacketBody { id = Guilds.MyGuildID, fireusers = [Game.Key] });

        Tap(taps[^1]);
        Assert.Equal(Text(2210046), Toast);
        Assert.Null(Shown<UIGuildChatPopup>());
        Assert.Equal(GuildTab.RECOMMEND, Window.Tab);
    }

    [Fact]
    public void One_who_was_expelled_while_the_window_was_closed_learns_it_at_its_opening()
    {
        var leader = Follow();
        Game.Play("key escape\nwait 0.6");
        leader.Do(new RQGuildFiredPacketBody { id = Guilds.MyGuildID, fireusers = [Game.Key] });

        OpenWindow();
        Assert.Equal(Text(2210046), Toast);
    }

    [Fact]
    public void A_leader_who_has_handed_over_with_a_lost_reply_keeps_no_leaders_window()
    {
        var heir = Lead(applicants: 1)[0];
        Tap("tab_my_guild", "mSettingButton", "btn_members", "tab_applicants", "btn_approve", "tab_members", "mCheckBox", "btn_hand_over");
        Server.Once<RQGuildDelegationPacketBody>(static link => link.LoseReply());
        Tap("btn_confirm");
        Game.Seconds(5);
        Game.Play("key escape\nwait 0.6");
        Assert.True(Guilds.IsMyGuildLeader() && heir.Guild.management);

        Tap("mCheckBox", "btn_expel", "btn_confirm");
        Assert.Equal(Text(1200061), Toast);
        Assert.Null(Shown<UIGuildManagementPopup>());
        Assert.True(Window.mMemberPanel!.Active && !Window.mLeaderPanel!.Active);
    }

    [Fact]
    public void A_friend_who_has_joined_another_guild_meanwhile_is_no_longer_offered()
    {
        Lead(applicants: 0);
        Tap("tab_my_guild", "mSettingButton", "btn_invite");
        string name = Rows<UIScrollItemGuildInvite>(Shown<UIGuildInvitePopup>()!).First(static row => row.mInviteButton!.Active).mName!.Text;
        long friend = Server.Core.Accounts.KeyOfName(name), guild = NewVisitor().Found("Sun");
        Server.Core.Members.Apply(friend, guild);

        Tap("mInviteButton");
        Assert.StartsWith(Text(11000271), Dialog);
        var rows = Rows<UIScrollItemGuildInvite>(Shown<UIGuildInvitePopup>()!);
        Assert.True(rows.Single(row => row.mName!.Text == name).mDisabledButton!.Active);
    }

    [Fact]
    public void A_member_who_is_gone_has_no_card_and_leaves_the_list()
    {
        var leader = Lead(applicants: 1)[0];
        leader.Do(new RQUserWithDrawPacket());
        Tap("tab_my_guild", "mSettingButton", "btn_members", "tab_applicants");
        Managed[0].OnButtonUserDetail();
        Settle();

        Assert.StartsWith(Text(1008019), Dialog);
        Assert.Empty(Managed);
    }

    [Fact]
    public void A_guild_that_is_gone_leaves_the_list()
    {
        var leader = NewVisitor();
        long guild = leader.Found("Sun");
        OpenWindow();
        Write("mInputFind", "Sun");
        Tap("btn_find", "mRecommendRow/mJoinButton");
        leader.Do(new RQGuildDefusePacketBody { id = guild });

        Tap("UIGuildInfoPopup/mJoinButton");
        Assert.StartsWith(Text(11000260), Dialog);
        Assert.Null(Shown<UIGuildInfoPopup>());
        Assert.DoesNotContain(Rows<UIScrollItemGuildRecommend>(Window), static row => row.mName!.Text == "Sun");
    }

    [Fact]
    public void A_leader_with_members_hands_over_before_leaving()
    {
        var heir = Lead(applicants: 1)[0];
        Tap("tab_my_guild", "mSettingButton", "btn_members", "tab_applicants", "btn_approve", "UIGuildManagementPopup/btn_close", "btn_dissolve");
        Assert.Equal(Text(1021115), Toast);

        Tap("btn_members", "mCheckBox", "btn_hand_over", "btn_confirm", "btn_leave", "btn_confirm");
        Assert.True(heir.Guild is { management: true, members.Count: 1 });
        Assert.Equal(GuildTab.RECOMMEND, Window.Tab);
        Assert.NotEmpty(Rows<UIScrollItemGuildRecommend>(Window));
        Assert.False(Window.mMemberPanel!.Active);
    }

    [Fact]
    public void Settings_and_name_reach_the_server_and_a_lone_leader_dissolves()
    {
        Lead(applicants: 0);
        long diamonds = Store.Purse.GetDiamondCount();
        Tap("tab_my_guild", "mSettingButton", "btn_setting", "btn_minus10", "btn_plus10", "btn_minus", "btn_join_type", "btn_language", "language_fr");
        Write("mInputMemo", "[b]Salut");
        Tap("btn_rename");
        TypeByKeys("mInputName", "La Lune");
        Tap("mPrice");
        Assert.Equal("La Lune", Shown<UIGuildSettingPopup>()!.mNameLabel!.Text);
        Tap("btn_save");

        OpenWindow();
        Assert.True(Guilds.GetMyGuildData() is { name: "La Lune", memo: "[b]Salut", joinType: 0, language: 7 });
        Assert.Equal(Guilds.GetGuildJoinMinLv() + 10 - 1, Guilds.GetMyGuildData().joinLv);
        Assert.Equal(diamonds - Conf.teamNameChangeCost![1], Store.Purse.GetDiamondCount());
        Tap("tab_ranking");
        Assert.Equal(7, Guilds.GetMyGuildRankData()!.language);
        Tap("tab_my_guild", "mSettingButton", "btn_dissolve", "btn_confirm");
        Assert.Equal(0, Guilds.MyGuildID);
    }

    [Fact]
    public void The_list_of_invitations_fetches_the_friends_and_offers_only_those_without_a_guild()
    {
        Lead(applicants: 0);
        Tap("tab_my_guild", "mSettingButton", "btn_invite");
        var rows = Rows<UIScrollItemGuildInvite>(Shown<UIGuildInvitePopup>()!);
        Assert.Contains(rows, static row => row.mDisabledButton!.Active && !row.mInviteButton!.Active);

        Tap("mInviteButton");
        Assert.Single(rows, static row => row.mOffButton!.Active && !row.mInviteButton!.Active);
    }

    [Fact]
    public void An_invitation_in_the_mailbox_leads_into_its_guild()
    {
        LobbyShortcuts.ShortcutsUI(Shortcuts.MAIL);
        Game.Play("until UIWindowMail\nwait 0.6");
        int place = Store.Mails.GetMailList().FindIndex(static mail => mail.type == (short)MailType.INVITE_GUILD);
        var buttons = Rows<UIScrollItemMail>(Shown<UIWindowMail>()!).ConvertAll(static row => row.mButtonText!.Text);
        Assert.Equal(Enumerable.Range(0, buttons.Count).Select(row => Text(row == place ? 2210016 : 2030008)), buttons);
        Tap($"mMailScrollList/{place}/btn_receive");
        string guild = Shown<UIGuildInviteMailPopup>()!.mName!.Text;
        Tap("btn_join");

        Assert.Equal(guild, Guilds.GetMyGuildData().name);
        Assert.Null(Shown<UIGuildInviteMailPopup>());
        Assert.DoesNotContain(Store.Mails.GetMailList(), static mail => mail.type == (short)MailType.INVITE_GUILD);
    }
}
