using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Account;
using Brambello.Game.Account.Ads;
using Brambello.Game.Account.Options;
using Brambello.Game.Core;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Messages;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Stage.Ready;

/// <summary>
/// Shown before every stage and every new try: what the stage asks for, and what the player takes along. It shows the stage that was selected
/// last; its opener says afterwards where "start" and "close" lead.
/// </summary>
public sealed class UIWindowStageReady : UIWindowCache
{
    private const int NewChallenge = 1020006;

    private const float FadeSeconds = 0.7f;

    /// <summary>The places of the start buttons.</summary>
    private const int Plain = 0, WithBooster = 1;

    private readonly List<(int Block, int Amount)> mStageGoalIndexList = [];
    private ReachScoreGoal? scoreGoal;

    public UIStageReady_StageInfo? mStageInfo;
    public UIStageReady_GradeInfo? mGradeInfo;
    public UIStageReadyItem?[] mReadyItems = [];

    /// <summary>Covers the items as long as they are not open.</summary>
    public Node? mStageItemLock;

    /// <summary>Of two start buttons one is shown: the plain one, or the one that offers a booster for an ad.</summary>
    public Node?[] mStartButtons = [];
    public Animator?[] mStartBtnAni = [];

    /// <summary>The tick at that booster.</summary>
    public Node? mCheckButton;

    /// <summary>Gives a heart for an ad.</summary>
    public Node? mHeartADButton;

    private short mStageIndex = 1;
    private StageModeType mMode = StageModeType.Normal;
    private Action? mStageEnterCallBack, mCancelEvent, mChallengeExpireCallBack;
    private Animator? mStartAni;
    private short mAdBoosterOn;
    private bool mRetry, mIsUpdate, mIsStageEnter;

    private static CachingManager Store => CachingManager.Instance;

    /// <param name="retry">Whether the stage is being played, and begins again.</param>
    /// <param name="callback">Runs once, when the player has chosen to play and the screen is covered.</param>
    public void SetStageEnterEvent(bool retry, Action? callback)
    {
        (mRetry, mStageEnterCallBack) = (retry, callback);
        ShowPromises(null);
    }

    public void SetStageCancelEvent(Action? callback) => mCancelEvent = callback;

    /// <param name="callback">Runs once, when the week of the challenge is over.</param>
    public void SetChallengeExpireEvent(Action? callback) => mChallengeExpireCallBack = callback;

    public override void SetInfo(IUIInfoData? data)
    {
        mAdBoosterOn = 0;
        mIsStageEnter = false;
        mIsUpdate = true;
        Store.Stages.GetLastSelectStage(out var mode, out short stageIndex);
        if ((mode, stageIndex) != (mMode, mStageIndex))
        {
            (mMode, mStageIndex) = (mode, stageIndex);
            GetLevelDataWrapping();
        }

        mStageInfo?.SetBlockData(mStageGoalIndexList, scoreGoal);
        TutorialManager.Instance.StageReadyTutorial(mMode, mStageIndex);
        mStageItemLock.SetActiveSelf(!UIUtils.IsNoticeLobbyOpen());
        UpdateSkillItem(isReset: true);
        UpdateAdButtons();
        base.SetInfo(data);
    }

    /// <summary>Clicks an item as a finger does.</summary>
    public void SkillItemClick(int index)
    {
        if (mReadyItems.IsInOfRange(index))
            mReadyItems[index]?.OnClickButton();
    }

    public override bool OnKeyEscapeExcute()
    {
        // The running stage is still paused behind this window. Only a click gives it up.
        if (mRetry)
            mCancelEvent = null;
        OnClose();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    /// <summary>Neither the streak nor the pass gives anything once the session is lost, and the streak may end while the window is open.</summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        this.ListenWhileEnabled<EventLimitedBtn>(ShowPromises);
        this.ListenWhileEnabled<EventLocalMode>(ShowPromises);
    }

    protected override void OnFrame()
    {
        if (!mIsUpdate || mHeartADButton is null)
            return;
        mHeartADButton.SetActiveSelf(AdManager.Instance.OffersHeart);
    }

    [Operation]
    public void OnStageStart() => GameAccountManager.Instance.RequestOfflineOut(leaves =>
    {
        if (leaves)
            UIOptionPopup.SendLoginScene();
        else if (!Store.Hearts.IsStageStartAble())
            ShopWindows.CreateHeartShopUI();
        else
            StartWithBooster();
    });

    [Operation]
    public void OnStageBoosterAD()
    {
        mAdBoosterOn = (short)(1 - mAdBoosterOn);
        mCheckButton.SetActiveSelf(mAdBoosterOn == 1);
    }

    [Operation]
    public void OnShowAdHeart() => AdManager.Instance.ShowRewardedAd(AdApiType.STAGE_HEART, static () => new AdStageHeartMsg().Send());

    [Operation]
    public void OnClose()
    {
        // The way into the stage has begun, and leads on.
        if (mIsStageEnter || mIsClose)
            return;

        mChallengeExpireCallBack = null;
        Once.Take(ref mCancelEvent)?.Invoke();
        Close();
    }

    private void ShowPromises(IEvent? data) => mGradeInfo?.SetStageIndex(mMode, mStageIndex, mRetry);

