/*
 * Runs the lobby's buttons, badges, start button and layout over the world map. SetInfo brings the
 * window into its shown state and calls Refresh, which reads the best stage from the store and
 * redraws everything that depends on it; later changes come in as events that redraw one part or
 * call Refresh again. The start button leads through BestStageGoing to the ready window or the
 * challenge, and both are handed the scene callback given to SetChangeSceneEvent. That callback
 * must therefore be set before the player can start a stage. OnFrame handles only what changes
 * without an event here: the challenge's countdown and the marks for a free heart.
 */
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Lobby.Widgets;
using Brambello.Game.Social.Mails;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Challenge;
using Brambello.Game.Stage.Ready;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Device;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Fades;
using Brambello.Game.Ui.Widgets;
using Brambello.Game.WorldMap;
using Brambello.Game.WorldMap.Steps;

namespace Brambello.Game.Lobby;

/// <summary>The buttons that lie over the world between stages. Every way into a stage goes through the callback that the scene gave it.</summary>
public sealed class UIWindowLobby : UIBaseWindow
{
    private const int ResumeQuestion = 1003019;

    /// <summary>The animator's steps: a beginner sees fewer buttons.</summary>
    private const int ReducedLayout = 1, FullLayout = 3;

    public Label? mStageLabelGroup, mChallengeRemainTime;
    public UICustomBadgeButton? mMailButton;
    public Node? mOptionGroupBadge, mShopBadge, mOptionGroup, mBeginnerPackageGroup;
    public Animator? mLobbyani, mStartButtonAni;
    public Node?[] mHeartFreeMark = [];

    /// <summary>The option button's icon while its group is closed, and while it is open.</summary>
    public Node?[] mOptionIcon = [];
    public Widget? mSkyGridient;
    public UILobbyEventGroup? mEvnetGroup;
    public UILobbyWorldGroup? mWorldGroup;
    public UIWindowLobbyNavi? mNaviGroup;

    /// <summary>
    /// The state last handed to the animator. ShowAni compares against it, and LobbyStepShowButton
    /// holds back the layout while it is HIDE.
    /// </summary>
    private UILobbyState mLobbyMode;
    /// <summary>
    /// Read together with mBestStageIndex in Refresh; the index means nothing without the mode it
    /// was read with.
    /// </summary>
    private StageModeType mMode;

    /// <summary>A stage's index; in the challenge the place among the week's stages, from 0 on.</summary>
    private short mBestStageIndex;
    private Action? mChangeStageSceneCallback, mChangeLoginSceneCallback;
    /// <summary>
    /// The seconds now in the countdown label; long.MinValue stands for a label that has to be
    /// written again.
    /// </summary>
    private long shownChallengeTime;

    private static CachingManager Store => CachingManager.Instance;

    /// <summary>Sets the ways out. Each is called once, when the screen is covered.</summary>
    public void SetChangeSceneEvent(Action? stageSceneCallback, Action? loginSceneCallback)
    {
        mChangeStageSceneCallback = stageSceneCallback;
        mChangeLoginSceneCallback = loginSceneCallback;
    }

    public override void SetInfo(IUIInfoData? data)
    {
        WorldMapManager.Instance.SetWorldUIUXType(WorldUIUXType.NORMAL_MODE);
        // Comes before Refresh, because the layout step is skipped while the state is still HIDE.
        // When the state is already SHOW this call does nothing, and Refresh sets the layout.
        ShowAni(UILobbyState.SHOW);
        mLobbyani.Alive()?.SetTrigger("idle");
        Refresh();
        LogManager.SendOnce("A58_LobbyView");
        base.SetInfo(data);
    }

