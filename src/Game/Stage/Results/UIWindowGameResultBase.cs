using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Messages;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Net;
using Brambello.Game.Stage.Ready;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Widgets;
using Brambello.Game.WorldMap;

namespace Brambello.Game.Stage.Results;

/// <summary>Shows a won stage: its stars, what it brought, and the ways on. It is opened with <see cref="UIGameReultData"/>.</summary>
public abstract class UIWindowGameResultBase : UIBaseWindow
{
    /// <summary>The stars come when the window has settled.</summary>
    private const double StarsAfter = 1.6;

    private const int Home = 0, Next = 1, AdOffer = 0, NoAd = 1;

    private readonly EndJingle jingle = new();

    /// <summary>All but the backdrop. It gives way to the ready window of the next stage.</summary>
    public Widget? mCard;

    public Node?[] mBtnGroup = [];
    public Table? mButtonPosTable;

    /// <summary>Lights as many stars as its value "star" says.</summary>
    public Animator? mGradeAni;
    public Label? mStageText;
    public UICountUp? mScoreLabel;

    public UIGameResultRewardItem?[] mRewardGroupArray = [];
    public Table? mRewardTable;
    public Node? mObjRewardTitle;

    /// <summary>With the offer of more reward for an ad, and without.</summary>
    public Node?[] mAdViewGroup = [];
    public Label? mAdViewAddGoldLabel;

    public UIResultPassLevel? mPassLevel;

    /// <summary>Confetti for the last stage of all.</summary>
    public Node? mAllWon;

    /// <summary>Tells on the home button that something can be built in the world.</summary>
    public Node? mCanHomeGachaBadge;

    protected StageModeType mMode { get; private set; }

    protected short mStageindex { get; private set; }

    protected UIGameReultData mResultData { get; private set; } = new();

    protected StageTableBase? mStageData { get; private set; }

    protected static CachingManager Store => CachingManager.Instance;

    /// <summary>The mode whose results this window shows.</summary>
    protected abstract StageModeType OwnMode { get; }

    /// <summary>The number that players know the stage by.</summary>
    protected abstract int StageNumber { get; }

    protected abstract bool HasNextStage { get; }

    public override void SetInfo(IUIInfoData? data)
    {
        if (data is not UIGameReultData result)
            return;

        UIEvent.SendSkillCancel();
        UIUtils.SetClickLock(true);
        ShowCard(true);
        mResultData = result;
        Store.Stages.GetLastSelectStage(out var mode, out short stage);
        (mMode, mStageindex) = (mode, stage);
        mStageData = GameTableManager.Instance.GetStageTable(mode, stage);
        if (result.mResult == StageResult.Won)
        {
            UIEvent.SendExpression(ExpressionAni.WIN);
            Success();
        }

        base.SetInfo(data);
    }

    /// <summary>Ignores the back key: the player leaves by the buttons.</summary>
    public override bool OnKeyEscapeExcute() => true;

    public override bool IsKeyEscapeExcute() => true;

    public override void Close()
    {
        mGradeAni.Alive()?.SetInt("star", 0);
        base.Close();
    }

    /// <summary>A window that is hidden in the middle of its show must not leave the game without touches.</summary>
    protected override void OnDisable()
    {
        UIUtils.SetClickLock(false);
        jingle.Stop();
    }

    protected virtual void Success()
    {
        jingle.Play(StageSounds.Won, this);
        Start(ShowGradeLater());
        mPassLevel.Alive()?.Show(mResultData.mMedalCount);
        mStageText.SetText(UIUtils.StringFormat(TextId.Stage, StageNumber));
        mScoreLabel.Alive()?.Show(mResultData.mScore + mResultData.mEvnetScore);
        if (mBtnGroup.IsInOfRange(Home))
            mBtnGroup[Home].SetActiveSelf(true);
        if (mBtnGroup.IsInOfRange(Next))
            mBtnGroup[Next].SetActiveSelf(HasNextStage);
        mAllWon.SetActiveSelf(mResultData.mFirstClear && !HasNextStage);
        mButtonPosTable.Alive()?.Reposition();
        SetRewardItem();
        mCanHomeGachaBadge.SetActiveSelf(WorldMapManager.Instance.CanNaviProgress());
    }

    [Operation]
    public void OnNext()
    {
        if (mIsClose)
            return;

        if (!Store.Hearts.IsStageStartAble())
        {
            ShopWindows.CreateHeartShopUI();
            return;
        }

        SelectNextStage();
        if (UIManager.Instance.OpenModalWindow<UIWindowStageReady>() is not { } ready)
            return;

        ShowCard(false);
        ready.SetStageCancelEvent(() => ShowCard(true));
        ready.SetStageEnterEvent(retry: false, () =>
        {
            Close();
            UIManager.Instance.InActiveWindowSubTopLayer();
            PuzzleStageManager.Instance.OnNextStageStart();
        });
    }

    [Operation]
    public void OnHome() => GameSceneManager.Instance.GamePlayEnd();

    [Operation]
    public void OnConfirm() => OnHome();

    [Operation]
    public void OnShowAd() => AdManager.Instance.ShowRewardedAd(AdApiType.STAGE_GOLD, () =>
    {
        if (AdManager.Instance.GetAdRecord(AdApiType.STAGE_GOLD) is not { } record)
            return;

        new AdGoldDoneMsg((short)(record.UsedCount + 1), mStageData?.gold ?? 0).Send();
        if (!mResultData.mFirstClear)
            return;
        mAdViewGroup.ShowGroupArrayObject(NoAd);
        mRewardTable.Alive()?.Reposition();
    });

    protected abstract void SelectNextStage();

    private void ShowCard(bool show) => mCard.Alive()?.Alpha = show ? 1 : 0;

    private IEnumerator<Wait> ShowGradeLater()
    {
        yield return Wait.Real(StarsAfter);
        ShowGrade(mResultData.mMode, mResultData.mGrade);
    }

    private void ShowGrade(StageModeType mode, int grade)
    {
        if (mGradeAni.Gone())
            return;
        mGradeAni.Node.Active = true;
        mGradeAni.SetInt("star", mode == OwnMode ? grade : 0);
    }

    private void SetRewardItem()
    {
        List<RewardItem> rewards = [.. mResultData.mReceived];
        if (mResultData.mHartCount > 0)
            rewards.Add(new() { itemId = (int)GoodsType.Heart, quantity = mStageData?.heart ?? 0 });
        rewards.Sort(static (a, b) => a.itemId.CompareTo(b.itemId));
        for (int i = 0; i < mRewardGroupArray.Length; i++)
        {
            mRewardGroupArray[i].SetActiveSelf(i < rewards.Count);
            if (i >= rewards.Count)
                continue;

            // The event multiplies the diamonds of a normal stage, and nothing else.
            int rate = rewards[i].itemId == (int)GoodsType.Diamond && mResultData.mMode == StageModeType.Normal ? mResultData.mEventRate : 1;
            mRewardGroupArray[i]?.SetInfo(rewards[i].itemId, rewards[i].quantity, rate);
        }

        mObjRewardTitle.SetActiveSelf(rewards.Count > 0);
        bool offersAd = mResultData.mFirstClear && AdManager.Instance.GetRewardAdRemainCount(AdApiType.STAGE_GOLD) > 0;
        mAdViewGroup.ShowGroupArrayObject(offersAd ? AdOffer : NoAd);
        mAdViewAddGoldLabel.SetText($"+{mStageData?.gold ?? 0}");
        mRewardTable.Alive()?.Reposition();
    }
}