    /// <summary>What all phases ask for together, each block once.</summary>
    private void GetLevelDataWrapping()
    {
        mStageGoalIndexList.Clear();
        scoreGoal = null;
        if (GameTableManager.Instance.GetStageTable(mMode, mStageIndex) is not { } stage)
            return;
        if (GameTableManager.GetNullableData<StageMapTable>(stage.stage)?.mapId is not { } levels)
            return;

        var phases = Array.ConvertAll(levels, static level => LevelFile.Load(level));
        foreach (var goal in phases.SelectMany(static level => level?.goals ?? []).OfType<CollectBlockGoal>())
            AddGoal(goal.collect, goal.amount);
        scoreGoal = ReachScoreGoal.Highest(phases);
    }

    private void AddGoal(int block, int amount)
    {
        int known = mStageGoalIndexList.FindIndex(goal => goal.Block == block);
        if (known < 0)
            mStageGoalIndexList.Add((block, amount));
        else
            mStageGoalIndexList[known] = (block, amount + mStageGoalIndexList[known].Amount);
    }

    private void UpdateSkillItem(bool isReset)
    {
        int[] items = GameTableManager.Instance.ContentsConf?.stagereadyitem ?? [];
        for (int i = 0; i < mReadyItems.Length && i < items.Length; i++)
            if (GameTableManager.GetNullableData<ItemTable>(items[i]) is { } skill)
                mReadyItems[i]?.Set(skill, isReset);
    }

    private void UpdateAdButtons()
    {
        bool offersBooster = GameTableManager.Instance.ContentsConf is { } conf && conf.adBoostOpenStage < Store.Stages.GetBestStageNormal()
            && AdManager.Instance.GetRewardAdRemainCount(AdApiType.STAGE_BOOSTER) > 0;
        if (offersBooster)
            mCheckButton.SetActiveSelf(false);
        int button = offersBooster ? WithBooster : Plain;
        mStartButtons.ShowGroupArrayObject(button);
        mStartAni = mStartBtnAni.IsInOfRange(button) ? mStartBtnAni[button] : null;
    }

    private void StartWithBooster()
    {
        PuzzleStageManager.Instance.HasFreeHeart = Store.Hearts.IsUseHeartPeriod();
        ReportStart();
        if (mAdBoosterOn == 1)
            AdManager.Instance.ShowRewardedAd(AdApiType.STAGE_BOOSTER, StageStart);
        else
            StageStart();
    }

    private static void ReportStart()
    {
        string? played = Store.Hearts.GetCopyHeartData().exp switch { 0 => "A70_Exp0StartTab", 1 => "A80_Exp1StartTab", _ => null };
        string? reached = Store.Stages.GetBestStageNormalNum() switch { 3 => "A840_Stage3Start", 5 => "A841_Stage5Start", _ => null };
        if (played is not null)
            LogManager.SendOnce(played);
        if (reached is not null)
            LogManager.SendOnce(reached);
    }

    private void StageStart()
    {
        Action start = mMode == StageModeType.Challenge ? ChallengeStageStart : StageEnter;
        AdManager.Instance.CheckShowInterstitial(isLobby: false, start, placementsName: null);
    }

    private void ChallengeStageStart()
    {
        if (!Store.Challenge.CheckChallengeInfoExpire())
            StageEnter();
        else if (GameSceneManager.Instance.GetCurSceneType() == GameSceneType.StageScene)
            UIWindowDialogCommon.BaseOpen(TextId.ChallengeOver, callBack: null);
        else
            UIWindowDialogCommon.BaseOpen(NewChallenge, _ => Once.Take(ref mChallengeExpireCallBack)?.Invoke());
    }

    private void StageEnter()
    {
        if (mIsStageEnter)
            return;

        (mIsStageEnter, mIsUpdate) = (true, false);
        List<int> items = [.. mReadyItems.Select(static slot => slot?.CheckedItem ?? -1).Where(static item => item > 0).Distinct()];
        short day = mMode == StageModeType.Challenge ? (short)Store.Challenge.mChallengeWeek : (short)0;
        PuzzleStageManager.Instance.PayWhenBegun(items, mRetry
            ? new StageRestartMsg(mMode, mStageIndex, day, mAdBoosterOn)
            : new StageStartMsg(mMode, mStageIndex, day, mAdBoosterOn, crashContinue: 0));
        mStartAni.Alive()?.Play("stage_button");
        UIFade.FadeOut(FadeState.SCALE, Enter, FadeSeconds, startDelay: 0);
    }

    private void Enter()
    {
        Once.Take(ref mStageEnterCallBack)?.Invoke();
        Close();
    }

    [GallerySample]
    internal static void Sample()
    {
        Store.Stages.SetLastSelectStage(StageModeType.Normal, 10002);
        UIManager.Instance.OpenModalWindow<UIWindowStageReady>()?.SetStageEnterEvent(retry: false, callback: null);
    }

    [GallerySample("items")]
    internal static void ItemsSample()
    {
        Store.Stages.SetFinalStage(StageSamples.Stage - 1);
        Store.Stages.SetLastSelectStage(StageModeType.Normal, StageSamples.Stage);
        UIManager.Instance.OpenModalWindow<UIWindowStageReady>()?.SetStageEnterEvent(retry: false, callback: null);
    }
}
