/*
 * Runs the guild window: which tabs are offered, which page is on show, the badges and the
 * management menu. SetInfo and each EventGuildRefresh go through InitTab, which picks the tabs by
 * membership and calls ChangeTab of the base class; that sets the toggles and ends in ShowTabPage,
 * which tells the pages and redraws menu and badges. EventGuildBadgeRefresh redraws only the
 * badges. The guild's data is held by GuildManager, so the window keeps little more than the
 * current tab and whether the menu is open.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Guilds.Chat;
using Brambello.Game.Social.Guilds.Management;
using Brambello.Game.Social.Guilds.Settings;
using Brambello.Game.Social.Raids;
using Brambello.Game.Social.Raids.Rankings;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Guilds;

/// <summary>The guild's main window. A member has the raid and the own guild, everybody else has recommendations, and all have the rankings.</summary>
public sealed class UIWindowGuild : UIGuildTabWindow
{
    private const int AskToLeave = 1021035, AskToDissolve = 1021033;
    private const int FirstTutorial = 500024, SecondTutorial = 500025;

    /// <summary>
    /// The values are the tab numbers, so their order must match the toggles, badges and pages:
    /// RECOMMEND is 1 and stands at index 0 of those lists. NONE is never offered, so asking for it
    /// gives the first tab on offer.
    /// </summary>
    public enum GuildTab { NONE, RECOMMEND, GUILDRAID, MYGUILD, RANKING }

    public Table? mTabTable;
    public Node? mLeaderPanel, mMemberPanel, mCreateButton, mChatButton, mChatBadge, mSettingButton;
    public List<Node> mSettingBadges = [];

    /// <summary>
    /// Survives a refresh on the own guild's tab. Showing any other tab sets it to false.
    /// </summary>
    private bool mIsOpenManagement;

    public GuildTab Tab => (GuildTab)mTabIndex;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        Guilds.ShuffleRecommendGuildData();
        mIsOpenManagement = false;
        InitTab(data is UIIntInfoData wanted ? (GuildTab)wanted.Value : GuildTab.NONE);
    }

    public override bool OnKeyEscapeExcute()
    {
        // The first press closes only the menu, the next one the window.
        if (mIsOpenManagement)
            OnButtonManagementClose();
        else
            OnClose();
        return true;
    }

    [Operation]
    public void OnButtonCreateGuild() => UIManager.Instance.OpenModalWindow<UIGuildCreatePopup>();

    [Operation]
    public void OnButtonChat() => WebManager.Instance.RequestGuildChatAll(Guilds.MyGuildID, static answer =>
    {
        if (answer.success)
            UIManager.Instance.OpenModalWindow<UIGuildChatPopup>();
    });

    [Operation]
    public void OnButtonManagementOpen() => ShowManagement(isOpen: true);

    [Operation]
    public void OnButtonManagementClose() => ShowManagement(isOpen: false);

    [Operation]
    public void OnButtonSetting() => UIManager.Instance.OpenModalWindow<UIGuildSettingPopup>();

    /// <summary>
    /// Applicants may have been dealt with in the popup, so the badges are drawn again when it
    /// closes.
    /// </summary>
    [Operation]
    public void OnButtonMemberManagement() => UIManager.Instance.OpenModalWindow<UIGuildManagementPopup>()?.SetCloseCallBack(() => OnBadgeRefresh(null));

    [Operation]
    public void OnButtonInvite()
    {
        // The friends are fetched once before the first invitation. The popup opens after the
        // reply whether or not it succeeded.
        if (FriendManager.Instance.mIsRecvFirstInfo)
            OpenInvitations();
        else
            WebManager.Instance.RequestFriendAll(static _ => OpenInvitations());
    }

    [Operation]
    public void OnButtonWithdraw() => UIWindowGuildDialogCommon.Ask(AskToLeave, () => WebManager.Instance.RequestGuildWithdraw(OnLeft));

    [Operation]
    public void OnButtonDefuse()
    {
        // A guild can be dissolved only when its leader is the last member: at a count of 2 there
        // is just a toast, at 1 the question.
        if (Guilds.GetMyGuildData().memberCnt > 1)
            UIWindowToast.Show(TextId.HasOtherMembers);
        else
            UIWindowGuildDialogCommon.Ask(AskToDissolve, () => WebManager.Instance.RequestGuildDefuse(Guilds.MyGuildID, OnLeft));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Guilds.mIsJoinWait = false;
        Guilds.mIsExistRaidBoss = false;
        // Pages get their window before the first ShowPage. A tab without a page has null in the
        // list.
        foreach (var page in mTabPages)
            page?.SetParent(this);
        this.ListenUntilDestroyed<EventGuildRefresh>(OnRefresh);

        // The raid's page asks for its list when it is shown, and that reply raises this event: it must not show the page again.
        this.ListenUntilDestroyed<EventGuildBadgeRefresh>(OnBadgeRefresh);
    }

    protected override bool HasNews(int tab) => (GuildTab)tab switch
    {
        GuildTab.GUILDRAID => Guilds.IsExistRaidBoss() || Guilds.IsExistGuildRaidReward(),
        GuildTab.MYGUILD => Guilds.IsExistMyGuildJoinWaitMember(),
        _ => false,
    };

    protected override void ShowTabPage()
    {
        base.ShowTabPage();
        // Runs after the base has shown the page. The menu stays open only if it was open and the
        // tab is still the own guild's.
        ShowManagement(mIsOpenManagement && Tab == GuildTab.MYGUILD);
        OnBadgeRefresh(null);
    }

    private static void OpenInvitations() => UIManager.Instance.OpenModalWindow<UIGuildInvitePopup>();

    private void InitTab(GuildTab wanted)
    {
        bool isMember = Guilds.IsGuildJoined();
        // The first entry is also the fallback. A player without a guild who wants GUILDRAID gets
        // RECOMMEND, and one who has just joined while on RECOMMEND gets GUILDRAID at the refresh.
        GuildTab[] offered = isMember ? [GuildTab.GUILDRAID, GuildTab.MYGUILD, GuildTab.RANKING] : [GuildTab.RECOMMEND, GuildTab.RANKING];
        for (int i = 0; i < mTabToggles.Count; i++)
            mTabToggles[i].SetActiveSelf(offered.Contains((GuildTab)(i + 1)));
        // Closes the gaps that the hidden toggles leave.
        mTabTable?.Reposition();
        mChatButton.SetActiveSelf(isMember);
        mCreateButton.SetActiveSelf(Guilds.MyGuildID == 0);
        ChangeTab((int)(offered.Contains(wanted) ? wanted : offered[0]));
        // Only a player without a guild sees the second tutorial, and only after the first is
        // complete.
        if (!isMember && TutorialManager.Instance.IsCompleteStep(FirstTutorial))
            TutorialManager.Instance.RunStep(SecondTutorial);
    }

    private void ShowManagement(bool isOpen)
    {
        mIsOpenManagement = isOpen;
        // The button that opens the menu makes way for it. Of the two panels at most one shows,
        // the leader's or the ordinary member's.
        mSettingButton.SetActiveSelf(!isOpen && Tab == GuildTab.MYGUILD);
        mLeaderPanel.SetActiveSelf(isOpen && Guilds.IsMyGuildLeader());
        mMemberPanel.SetActiveSelf(isOpen && !Guilds.IsMyGuildLeader());
    }

    private void OnRefresh(IEvent? data)
    {
        // A hidden window is left alone, as SetInfo sets up the tabs when it is opened. The
        // current tab is passed on, so the player stays there if it is still offered.
        if (Node.Active)
            InitTab(Tab);
    }

    private void OnBadgeRefresh(IEvent? data)
    {
        SetTabBadge();
        mChatBadge.SetActiveSelf(Guilds.IsNewGuildChat());
        foreach (var badge in mSettingBadges)
            badge.Active = Guilds.IsExistMyGuildJoinWaitMember();
    }

    private void OnLeft(RSCallBackData left)
    {
        if (!left.success)
            return;

        // Someone who has left needs guilds to choose from, so the page is shown again once
        // recommendations have come. The window may be closed or destroyed by then, hence the
        // checks.
        WebManager.Instance.RequestGuildRecommend(recommended =>
        {
            if (recommended.success && !this.Gone() && Node.Active)
                ShowTabPage();
        });
    }

    [GallerySample]
    internal static void Sample()
    {
        GuildSamples.Join();
        UIManager.Instance.OpenModalWindow<UIWindowGuild>(new UIIntInfoData((int)GuildTab.MYGUILD));
    }

    [GallerySample("raid")]
    internal static void RaidSample() => RaidSamples.OpenRaid();

    [GallerySample("guild_ranking")]
    internal static void GuildRankingSample() => RaidSamples.OpenRanking(UIWindowGuild_Ranking.RankMode.Guild);

    [GallerySample("player_ranking")]
    internal static void PlayerRankingSample() => RaidSamples.OpenRanking(UIWindowGuild_Ranking.RankMode.User);

    [GallerySample("menu")]
    internal static void MenuSample()
    {
        Sample();
        UIManager.Instance.FindUIWindow<UIWindowGuild>(active: true)?.OnButtonManagementOpen();
    }

    [GallerySample("waiting")]
    internal static void WaitingSample()
    {
        GuildSamples.Apply();
        UIManager.Instance.OpenModalWindow<UIWindowGuild>();
    }
}