    public override bool OnKeyEscapeExcute()
    {
        UIManager.CallApplicationQuitDialog(cancelCallBack: null);
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    [Operation]
    public void BestStageGoing()
    {
        // Shared by the start button, the tutorial and EventStageReady, so all of them follow the
        // mode that Refresh read last.
        if (mMode == StageModeType.Challenge)
            OnChallengeClick();
        else
            OnBestStage();
    }

    /// <summary>Opens the next stage's ready window.</summary>
    public void OnBestStage() => GameStartCallBack(mMode, mBestStageIndex);

    public void OnChallengeClick()
    {
        // An expired season can't be entered: the player gets a question in place of the fade, and
        // only a confirmation asks the store for the new one.
        if (!Store.Challenge.CheckChallengeInfoExpire())
        {
            UIFade.FadeInOut(FadeState.ALPHA, OpenChallenge, duration: 0.4f, startDelay: 0, delayTillEnd: 0.5f);
            return;
        }

        UIWindowDialogCommon.BaseOpen(TextId.ChallengeOver, answer =>
        {
            // The new season refreshes this window through its event.
            if (answer == DialogButtonClickType.Confirm)
                Store.Challenge.ChallengeInfoExpireRefrsh();
        });
    }

    /// <summary>Asks whether the stage that was interrupted goes on.</summary>
    public void ShowCrashStageContinePopup() => UIWindowDialogCommon.BaseOpen(ResumeQuestion, answer =>
    {
        var interrupted = CrashPuzzleDataManager.Instance;
        if (answer != DialogButtonClickType.Confirm)
        {
            // Any answer but Confirm drops the stored stage, so it can't be resumed later.
            interrupted.ClearCrashInGameStageData();
            return;
        }

        // The way into the stage is handed over before the packet goes out, so that it is in place
        // when the start is answered.
        interrupted.SetChangeSceneEvent(mChangeStageSceneCallback);
        interrupted.SendPacketCrashStartStage();
    })?.IgnoreBackKey();

    public void ShowAni(UILobbyState state)
    {
        // Repeated events with the same state end here and don't set the animator's values again.
        if (state == mLobbyMode)
            return;

        // Stored before LobbyStepShowButton runs, which reads it: on the way out of HIDE the
        // layout would otherwise be held back once more.
        mLobbyMode = state;
        mLobbyani.SetIntegerEvent("show", (int)state);
        LobbyStepShowButton();
    }

    /// <summary>The game doesn't use it yet.</summary>
    public void OnChangeLoginScene() => UIFade.FadeInOut(FadeState.ALPHA, mChangeLoginSceneCallback, duration: 0.5f, startDelay: 0, delayTillEnd: 0.5f);

    [Operation]
    public void OnTutorialButtonClick() => mNaviGroup?.TutorialButtonClick(null);

    [Operation]
    public void OnMailClick() => LobbyShortcuts.ShortcutsUI(Shortcuts.MAIL);

    [Operation]
    public void OnShopClick() => ShopWindows.CreateShopUI();

    [Operation]
    public void OnBeginnerPackageClick() => UIManager.Instance.OpenModalWindow<UIWindowShopBeginnerPackage>();

    [Operation]
    public void OnGuildClick() => LobbyShortcuts.CreateGuildUI();

    [Operation]
    public void OnHideClick() => UIManager.Instance.OpenModalWindow<UIWindowLobbyUIOff>();

    [Operation]
    public void OnSocialClick() => UIWebviewWindow.OpenWebView(GameTableManager.Instance.ContentsConf?.noticeLink);

    /// <summary>
    /// Toggles the group. Without a group the pattern fails, so the call counts as closing and
    /// shows the icon for closed.
    /// </summary>
    [Operation]
    public void OnOptionClick() => ShowOptionGroup(isOpen: mOptionGroup is { Active: false });

    protected override void OnCreate()
    {
        base.OnCreate();
        // These listeners last until the window is destroyed, so badges, layout and stage data
        // follow events even while it is disabled. The two in OnEnable are heard only while it is
        // enabled.
        this.ListenUntilDestroyed<EventLobbyRefresh>(OnRefresh);
        this.ListenUntilDestroyed<EventLobbyAllBadge>(AllBadgeCheck);
        this.ListenUntilDestroyed<EventAttendBadge>(ShowOptionBadge);
        this.ListenUntilDestroyed<EventQuestBadge>(ShowOptionBadge);
        this.ListenUntilDestroyed<EventActorSpeciesBadge>(ShowOptionBadge);
        this.ListenUntilDestroyed<EventMailBadge>(ShowMailBadge);
        this.ListenUntilDestroyed<FreeItemGoldBadge>(ShowShopBadge);
        this.ListenUntilDestroyed<EventStageReady>(OnStageReady);
        this.ListenUntilDestroyed<UILobbyShowEvent>(OnLobbyShow);
        this.ListenUntilDestroyed<EventSkyGridientRefrsh>(OnSkyColor);
        this.ListenUntilDestroyed<EventBeginnerPackage>(ShowBeginnerPackage);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        this.ListenWhileEnabled<EventStoryShow>(OnStoryShow);
        this.ListenWhileEnabled<EventLocalMode>(OnLocalMode);
    }

    protected override void OnFrame()
    {
        if (mMode == StageModeType.Challenge)
            ShowChallengeTime();
        // Asked on every frame, since none of the events this window listens to tells of a change
        // in the offer.
        bool offersHeart = AdManager.Instance.OffersHeart;
        foreach (var mark in mHeartFreeMark)
            mark.SetActiveSelf(offersHeart);
    }

    /// <summary>Its frames only show things, so nothing waits for them.</summary>
    protected override double DueIn => double.PositiveInfinity;

    private void Refresh()
    {
        // Has to come first: ShowStartButton below draws from the mode and index that are filled
        // here.
        Store.Stages.GetBestStageInfo(out mMode, out mBestStageIndex);
        mEvnetGroup?.ShowEventData();
        mWorldGroup?.ShowWorldData();
        ShowBeginnerPackage(null);
        ShowOptionGroup(isOpen: false);
        ShowStartButton();
        LobbyStepShowButton();
        AllBadgeCheck(null);
    }

    private void GameStartCallBack(StageModeType mode, int stageIndex)
    {
        // The ready window isn't told the stage when it opens, so the choice is put into the store
        // beforehand.
        Store.Stages.SetLastSelectStage(mode, stageIndex);
        if (UIManager.Instance.OpenModalWindow<UIWindowStageReady>() is not { } ready)
            return;
        // The ready window receives the scene callback as it is now; a later SetChangeSceneEvent
        // doesn't reach a window already open.
        ready.SetStageEnterEvent(retry: false, mChangeStageSceneCallback);
        ready.SetStageCancelEvent(null);
    }

    private void OpenChallenge() => UIManager.Instance.OpenModalWindow<UIWindowStageChallenge>()?.SetChangeSceneEvent(mChangeStageSceneCallback);

    private void ShowStartButton()
    {
        mStartButtonAni.SetIntegerEvent("mode", (int)mMode);
        // The challenge shows the player's step from the store, because mBestStageIndex is then
        // only a place in the week; other modes turn the index into a stage number.
        int number = mMode == StageModeType.Challenge ? Store.Challenge.GetChallengeStep() : GameTableManager.ConvertStageNum(mBestStageIndex);
        mStageLabelGroup.SetText(UIUtils.GetCountComma(number));
        // No real remaining time equals this value, so the next frame in challenge mode writes the
        // countdown even if the seconds haven't moved.
        shownChallengeTime = long.MinValue;
    }

    private void ShowChallengeTime()
    {
        // The season's end minus the server's clock: an end at 5000 and a clock at 4400 leave 600.
        // The label is written only when this number changes, not on each frame.
        long seconds = Store.Challenge.GetChallengeEndTime() - TimeManager.Instance.GetCurrentServerTimeLong;
        if (seconds == shownChallengeTime)
            return;
        shownChallengeTime = seconds;
        mChallengeRemainTime.SetText(UIUtils.GetRemainTimeChallenge(seconds));
    }

    private void ShowOptionGroup(bool isOpen)
    {
        mOptionGroup.SetActiveSelf(isOpen);
        // Index 1 is the icon for an open group and index 0 the one for a closed group, in the
        // order of mOptionIcon.
        mOptionIcon.ShowGroupArrayObject(isOpen ? 1 : 0);
        // The sticker is opened only after its group has been made active above.
        if (isOpen)
            mOptionGroup?.Get<UILobbyOptionSticker>()?.Open();
    }

    /// <summary>A new layout shows the buttons. While they make way for the world, it waits until they come back.</summary>
    private void LobbyStepShowButton()
    {
        if (mLobbyMode == UILobbyState.HIDE)
            return;
        // ShowAni calls this again when the state changes, so a layout held back during HIDE is
        // caught up on when the buttons return.
        mLobbyani.SetIntegerEvent("step", UIUtils.IsNoticeLobbyOpen() ? FullLayout : ReducedLayout);
    }

    /// <summary>
    /// The event's data is only passed along and not read by the badge methods, so Refresh can call
    /// this with null.
    /// </summary>
    private void AllBadgeCheck(IEvent? data)
    {
        ShowOptionBadge(data);
        ShowMailBadge(data);
        ShowShopBadge(data);
        mEvnetGroup?.OnAllBadge();
    }

    /// <summary>
    /// One mark stands for three things behind the option button: attendance that is due, a quest
    /// badge or a free change of nickname. It goes out only when none of them holds.
    /// </summary>
    private void ShowOptionBadge(IEvent? data) =>
        mOptionGroupBadge.SetActiveSelf(LobbyGate.IsAttendanceDue || UIEvent.QuestBadge || Store.Player.IsNickNameChangeFree());

    private void ShowMailBadge(IEvent? data) => mMailButton?.SetAlarm(MailBadge.IsOn);

    private void ShowShopBadge(IEvent? data) => mShopBadge.SetActiveSelf(UIEvent.NormalShopFreeBadge);

    private void ShowBeginnerPackage(IEvent? data) => mBeginnerPackageGroup.SetActiveSelf(Store.BeginnerPackage.IsBeginnerPackageShowWidget());

    /// <summary>
    /// A full refresh also closes the option group, whatever the player had open.
    /// </summary>
    private void OnRefresh(IEvent? data) => Refresh();

    private void OnStageReady(IEvent? data) => BestStageGoing();

    private void OnLobbyShow(IEvent? data)
    {
        // The event carries the state as a plain number; data of another type is ignored and the
        // state stays as it is.
        if (data is IntEventData state)
            ShowAni((UILobbyState)state.mValue);
    }

    private void OnSkyColor(IEvent? data)
    {
        if (data is UISkyGridientChengeData sky)
            mSkyGridient.SetColor(sky.color);
    }

    private void OnStoryShow(IEvent? data)
    {
        if (data is not BoolEventData isOver)
            return;
        // Sets the alpha of the window's own panel along with its child panels: true shows them,
        // false hides them. The nodes stay active, so this window goes on hearing its events,
        // including the one that brings it back.
        foreach (var panel in mChildPanel.Append(mPanel))
            panel?.Alpha = isOver.mValue ? 1 : 0;
    }

    private void OnLocalMode(IEvent? data)
    {
        mEvnetGroup?.ShowEventData();
        AllBadgeCheck(data);
        LobbyStepShowButton();
    }

    [GallerySample]
    internal static void Sample() => OpenSample();

    [GallerySample("menu")]
    internal static void MenuSample() => OpenSample()?.OnOptionClick();

    private static UIWindowLobby? OpenSample()
    {
        // Set before the window opens, because SetInfo reads the best stage from the store while
        // opening.
        Store.Stages.SetFinalStage(StageSamples.Stage);
        return UIManager.Instance.OpenModalWindow<UIWindowLobby>();
    }
}
