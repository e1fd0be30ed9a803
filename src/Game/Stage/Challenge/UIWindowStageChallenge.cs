using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.Social;
using Brambello.Game.Stage.Ready;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Fades;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Stage.Challenge;

/// <summary>The weekly challenge: the next step, the time that is left, and the ranking with its rewards.</summary>
public sealed class UIWindowStageChallenge : UIBasePopup
{
    private const int AllStepsWon = 1104000;
    private const float FadeTime = 0.5f;

    public Label? mStepLabel, mRemainTime, mRefrshRemainTime, mRanking, mTrophy, mRewardCount;
    public Table? mTrophyTable, mRewardTable;
    public UIListView mListView = null!;
    public Node? mRewardParent, mScrollNotShow;

    /// <summary>The reward of the player's rank, and what stands there without a rank.</summary>
    public Node?[] mRewardGroup = [];

    /// <summary>Shows the ranking around the player, who needs a rank for that.</summary>
    public Node? mMyRankButton;

    private UIStandardItem? mStandardItem;
    private List<RankData> mRankingDatas = [];
    private UIWindowStageReady? mStageReadyUI;
    private Action? mChangeStageSceneCallback;
    private long shownSecond;

    private static ChallengeSeason Season => CachingManager.Instance.Challenge;

    /// <summary>Its frames only show the time, so nothing waits for them.</summary>
    protected override double DueIn => double.PositiveInfinity;

    public void SetChangeSceneEvent(Action? stageSceneCallback) => mChangeStageSceneCallback = stageSceneCallback;

    public override void SetInfo(IUIInfoData? data)
    {
        mStageReadyUI = null;
        ShowTop100();
        if (GameAccountManager.IsLogging())
            WebManager.Instance.RequestChallengeLobby(OnRanking);
        base.SetInfo(data);
    }

    public override void ClosePopup() => OnCloseClick();

    [Operation]
    public void OnRankingRefrshClick()
    {
        if (WebManager.IsConnectServer())
            WebManager.Instance.RequestChallengeLobby(OnRanking);
        else
            UINetworkErrorPopup.OpenNoConnection();
    }

    [Operation]
    public void OnMyRankingClick()
    {
        if (!WebManager.IsConnectServer() || !GameAccountManager.IsLogging())
            UINetworkErrorPopup.OpenNoConnection();
        else if (Season.GetRanking() > 0)
            WebManager.Instance.RequestChallengeMyRank(OnMyRanking);
    }

    [Operation]
    public void GameStartCallBack()
    {
        if (Season.CheckChallengeInfoExpire())
            UIWindowDialogCommon.BaseOpen(TextId.ChallengeOver, OnSeasonOverRead);
        else if (Season.IsMaxChallengeStage())
            UIWindowToast.Show(AllStepsWon);
        else
            OpenNextStep();
    }

    [Operation]
    public void OnCloseClick() => UIFade.FadeInOut(FadeState.ALPHA, Leave, FadeTime, startDelay: 0, FadeTime);

    protected override void OnCreate()
    {
        base.OnCreate();
        mListView.OnUpdateItem = OnScrollUpdateItem;
        mListView.Init(itemSizeX: 0, itemSizeY: 0, itemCount: 0, forceItemSize: false);
    }

    protected override void OnFrame()
    {
        if (TimeManager.Instance.GetCurrentServerTimeLong != shownSecond)
            ShowTimes();
    }

    private void OpenNextStep()
    {
        CachingManager.Instance.Stages.SetLastSelectStage(StageModeType.Challenge, Season.GetStageGrade());
        mStageReadyUI = UIManager.Instance.OpenModalWindow<UIWindowStageReady>();
        if (mStageReadyUI is null)
            return;

        mStageReadyUI.SetStageEnterEvent(retry: false, mChangeStageSceneCallback);
        mStageReadyUI.SetStageCancelEvent(null);
        mStageReadyUI.SetChallengeExpireEvent(OnCloseClick);
    }

