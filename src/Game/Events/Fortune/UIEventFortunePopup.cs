using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Events.Fortune;

/// <summary>The cookie on its plate or the van that brings the next, above the day's ladder.</summary>
public sealed class UIEventFortunePopup : UIEventBasePopup
{
    internal const int LevelText = 1002009;

    private const double AdDelay = 0.3, BreakSeconds = 0.6;

    public UIListView mListView = null!;
    public Node? mAdViewObject, mCoolTimeObject, mSoldOutObject, mOpenObject;
    public Label? mLevelLabel, mCoolTimeLabel;
    public Animator? mBreakAni;

    private List<EventFortuneTable> mTableList = [];
    private long shownWait = -1;

    public FortuneState mState { get; private set; }

    protected override int NeededLists => 2;

    public override void SetEventData(EventMasterData master, EventApiData? data)
    {
        mTableList = FortuneEvent.Levels;
        mListView.OnUpdateItem = OnScrollUpdateItem;
        mListView.Init(itemSizeX: 0, itemSizeY: 0, mTableList.Count, forceItemSize: false);
        base.SetEventData(master, data);
        if (!mIsClose)
            Play("on");
    }

    /// <summary>The window's animator ignores "on": only its closing state hides it.</summary>
    public override void Close()
    {
        Play("off");
        base.Close();
    }

    [Operation]
    public void OnAdView()
    {
        if (IsBusy)
            return;

        if (HasEnded)
            UIWindowDialogCommon.BaseOpen(TextId.EventNotRunning, callBack: null);
        else if (!Outdated() && mState == FortuneState.Cookie)
            Direct(AskForAd());
    }

    protected override void Refresh()
    {
        int opened = FortuneEvent.OpenedOf(mEventData);
        mState = FortuneEvent.NowState(mEventData);
        ShowControls(mState);
        ShowWait();
        mLevelLabel.SetText(UIUtils.StringFormat(LevelText, Math.Min(opened + 1, mTableList.Count)));
        mListView.Reset();
        mListView.SetFocusImmediate(opened, backwards: false);
        if (!mIsClose)
            Play("idle");
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (mState != FortuneState.Delivery || IsBusy)
            return;

        if (FortuneEvent.WaitOf(mEventData) < 0)
            Reload();
        else
            ShowWait();
    }

    private IEnumerator<Wait> AskForAd()
    {
        yield return AdDelay;
        if (!mIsClose)
            AdManager.Instance.ShowRewardedAd(AdApiType.EVENT_FORTUNE, OnRewardedAdCallBack);
    }

    /// <summary>The player has paid with the ad, so a day that ended meanwhile only changes the level.</summary>
    private void OnRewardedAdCallBack()
    {
        Reload();
        int opened = FortuneEvent.OpenedOf(mEventData);
        if (opened >= mTableList.Count || GameTableManager.Instance.GetRandomGacha(mTableList[opened].gachaType) is not { } prize)
            return;

        AdManager.Instance.Deduction(AdApiType.EVENT_FORTUNE);
        new EventFortuneMsg(EventId, (short)(opened + 1), prize).Send();
        Direct(Break(prize));
    }

    private IEnumerator<Wait> Break(GachaTable prize)
    {
        ShowControls(state: null);
        mBreakAni.SetPlayEvent("break");
        yield return BreakSeconds;
        Reward(prize.itemId, prize.count);
        Reload();
    }

    /// <param name="state">Null while the cookie breaks.</param>
    private void ShowControls(FortuneState? state)
    {
        mOpenObject.SetActiveSelf(state is null);
        mAdViewObject.SetActiveSelf(state == FortuneState.Cookie);
        mCoolTimeObject.SetActiveSelf(state == FortuneState.Delivery);
        mSoldOutObject.SetActiveSelf(state == FortuneState.SoldOut);
    }

    private void ShowWait()
    {
        long wait = Math.Max(0, FortuneEvent.WaitOf(mEventData));
        if (wait == shownWait)
            return;
        shownWait = wait;
        mCoolTimeLabel.SetText($"{wait / 60:d2}:{wait % 60:d2}");
    }

    private void Play(string phase)
    {
        bool showsCookie = mState == FortuneState.Cookie;
        mEnableAni.SetPlayEvent(showsCookie ? $"fortunecookies_{phase}" : $"fortunecookies_car_{phase}");
        if (showsCookie && phase != "idle")
            mBreakAni.SetPlayEvent($"popup_{phase}");
    }

    private void OnScrollUpdateItem(int i, Node cell)
    {
        if (i < 0 || i >= mTableList.Count)
            return;
        int current = mEventData.last != 0 ? mEventData.last + 1 : mTableList[0].index;
        cell.Get<UIScrollItemReward_EventFortune>()?.Show(mTableList[i], current);
    }

    [GallerySample]
    internal static void Sample() => EventSamples.Open<UIEventFortunePopup>(LimitedEvent.FORTUNE, static _ => { });

    [GallerySample("delivery")]
    internal static void SampleDelivery() => EventSamples.Open<UIEventFortunePopup>(LimitedEvent.FORTUNE, static record =>
    {
        record.last = FortuneEvent.KeyBase + 5;
        record.data[FortuneEvent.NextCookie] = [TimeManager.Instance.GetRealServerTimeLongNotCheckLoggedIn + 454];
    });
}
