using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Raids.Rankings;

/// <summary>The ranking tab of the guild window: the season's best guilds or players, with the own line pinned below them.</summary>
public sealed class UIWindowGuild_Ranking : UIGuildPageBase
{
    public enum RankMode { Guild, User }

    /// <summary>Each of these arrays has one element for each mode.</summary>
    public Toggle[] mToggles = [];
    public UIListView[] mListViews = [];
    public Node?[] mModeGroups = [];

    public UIScrollItemGuildRankGuild? mMyGuildRank;
    public UIScrollItemGuildRankIndividual? mMyUserRank;
    public Node? mRewardInfoButton;

    private RankMode mMode;
    private List<GuildRankData> mGuildRankList = [];
    private List<UserRankData> mUserRankList = [];
    private bool misShow;

    private static GuildManager Guild => GuildManager.Instance;

    /// <summary>The page appears when the request has ended, with the earlier rankings if it failed.</summary>
    public override void ShowPage(bool show)
    {
        misShow = show;
        if (!show)
            Node.Active = false;
        else if (!WebManager.Instance.RequestRaidRankList(Guild.MyGuildID, OnRankings))
            InitList();
    }

    public override bool OnKeyEscapeExcute() => true;

    public void InitList()
    {
        Node.Active = true;
        mGuildRankList = [.. Guild.GetGuildRankDatas()];
        mUserRankList = [.. Guild.GetIdividualRankDatas()];
        mMyGuildRank?.SetInfo(Guild.GetMyGuildRankData(), onDetail: null);
        mMyUserRank?.SetInfo(Guild.GetMyUserRankData(), onDetail: null);
        mToggles[(int)mMode].Set(on: true, notify: false);
        OnChanageRankMode(mMode);
    }

    [Operation]
    public void OnChanageToggle() => OnChanageRankMode(mToggles[(int)RankMode.Guild].Value ? RankMode.Guild : RankMode.User);

    [Operation]
    public void OnClickGuildRaidRewardInfo() => UIManager.Instance.OpenModalWindow<UIGuildRaidRankingRewardInfoPopup>();

    protected override void OnCreate()
    {
        mListViews[(int)RankMode.Guild].OnUpdateItem = OnUpdateItemGuild;
        mListViews[(int)RankMode.User].OnUpdateItem = OnUpdateItemIndividual;
        foreach (var list in mListViews)
            list.Init(itemSizeX: 0, itemSizeY: 0, itemCount: 0, forceItemSize: false);
    }

    private void OnRankings(RSCallBackData result)
    {
        if (!this.Gone() && misShow)
            InitList();
    }

    private void OnChanageRankMode(RankMode mode)
    {
        mMode = mode;
        mModeGroups.ShowGroupArrayObject((int)mode);
        mRewardInfoButton.SetActiveSelf(mode == RankMode.Guild);
        mListViews[(int)mode].SetItemCount(mode == RankMode.Guild ? mGuildRankList.Count : mUserRankList.Count, refresh: false);
        mListViews[(int)mode].Reset();
    }

    private void OnUpdateItemGuild(int index, Node cell) =>
        cell.Get<UIScrollItemGuildRankGuild>()?.SetInfo(mGuildRankList.ElementAtOrDefault(index), OnClickGuildDetail);

    private void OnUpdateItemIndividual(int index, Node cell) =>
        cell.Get<UIScrollItemGuildRankIndividual>()?.SetInfo(mUserRankList.ElementAtOrDefault(index), OnClickuserDetail);

    private static void OnClickGuildDetail(long guildId) => UIGuildInfoPopup.Open(guildId, showsJoinButton: Guild.MyGuildID <= 0, onJoined: null);

    private void OnClickuserDetail(long userKey)
    {
        if (mUserRankList.Find(listed => listed.userKey == userKey) is { } player)
            UIUserInfoPopup.Open(userKey, player.name, player.avatar);
    }
}
