using System.Globalization;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends.Rows;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Friends;

/// <summary>The friends with their hearts, the invitations, players to add, and friends to remove.</summary>
public sealed class UIWindowFriend : UIWindowCache
{
    private const int AskToDelete = 1008020, HeartsRefreshAt = 1008025;

    /// <summary>A device whose clock lags behind the server's would otherwise ask for the new day without end.</summary>
    private const int LeastSecondsBetweenResets = 60;

    /// <summary>Indices into <see cref="mListItemResource"/>.</summary>
    private const int HeartRow = 0, DeleteRow = 1, NetworkTitle = 2, GameTitle = 3, InvitationsTitle = 4, InvitationRow = 5;

    public enum FriendTab { None = -1, List, Invitation, Add, Management }

    /// <summary>The management has no toggle: a button leads there.</summary>
    public Toggle[] mFriendTab = [];
    public Node[] mListObjects = [], mListItemResource = [];
    public RowTable mFriendTable = null!, mInviteTable = null!, mManagementTable = null!;
    public UIFriendAddView mAddView = null!;
    public Label? mLabelUpdateHeartTime;
    public Node? mTabParent, mFriendEmpty, mSendAllDisable, mDeleteDisable;

    /// <summary>The friends chosen for removal, by key: their places change with every sort.</summary>
    private readonly List<long> mDeleateList = [];

    /// <summary>The lists have come since the last synchronisation began, so that a change of view needs no request.</summary>
    private bool mIsRecvAllInfo;
    private Routine? mCorUpdateHeartTime;
    private double nextResetAllowedAt;

    /// <summary>The window, while it is shown.</summary>
    public static UIWindowFriend? Instance => UIManager.Instance.FindUIWindow<UIWindowFriend>(active: true);

    public FriendTab mTabType { get; private set; } = FriendTab.None;

    public bool IsShowingFindedUser => mAddView.IsShowingFindedUser;

    public override bool HasBanner => true;

    private static FriendManager Friends => FriendManager.Instance;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mTabType = FriendTab.None;
        mIsRecvAllInfo = false;
        OpenList();
        RestartHeartCountdown();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnClose();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    /// <summary>Fetches the lists and shows them in whichever view is current by then.</summary>
    public void Synchronization()
    {
        mIsRecvAllInfo = false;
        WebManager.Instance.RequestFriendAll(OnSynchronized);
    }

    /// <summary>Builds the current view anew.</summary>
    public void SetScrollListCount()
    {
        switch (mTabType)
        {
            case FriendTab.List: UpdateFriendList(); break;
            case FriendTab.Invitation: UpdateInvitationList(); break;
            case FriendTab.Add: UpdateAddList(); break;
            case FriendTab.Management: UpdateManagement(); break;
        }
    }

    public void UpdateAddList() => mAddView.UpdateAddList();

    public void UpdateInvitationList()
    {
        mInviteTable.Clear();
        string count = $"{Friends.mListInvite.Count}/{GameTableManager.Instance.ContentsConf?.friendInviteReceiveMax}";
        mInviteTable.Add(mListItemResource[InvitationsTitle]).Find("lbl_invited_count")?.Get<Label>().SetText(count);
        foreach (var inviter in Friends.mListInvite)
            mInviteTable.AddRow<UIScrollItemFriendInvited>(mListItemResource[InvitationRow]).SetInfo(inviter);
        mInviteTable.Arrange();
    }

    public void UpdateBtnSendAll() => mSendAllDisable.SetActiveSelf(!Friends.IsCanSendAll());

    public void UpdateBtnDelete() => mDeleteDisable.SetActiveSelf(mDeleateList.Count == 0);

    [Operation]
    public void OnChangeTabClick()
    {
        if (Toggle.Current is { Value: true } toggle)
            OnTabClick((FriendTab)Array.IndexOf(mFriendTab, toggle));
    }

    [Operation]
    public void OnManagementClick()
    {
        UIManager.Instance.CreateTopWidgetUI?.Invoke([0, 0, 0, 0]);
        Enter(FriendTab.Management);
        UpdateManagement();
    }

    [Operation]
    public void OnFriendDelete()
    {
        long[] keys = [.. mDeleateList];
        if (keys.Length == 0)
            return;

        UIWindowDialogCommon.BaseOpen(UIUtils.StringFormat(AskToDelete, keys.Length), answer =>
        {
            if (answer == DialogButtonClickType.Confirm)
                WebManager.Instance.RequestFriendDelete(keys, result => OnDeleted(result, keys));
        });
    }

    [Operation]
    public void OnSendAllClick() => WebManager.Instance.RequestFriendHeartSend(userKey: 0, static result =>
    {
        if (!result.success)
        {
            FriendRefusals.ShowAndSynchronize(result.code);
            return;
        }

        Friends.SetSendedAllHeart();
        Instance?.SetScrollListCount();
    });

    /// <summary>Pays, once, for a full list of friends from the social network.</summary>
    [Operation]
    public void OnSNSFriendCountReward()
    {
        if (GameTableManager.Instance.ContentsConf is not { } conf || Friends.mFriendCntSns < conf.friendMaxSns)
            return;
        if (CachingManager.Instance.GameCache.userCache.user.snsFriendRwd >= 1)
            return;
        new FriendSNSRewardMsg((int)GoodsType.Gold, conf.friendMaxSnsReward).Send();
        UIWindowToast.Show(TextId.RewardCollected);
    }

    [Operation]
    public void OnClose()
    {
        if (mTabType == FriendTab.Management)
        {
            UIManager.Instance.SendTopWidgetSendEvent();
            OpenList();
            return;
        }

        ForgetMarksOfView();
        Close();
    }

