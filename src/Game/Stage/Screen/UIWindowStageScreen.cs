/*
 * Shows the state of a stage around its board and passes button presses on to PuzzleStageManager.
 * InitLevel has to run first for each stage: it sets the mode, from which the frame, the score bar
 * and the stage number are chosen, and rebuilds the goal elements. After that the stage pushes in
 * new values through SetScore, SetLimit, SetPhase and UpdateGoals. The list of goal elements is
 * shared by these calls, and each change of score or goals judges afresh whether the stage is won.
 * ShowStageFinishFrame covers the board at the end and reports when the fade is over.
 */
using System.Globalization;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Tweens;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Ads;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Stage.Skills;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Stage.Screen;

/// <summary>
/// What stands around the board: goals, limit, score, phases, and Bramble, who watches. The scene of a stage holds it from the start; the stage
/// and its boards tell it what to show.
/// </summary>
public sealed class UIWindowStageScreen : UIBaseWindow, IPuzzleScreen
{
    private const string GoalTemplate = "stage_mission_element";

    private readonly List<UIGoalElement> goals = [];

    public Label? mStageNum;

    /// <summary>By mode of play: what only that mode shows, its score, and what covers its board at the end.</summary>
    public List<Node> mGroup = [], mFrameObjs = [];
    public List<UIScoreProgressBar> mProgressBarArray = [];

    public Table? mMissionGroup;
    public UILimitElement? mMoveLimit;
    public UIStagePhase? mPhase;
    public Node? mAwardSpecialSkipBtnObj;

    /// <summary>Fades in over the board, below this window.</summary>
    public Panel? mStageFinishFrameObj;

    public UIPuzzleCompliment? mCompliment;
    public UIExpressionAniEvent? mExpression;
    public UIGoalPanel? mGoalPanel;
    public List<UIStageItem> mItems = [];

    private StageModeType mStageMod = StageModeType.Normal;
    private UIScoreProgressBar? mCurScoreProgress;

    /// <summary>
    /// The place of the mode in the lists by mode, which start at 0, so a mode with the value 1
    /// takes the first entry.
    /// </summary>
    private int ModeIndex => (int)mStageMod - 1;

    /// <summary>Prepares a window that belongs to the scene, and ends with it.</summary>
    protected override void OnFirstFrame()
    {
        isSelfDestroy = false;
        base.OnFirstFrame();
    }