    private void OnSeasonOverRead(DialogButtonClickType answer)
    {
        if (answer == DialogButtonClickType.Confirm)
            OnCloseClick();
    }

    private void Leave()
    {
        if (this.Gone())
            return;

        if (mStageReadyUI.Alive() is { Node.Shown: true } ready)
            ready.Close();
        Season.ChallengeInfoExpireRefrsh();
        Close();
    }

    private void OnRanking(RSCallBackData result)
    {
        if (result.success && !this.Gone())
            ShowTop100();
    }

    private void OnMyRanking(RSCallBackData result)
    {
        if (!result.success || this.Gone())
            return;

        SetScrollList(Season.GetMyRankingList());
        if (mRankingDatas.Count > 0)
            mListView.SetFocusImmediate(Season.GetRanking() - mRankingDatas[0].rank - 1, backwards: false);
    }

    private void ShowTop100()
    {
        mStepLabel.SetNumber(Season.GetChallengeStep());
        mRanking.SetText(UIUtils.GetCountComma(Season.GetRanking()));
        mMyRankButton.SetActiveSelf(Season.GetRanking() > 0);
        mTrophy.SetText(UIUtils.GetCountComma(Season.GetTrophyCount()));
        mTrophyTable?.Reposition();
        SetRankingRward(Season.GetRanking());
        SetScrollList(Season.GetRankingList());
        ShowTimes();
    }

    private void SetRankingRward(int ranking)
    {
        var reward = ranking > 0 ? ChallengeRewards.OfRank(ranking) : null;
        mRewardGroup.ShowGroupArrayObject(reward is null ? 1 : 0);
        mRewardCount.SetActiveSelf(reward is not null);
        if (reward is not { } paid)
            return;

        mStandardItem ??= UIUtils.CreateItem(mRewardParent);
        mStandardItem?.SetItem(paid.rewardId);
        mRewardCount.SetText(UIUtils.GetCountComma(paid.rewardCount));
        mRewardTable?.Reposition();
    }

    private void SetScrollList(List<RankData> ranking)
    {
        // A new season empties the state's list, which must not happen under the rows.
        mRankingDatas = [.. ranking];
        mScrollNotShow.SetActiveSelf(ranking.Count == 0);
        mListView.SetItemCount(ranking.Count, refresh: false);
        mListView.Reset();
    }

    private void OnScrollUpdateItem(int index, Node cell) => cell.Get<UIScrollItemChallengeRanking>()?.SetInfo(mRankingDatas[index], Season.GetRanking());

    private void ShowTimes()
    {
        shownSecond = TimeManager.Instance.GetCurrentServerTimeLong;
        mRemainTime.SetText(UIUtils.GetRemainTimeChallenge(Season.GetChallengeEndTime() - shownSecond));
        long fetchedAt = Season.GetChangeRankingTime();
        bool hasAge = fetchedAt > 0 && fetchedAt <= shownSecond;
        mRefrshRemainTime.SetText(hasAge ? UIUtils.GetTimeString(shownSecond - fetchedAt, TimeStringType.LongTimePattern2) : "");
    }

    [GallerySample]
    internal static void Sample() => Show(rank: 4, players: 30, stepsWon: 187);

    [GallerySample("empty")]
    internal static void EmptySample() => Show(rank: 0, players: 0, stepsWon: 0);

    private static void Show(int rank, int players, int stepsWon)
    {
        Season.ChallengeInfoExpireRefrsh();
        while (Season.GetStageGrade() < stepsWon)
            Season.SetChallengeStep();
        Season.AddTrophyCount((rank > 0 ? 40 - rank : 0) - Season.GetTrophyCount());
        var ranking = Enumerable.Range(1, players).Select(static place => new RankData
        {
            rank = place,
            trophy = 40 - place,
            name = SamplePlayers.Name(place),
            avatar = SamplePlayers.Avatar(place),
        });
        Season.SetChallengeInfo(Season.GetChallengeEndTime(), rank, [.. ranking]);
        UIManager.Instance.OpenModalWindow<UIWindowStageChallenge>();
    }
}