    private void OpenList()
    {
        mDeleateList.Clear();
        mFriendTab[(int)FriendTab.List].Set(on: true, notify: false);
        OnTabClick(FriendTab.List);
    }

    private void OnTabClick(FriendTab tab)
    {
        if (tab == mTabType)
            return;

        Enter(tab);
        if (tab == FriendTab.Add)
            mAddView.Open();
        else
            SetScrollListCount();
        if (!mIsRecvAllInfo)
            Synchronization();
    }

    private void Enter(FriendTab tab)
    {
        ForgetMarksOfView();
        mTabType = tab;
        mListObjects.ShowGroupArrayObject((int)tab);
        mTabParent.SetActiveSelf(tab != FriendTab.Management);
        SetTabBadge();
    }

    /// <summary>Removes the badges from what the player has had in view.</summary>
    private void ForgetMarksOfView()
    {
        if (mTabType == FriendTab.List)
            Friends.RemoveNewFriendAll();
        if (mTabType == FriendTab.Invitation)
            Friends.Marks.RemoveNewInviteAll();
        UIEvent.Invoke<EventFriendBadge>();
    }

    private void SetTabBadge()
    {
        ShowBadge(FriendTab.List, Friends.Marks.IsExistNewFriend());
        ShowBadge(FriendTab.Invitation, Friends.Marks.IsExistNewInvite());

        void ShowBadge(FriendTab tab, bool hasNews) => mFriendTab[(int)tab].Node.Find("spr_new").SetActiveSelf(hasNews && tab != mTabType);
    }

    private void OnSynchronized(RSCallBackData result)
    {
        if (this.Gone() || !Node.Shown)
            return;

        mIsRecvAllInfo = true;
        SetScrollListCount();
        SetTabBadge();
        RestartHeartCountdown();
        if (!result.success)
            ServerErrors.WebErrPopup(result.code, callback: null, isSystemMsg: false);
    }

    private void OnDeleted(RSCallBackData result, long[] keys)
    {
        if (result.success)
        {
            Friends.SetDeleteFriend(keys);
            Instance?.SetScrollListCount();
        }
        else if (result.code == (int)ResponseError.NO_FRIEND_REQUEST)
        {
            Instance?.Synchronization();
        }
        else
        {
            FriendRefusals.ShowAndSynchronize(result.code);
        }
    }

    private void UpdateFriendList()
    {
        ListFriends(mFriendTable, alwaysTitled: false, friend => mFriendTable.AddRow<UIScrollItemFriendHeart>(mListItemResource[HeartRow]).SetInfo(friend));
        mFriendEmpty.SetActiveSelf(Friends.mFriendCnt == 0);
        UpdateBtnSendAll();
    }

    private void UpdateManagement()
    {
        mDeleateList.RemoveAll(static key => !Friends.IsMyFriend(key));
        ListFriends(mManagementTable, alwaysTitled: true, friend =>
            mManagementTable.AddRow<UIScrollItemFriendDelete>(mListItemResource[DeleteRow]).SetInfo(friend, mDeleateList));
        UpdateBtnDelete();
    }

    /// <summary>Lists the friends from the social network, then those made in the game.</summary>
    /// <param name="alwaysTitled">The game's friends have their title even when there are none.</param>
    private void ListFriends(RowTable table, bool alwaysTitled, Action<FriendData> addRow)
    {
        table.Clear();
        AddGroup(NetworkTitle, Friends.mListFriend.FindAll(static friend => friend.facebook != 0), evenIfEmpty: false);
        AddGroup(GameTitle, Friends.mListFriend.FindAll(static friend => friend.facebook == 0), alwaysTitled);
        table.Arrange();

        void AddGroup(int title, List<FriendData> group, bool evenIfEmpty)
        {
            if (group.Count > 0 || evenIfEmpty)
                table.Add(mListItemResource[title]).Find("lbl_count")?.Get<Label>().SetNumber(group.Count);
            group.ForEach(addRow);
        }
    }

    private void RestartHeartCountdown()
    {
        var reset = HeartDay.GetHeartUpdateTime();
        var onDevice = reset + DeviceClock.Zone.GetUtcOffset(DeviceClock.UtcNow);
        mLabelUpdateHeartTime.SetText(UIUtils.StringFormat(HeartsRefreshAt, onDevice.ToString("t", CultureInfo.CurrentCulture)));
        Stop(mCorUpdateHeartTime);
        mCorUpdateHeartTime = Start(SynchronizeAt(UIUtils.GetUnixTimestamp(reset)));
    }

    /// <summary>It looks at the time again and again, for the device may sleep meanwhile.</summary>
    private IEnumerator<Wait> SynchronizeAt(long time)
    {
        yield return Wait.Until(() => TimeManager.Instance.GetCurrentRealTimeAndCurrentTimeLong >= time && SceneWorld.Clock.UntilReal(nextResetAllowedAt) == 0);
        nextResetAllowedAt = SceneWorld.Clock.RealNow + LeastSecondsBetweenResets;
        Synchronization();
    }

    [GallerySample]
    internal static void Sample() => FriendSamples.Open();

    [GallerySample("invitations")]
    internal static void InvitationsSample() => FriendSamples.Open()?.mFriendTab[(int)FriendTab.Invitation].Set(on: true);

    [GallerySample("add")]
    internal static void AddSample() => FriendSamples.Open()?.mFriendTab[(int)FriendTab.Add].Set(on: true);

    [GallerySample("management")]
    internal static void ManagementSample() => FriendSamples.Open()?.OnManagementClick();

    [GallerySample("empty")]
    internal static void EmptySample() => FriendSamples.Open(friends: 0);
}
