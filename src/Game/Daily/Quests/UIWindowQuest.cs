/*
 * Lists the day's missions as rows and a top panel, and turns taps into claims. Rebuild reads the
 * missions afresh from QuestManager and fills both lists, the panel, the cover and the gate; it
 * runs when the window gets its info, when the day changes and after a claim. Rows and panel call
 * back into ReceiveItem, except that a row with an ad mission goes through OnShowAd first. Claims
 * end in Claim, which sends the message and rebuilds.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Daily.Quests;

/// <summary>The day's missions. It only lists them and sends claims; <see cref="MissionRewardHandler"/> pays.</summary>
public sealed class UIWindowQuest : UIWindowCache
{
    private const int BeginAfterStage = 2060037;
    private const float CellWidth = 576, CellHeight = 150;

    private readonly List<Quest> mMission = [], mMissionTopQuest = [];

    public UIListView? mMissionList;

    /// <summary>Covers the button that claims all while nothing can be claimed.</summary>
    public Node? mAllReceiveDisable;
    public UISortTopQuest? mTopQuest;

    /// <summary>Tells a new player from when on missions count; it covers the button that claims them all.</summary>
    public Node? mGateNote;
    public Label? mGateText;

    /// <summary>
    /// Rebuild's last answer, kept so that InActive can set the quest badge as the window goes.
    /// </summary>
    private bool mIsDoneQuest;

    /// <summary>The mission whose ad is playing.</summary>
    private Quest? mAdQuest;

    public override bool HasBanner => true;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        Rebuild();
    }

    [Operation]
    public void OnAllReceiveItem()
    {
        if (mIsClose)
            return;

        Quest[] claimable = [.. mMission.Concat(mMissionTopQuest).Where(CanClaimWithOthers)];
        // One reward that passes the check is enough to send the whole array. With nothing
        // claimable the array is empty, Any is false and the dialog opens instead.
        if (claimable.Any(static quest => RewardPopups.IsRecived(quest.GetRewardIndex())))
            Claim(claimable);
        else
            UIWindowDialogCommon.BaseOpen(TextId.NothingToCollect, callBack: null);
    }

    [Operation]
    public void OnClose() => Close();

    public override bool OnKeyEscapeExcute()
    {
        OnClose();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    public override void InActive()
    {
        UIEvent.QuestBadge = mIsDoneQuest;
        UIEvent.Invoke<AllEventWidgetBadge>();
        base.InActive();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        mMissionList?.OnUpdateItem = OnScrollUpdateItem;
        mMissionList?.Init(CellWidth, CellHeight, itemCount: 0, forceItemSize: false);
    }

    /// <summary>The store has listened for midnight since the game began, so the new missions are drawn before this window gets the event.</summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        this.ListenToTimeWhileEnabled<EventLocalTimeDayChange>(Rebuild);
    }

    [GallerySample]
    internal static void Sample()
    {
        var store = CachingManager.Instance;
        store.Stages.SetFinalStage((short)(GameTableManager.Instance.ContentsConf?.noticeLobbyOpen ?? 0));
        store.ExpireDataInitialize();
        QuestManager.Instance.UpdateQuest(QuestSubType.StageClearSuccess, count: 1, condition: 0);
        UIManager.Instance.OpenModalWindow<UIWindowQuest>();
    }

    [GallerySample("early")]
    internal static void EarlySample() => UIManager.Instance.OpenModalWindow<UIWindowQuest>();

    /// <summary>Hearts and the ad keep their own buttons: the hearts may not fit, and the ad has to be watched.</summary>
    private static bool CanClaimWithOthers(Quest quest) => quest.mCondition.IsClaimable && !quest.IsAdvertisement && !PaysHearts(quest);

    private static bool PaysHearts(Quest quest) => quest.GetRewardIndex() == (int)GoodsType.Heart;

    /// <summary>
    /// The ignored event parameter lets one method serve both as the day-change listener and as a
    /// plain call.
    /// </summary>
    private void Rebuild(IEvent? _ = null)
    {
        var missions = QuestManager.Instance;
        missions.GetMissionQuest(mMission, mMissionTopQuest);
        // The top panel shows the first unclaimed mission in list order, so the steps are sorted
        // first: with steps 3, 1, 2 and step 1 claimed, it shows step 2.
        mMissionTopQuest.Sort(static (x, y) => x.GetStep().CompareTo(y.GetStep()));
        if (mMission.Find(static quest => quest.Table.subType == QuestSubType.DailyComplete) is { } complete)
            mMission.Remove(complete);
        // Cells look up missions by index, so the count is taken after the removal above.
        mMissionList?.SetItemCount(mMission.Count, refresh: false);
        mMissionList?.Reset();
        mTopQuest?.SetSortTopInfo(mMissionTopQuest, ReceiveItem);
        mIsDoneQuest = missions.IsFindDoneQuest();
        mAllReceiveDisable.SetActiveSelf(!mIsDoneQuest);
        ShowGate();
    }

    private void ShowGate()
    {
        mGateNote.SetActiveSelf(!UIUtils.IsNoticeLobbyOpen());
        int opening = GameTableManager.Instance.ContentsConf?.noticeLobbyOpen ?? 0;
        mGateText.SetText(UIUtils.StringFormat(BeginAfterStage, GameTableManager.ConvertStageNum(opening)));
    }

    private void OnScrollUpdateItem(int index, Node cell)
    {
        // An index outside the list leaves the cell as it was. Tapping an ad mission starts the
        // ad, and the claim waits for its callback.
        if (mMission.IsInOfRange(index))
            cell.Get<UIScrollItemQuest>()?.SetInfo(mMission[index], mMission[index].IsAdvertisement ? OnShowAd : ReceiveItem);
    }

    private void ReceiveItem(Quest quest)
    {
        // The heart check runs only for a mission that pays hearts; for other rewards the first
        // test is already true.
        if (!mIsClose && (!PaysHearts(quest) || ShopChecks.IsRecivedHeart(quest.GetRewardCount())))
            Claim(quest);
    }

    private void Claim(params Quest[] quests)
    {
        // Only the table indexes are sent. Rebuild reads the missions straight after, so it counts
        // on the message having been handled by then.
        new MissionRewardMsg(Array.ConvertAll(quests, static quest => quest.Table.index)).Send();
        Rebuild();
    }

    private void OnShowAd(Quest quest)
    {
        if (mIsClose)
            return;
        // The ad's callback takes no argument, so the mission is remembered here, before the ad
        // can finish.
        mAdQuest = quest;
        AdManager.Instance.ShowRewardedAd(AdApiType.DAILY_QUEST, OnRewardedAdCallBack);
    }

    private void OnRewardedAdCallBack()
    {
        if (mAdQuest is not { } quest)
            return;

        // Cleared before the claim, so a second callback for the same ad finds null and returns
        // above.
        mAdQuest = null;
        ReceiveItem(quest);
        AttributionManager.Instance.SendEvent("ad_dailyq_dia1", once: false);
    }
}