    /// <summary>A player who was away finds the stage as he left it.</summary>
    protected override void OnPause(bool paused)
    {
        if (paused)
            return;

        var ads = AdManager.Instance;
        // Coming back opens the pause as if its button were pressed, except in a tutorial or when
        // an ad had caused the absence.
        if (!TutorialManager.Instance.IsTutorialPlay() && !ads.IsApplicationPauseByAd)
            OnPauseClick();
        // Stands after the check, which has to read the ad state as the absence left it, and runs
        // whether or not the pause was opened.
        ads.ResetRewardedAdFlag();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnPauseClick();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    [Operation]
    public void OnPauseClick() => PuzzleStageManager.Instance.OnPauseButtonPressed();

    [Operation]
    public void OnAwardSkipClick() => PuzzleStageManager.Instance.OnAwardSkipButtonPressed();

    /// <summary>
    /// The parameter hides the field of the same name, so in here the list of elements is reached
    /// only through other methods such as FillGoals.
    /// </summary>
    public void InitLevel(StageTableBase stage, StageMapTable mapTable, IReadOnlyList<Goal> goals)
    {
        // Has to come first, because ModeIndex and GetStageNumber both read this field.
        mStageMod = stage is SpecialStageTable ? StageModeType.Challenge : StageModeType.Normal;
        TakePlace();
        mGroup.ShowGroupArrayObject(ModeIndex);
        // UIStageFrame listens for this and shows the entry with the same index in its own list.
        UIEvent.Invoke<EventStageFrameMode>(new IntEventData(ModeIndex));
        ShowStageFinishFrame(isShow: false, callback: null);
        ShowAwardSpecialSkipBtn(false);

        // A mode without a bar of its own gets null, and the score then reaches the goals alone.
        mCurScoreProgress = mProgressBarArray.IsInOfRange(ModeIndex) ? mProgressBarArray[ModeIndex] : null;
        mCurScoreProgress?.InitScoreProgressBar(stage);
        // Follows the bar's setup, which has just switched its parts and stars on. A count from 0
        // to 0 has no length, so it goes straight to showing 0. The elements of the stage before
        // are still listed here; FillGoals replaces them below.
        SetScore(0);
        // Comes before SetPhase, which goes by the count stored here. With one board or no map ids
        // the count is below 2 and no phase is marked.
        mPhase?.InitPhase(mapTable.mapId?.Length ?? 0);
        SetPhase(1);
        mStageNum.SetText(GetStageNumber(stage).ToString(CultureInfo.InvariantCulture));
        SceneWorld.Find<StageBackdrop>()?.Show(GetStageNumber(stage));
        FillGoals(goals);
        FillItems();
        mGoalPanel ??= SceneWorld.Find<UIGoalPanel>();
        mGoalPanel?.Initialize();

        mCompliment?.StopAnimation();
        // Grows with the stage's limit, and is 0 without the system configuration.
        if (mExpression is not null)
            mExpression.mIdeleBad = stage.limitValue * (GameTableManager.Instance.SystemConf?.quilletTurnA ?? 0);
        mMoveLimit?.SetLimitType(stage.limitType);
        SetLimit(stage.limitValue);
        AdManager.Instance.ResetRewardedAdFlag();
    }

    public void SetLimit(int amount)
    {
        mMoveLimit?.SetLimit(amount);
        mExpression?.SetLimitCountAni();
    }

    public void SetPhase(int phaseNum) => mPhase?.SetCurrentPhase(phaseNum);

    /// <summary>
    /// The bar counts up over several frames, but the goals get the new score at once, so the stage
    /// can be marked as won while the number is still rising.
    /// </summary>
    public void SetScore(int score)
    {
        mCurScoreProgress?.UpdateScore(score);
        foreach (var goal in goals)
            goal.UpdateScore(score);
        ShowWhetherWon();
    }

    /// <summary>
    /// False also when there is no goal panel to attach the piece to.
    /// </summary>
    public bool SetGoalElement(Tile tile) => mGoalPanel?.AttachGoalElement(tile) ?? false;

    public bool SetGoalElementForBlockTarget(Tile tile, IGoalMissionTile goalMissionTile, bool isLastCollect, float delay) =>
        mGoalPanel?.AttachGoalElementForBlockTarget(tile, goalMissionTile, isLastCollect, delay) ?? false;

    /// <summary>
    /// Turns the count into a grade, which then decides the quest entry, the praise, the expression
    /// and the extra points. A count that earns no grade leaves all of these out. The points are
    /// handed to PuzzleStageManager, not to the bar here.
    /// </summary>
    public void SetCompliment(int consecutiveCount)
    {
        var tables = GameTableManager.Instance;
        var grade = tables.GetComplimentTypeByCount(consecutiveCount);
        if (grade == ComplimentType.None)
            return;

        QuestManager.Instance.AddCeremonyData((int)grade);
        mCompliment?.PlayAnimation(grade);
        mExpression?.ExpressionCompliment(grade);
        PuzzleStageManager.Instance.UpdateScore(tables.GetComplimentTypeByScore(grade));
    }

    public void UpdateGoals(GameState state)
    {
        foreach (var goal in goals)
            goal.UpdateGoal(state);
        ShowWhetherWon();
    }

    /// <summary>
    /// Null when no goal on show collects this.
    /// </summary>
    public IGoalElement? GetGoalElement(int collect) => goals.Find(goal => goal.IsGoalCollect(collect));

    public void ShowAwardSpecialSkipBtn(bool isShow)
    {
        if (mAwardSpecialSkipBtnObj is null)
            return;

        if (isShow)
            UIEvent.SendExpression(ExpressionAni.REWARD);
        mAwardSpecialSkipBtnObj.Active = isShow;
    }

    /// <summary>
    /// The callback is handed to the fade's tween and runs when that finishes. Hiding the frame
    /// starts no fade and ignores the callback.
    /// </summary>
    public void ShowStageFinishFrame(bool isShow, Action? callback)
    {
        if (mStageFinishFrameObj is not { } frame)
            return;

        frame.Node.Active = isShow;
        // Lifts this window just above the frame, so that the fade covers the board but not the
        // goals and score: a frame at 20 puts the window at 21. Hiding puts it back to 1.
        if (mPanel is not null)
            mPanel.SortingOrder = isShow ? frame.SortingOrder + 1 : 1;
        if (!isShow)
            return;

        mFrameObjs.ShowGroupArrayObject(ModeIndex);
        if (frame.Get<AlphaTween>() is not { } tween)
            return;
        tween.Restart();
        tween.FinishedOnce = callback;
    }

    /// <summary>The goals are those of all boards, so the last one decides the stage.</summary>
    private void ShowWhetherWon() => mMoveLimit?.IsWon = goals.Count > 0 && goals.TrueForAll(static goal => goal.IsCompleted);

    /// <summary>Shows the window again. A change of stage hides all windows, and nobody opens this one.</summary>
    private void TakePlace()
    {
        mDepthSetting = false;
        Node.Active = true;
        OnCreateUIStart();
    }

    /// <summary>
    /// A challenge is numbered by the player's cached step, not by its row, so the mode must be set
    /// before this is called.
    /// </summary>
    private int GetStageNumber(StageTableBase stage) =>
        mStageMod == StageModeType.Challenge ? CachingManager.Instance.Challenge.GetChallengeStep() : GameTableManager.ConvertStageNum(stage.index);

    private void FillItems()
    {
        var items = GameTableManager.Instance.GetIngameSkillItemInfos();
        for (int i = 0; i < mItems.Count; i++)
        {
            // Slots without an item are hidden: with two items and three slots, the third goes.
            // Items beyond the last slot are not shown.
            mItems[i].Node.Active = i < items.Count;
            if (i < items.Count)
                mItems[i].Set(items[i]);
        }
    }

    private void FillGoals(IReadOnlyList<Goal> wanted)
    {
        // The old elements go even when there is no table to fill, because SetScore and
        // UpdateGoals walk this list and must not meet destroyed ones.
        foreach (var goal in goals)
            goal.Node.DestroyNow();
        goals.Clear();
        if (mMissionGroup is null)
            return;

        foreach (var goal in wanted)
        {
            // A goal whose element can't be built stays out of the list, and so out of the check
            // for a win.
            if (SceneWorld.Builder.Build(GoalTemplate, mMissionGroup.Node)?.Get<UIGoalElement>() is not { } element)
                continue;
            element.Fill(goal);
            goals.Add(element);
        }

        mMissionGroup.Reposition();
        mMissionGroup.Get<UIAdjustSize>()?.Refresh();
        // Judged again because the list is new. An empty list doesn't count as won, although
        // TrueForAll alone would say so.
        ShowWhetherWon();
    }

    [GallerySample(Seconds = 2)]
    internal static void Sample()
    {
        var screen = UIManager.Instance.OpenModalWindow<UIWindowStageScreen>();
        screen?.InitLevel(StageSamples.Row(), StageSamples.Map(), StageSamples.Goals());
        screen?.SetScore(12480);
    }

    [GallerySample("bonus")]
    internal static void BonusSample()
    {
        var screen = UIManager.Instance.OpenModalWindow<UIWindowStageScreen>();
        screen?.InitLevel(StageSamples.Row(), StageSamples.Map(), StageSamples.Goals());
        // Has to follow InitLevel, which hides the button.
        screen?.ShowAwardSpecialSkipBtn(isShow: true);
    }

    [GallerySample("phases")]
    internal static void PhasesSample()
    {
        const short Stage = StageSamples.BossStage;
        var screen = UIManager.Instance.OpenModalWindow<UIWindowStageScreen>();
        screen?.InitLevel(StageSamples.Row(Stage), StageSamples.Map(Stage), [.. StageSamples.Goals(Stage), .. StageSamples.Goals(10002)]);
        // Replaces the count taken from the sample map, so that three marks are shown. SetPhase(2)
        // then marks the first as complete and the second as current.
        screen?.mPhase?.InitPhase(3);
        screen?.SetPhase(2);
        screen?.mCompliment?.PlayAnimation(Enum.GetValues<ComplimentType>().Max());
    }
}
