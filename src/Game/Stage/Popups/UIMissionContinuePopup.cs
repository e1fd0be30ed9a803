using System.Globalization;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Stage.Popups;

/// <summary>The stage is lost, unless the player buys more moves or seconds.</summary>
public sealed class UIMissionContinuePopup : UIBasePopup
{
    private const int Discount = 1019037;

    /// <summary>Where buttons stand: beside the ad or alone, and below the offer or in its place.</summary>
    private const float YesBesideAd = -158, LeaveBelow = -606, LeaveAlone = -420;

    public Label? mPriceLabel, mMoveCountLabel, mEventPersentLabel, mEventPriceLabel;

    /// <summary>One object for each <see cref="LimitType"/>.</summary>
    public List<Node> mMoveCountArray = [];

    public Node? mBtnYes, mReTry, mBtnHome, mObjAd;

    /// <summary>What a continue gives, and what stands there when none is left.</summary>
    public Node? mOffer, mLoss;

    public Animator? mFaileAni;

    /// <summary>All of the window but the cat and the dimmed screen.</summary>
    public Node? mCard;

    private readonly EndJingle jingle = new();
    private int mContinueCount;

    /// <summary>What the button says. That stays the price, also when the offer ends before the player answers.</summary>
    private int shownPrice;

    /// <summary>The player has given up. The window stays until the screen is covered, and takes no second answer.</summary>
    private bool isLeaving;

    public override bool HasBanner => true;

    private static ContentsConfiguration? Conf => GameTableManager.Instance.ContentsConf;

    /// <summary>A running event sells the first continue at its own price.</summary>
    private EventMasterData? Offer => mContinueCount == 0 && CachingManager.Instance.Events.IsOpenedEvent(LimitedEvent.CONTINUE) > 0
        ? CachingManager.Instance.Events.GetEventMasterData(LimitedEvent.CONTINUE)
        : null;

    private int Price => Conf?.continueCost is { Length: > 0 } costs ? costs[Math.Min(mContinueCount, costs.Length - 1)] : 0;

    private bool CanContinue => mContinueCount < Conf?.continueLimit;

    protected override void OnEnable()
    {
        base.OnEnable();
        TimeManager.Instance.StopTime();
        this.ListenWhileEnabled<EventFreeContinueAdCount>(OnAdCountChanged);
    }

    protected override void OnDisable()
    {
        TimeManager.Instance.ResetTimeScale();
        jingle.Stop();
    }

    /// <param name="contiinueCount">How often the player has continued this try already.</param>
    public void OpenPopup(int contiinueCount)
    {
        UIEvent.SendSkillCancel();
        OpenPopup(closeCallback: null);
        mContinueCount = contiinueCount;
        isLeaving = false;
        ShowPanel(isShown: true);
        SetPriceGroup();
        ShowWhatItGives(PuzzleStageManager.Instance.CurrentStage?.limitType ?? LimitType.Moves);
        mFaileAni.Alive()?.SetBool("special", false);
        EtcModeButton();
        mFaileAni.Alive()?.SetBool("continue", true);
        jingle.Play(StageSounds.Lost, this);
    }

    /// <summary>Shows the buttons at the end of the failure animation.</summary>
    [Operation]
    public void SetBtnShow() => EtcModeButton();

    [Operation]
    public void OnClickOkeyEvent()
    {
        if (mIsClose || isLeaving)
            return;

        if (UIUtils.GoodsCheck(GoodsType.Diamond, shownPrice) && new StageContinueMsg(PuzzleStageManager.Instance.LastSelectedStage, shownPrice).Send())
            Close();
    }

    [Operation]
    public void OnClickContinueAd()
    {
        if (mIsClose || isLeaving)
            return;

        AdManager.Instance.ShowRewardedAd(AdApiType.STAGE_CONTINUE, () =>
        {
            if (!mIsClose && !isLeaving && new StageContinueMsg(stageId: 0, price: 0).Send())
                Close();
        });
    }

    /// <summary>A player who was offered every price returns to the lobby; any other tries again, after a warning of what an event loses.</summary>
    [Operation]
    public void OnClickNoEvent()
    {
        if (mIsClose || isLeaving)
            return;

        if (mContinueCount >= Conf?.continueCost?.Length)
            OnGoHome();
        else if (!GameAccountManager.IsLogging() || !StageWarnings.Warn(OnStageRestart))
            OnStageRestart();
    }

    [Operation]
    public void OnStageRestart() => OpenFailResultPopup(isGoLobby: false);

    [Operation]
    public void OnGoHome() => OpenFailResultPopup(isGoLobby: true);

    public override bool OnKeyEscapeExcute()
    {
        OnClickNoEvent();
        return true;
    }

    private void OpenFailResultPopup(bool isGoLobby)
    {
        if (mIsClose || isLeaving)
            return;

        isLeaving = true;

        // The ready window opens over this one, which would stick out below it.
        ShowPanel(isShown: isGoLobby);
        PuzzleStageManager.Instance.OpenResultPopup(isGoLobby, StageResult.Lost);
    }

    private void ShowPanel(bool isShown)
    {
        mCard.SetActiveSelf(isShown);
        mFaileAni.Alive()?.Node.SetActiveSelf(isShown);
    }

    private void SetPriceGroup()
    {
        shownPrice = Offer?.param2 ?? Price;
        mPriceLabel.SetText(Offer is null ? Number(Price) : "");
        mEventPriceLabel.SetActiveSelf(Offer is not null);
        if (Offer is not { } offer)
            return;
        mEventPersentLabel.SetText(UIUtils.StringFormat(Discount, offer.param1));
        mEventPriceLabel.SetText(Number(offer.param2));
    }

    private void ShowWhatItGives(LimitType type)
    {
        mMoveCountArray.ShowGroupArrayObject((int)type);
        mMoveCountLabel.SetText("+" + Number((type == LimitType.Time ? Conf?.continueExtraTime : Conf?.continueExtraTurn) ?? 0));
    }

    private void EtcModeButton()
    {
        mBtnYes.SetActiveSelf(CanContinue);
        mOffer.SetActiveSelf(CanContinue);
        mLoss.SetActiveSelf(!CanContinue);
        ShowContinueGoldAndAdvertising();
        foreach (var leave in (ReadOnlySpan<Node?>)[mReTry, mBtnHome])
            if (leave is not null)
                leave.LocalPosition = leave.LocalPosition with { Y = CanContinue ? LeaveBelow : LeaveAlone };
    }

    private void ShowContinueGoldAndAdvertising()
    {
        bool hasAd = CanContinue && mContinueCount == 0 && AdManager.Instance.GetRewardAdRemainCount(AdApiType.STAGE_CONTINUE) > 0;
        mObjAd.SetActiveSelf(hasAd);
        if (mBtnYes is not null)
            mBtnYes.LocalPosition = mBtnYes.LocalPosition with { X = hasAd ? YesBesideAd : 0 };
    }

    private void OnAdCountChanged(IEvent? data) => ShowContinueGoldAndAdvertising();

    private static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);

    [GallerySample(Seconds = 1.5)]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIMissionContinuePopup>()?.OpenPopup(contiinueCount: 0);

    [GallerySample("time", Seconds = 1.5)]
    internal static void TimeSample()
    {
        var popup = UIManager.Instance.OpenModalWindow<UIMissionContinuePopup>();
        popup?.OpenPopup(contiinueCount: 1);
        popup?.ShowWhatItGives(LimitType.Time);
    }

    [GallerySample("lost", Seconds = 1.5)]
    internal static void LostSample() => UIManager.Instance.OpenModalWindow<UIMissionContinuePopup>()?.OpenPopup(Conf?.continueLimit ?? 0);
}
