using System.Globalization;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Messages;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Stage.Popups;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Stage;

/// <summary>
/// Plays one stage, from the ready window to its result: it holds the limit and the score, hands touches to the board, and decides after every
/// settled move how it goes on. This file begins and ends stages; <c>docs/stage.md</c> tells what the others do.
/// </summary>
public sealed partial class PuzzleStageManager : MonoSingleton<PuzzleStageManager>
{
    private const float FadeInTime = 0.3f;

    /// <summary>The window around the board, as long as the stage's scene is there.</summary>
    private IPuzzleScreen? mScreen;

    /// <summary>Charges for the stage that is about to begin, or for the new try; null when that is done.</summary>
    private IMessage? payment;

    /// <summary>Whether hearts were free when the player asked for the stage. For this one they stay so, though that may end before it begins.</summary>
    public bool HasFreeHeart { get; set; }

    /// <summary>The stage that is chosen to be played.</summary>
    public short LastSelectedStage { get; set; } = 1;

    public StageModeType LastStageType { get; set; } = StageModeType.Normal;

    /// <summary>Items that were ticked before the stage and have yet to act.</summary>
    public List<int> StageStartUseItemList { get; set; } = [];

    /// <summary>An ad has paid for a special that is not on the board yet.</summary>
    public bool OwesAdSpecial { get; private set; }

    /// <summary>The player's step in the booster event while its specials are not on the board yet, else 0.</summary>
    public int StreakStep { get; set; }

    public StageState CurrentStageState { get; private set; }

    /// <summary>Null between stages.</summary>
    public StageTableBase? CurrentStage { get; private set; }

    public StageMapTable CurrentMap { get; private set; }

    public GameState CurrentScore { get; private set; } = new();

    public PuzzleBoard? CurrentPhaseBoard { get => field.Alive(); private set; }

    public PuzzleBoardScroller? CurrentScroller { get => field.Alive(); private set; }

    public IPuzzleScreen? CurrentScreen { get; private set; }

    private static LogValue Counts => LogManager.GetLogValue();

    /// <summary>Whether the stage goes on where it was interrupted.</summary>
    private static bool IsResumed => CrashPuzzleDataManager.Instance.IsCrashContinueStatus();

    public void Initialize()
    {
        PuzzleConfiguration.Load();
        Run.Set<PuzzleServices>(new StagePuzzleServices());
    }

    /// <summary>A stage is paid for when it begins, and not when the player asks for it: a game that ends in between has spent nothing.</summary>
    public void PayWhenBegun(List<int> items, IMessage payment)
    {
        CrashPuzzleDataManager.Instance.EndCrashContinue();
        StageStartUseItemList = items;
        this.payment = payment;
    }

    /// <summary>Begins the stage when its scene is there.</summary>
    public void OnEnterScene()
    {
        CurrentScore = new();
        mScreen = SceneWorld.Find<IPuzzleScreen>();
        TryBegin(BeginStage);
    }

    /// <summary>Ends the play that still runs, behind a covered screen.</summary>
    public void OnStageEnd()
    {
        if (CurrentStageState != StageState.Finished)
            EndGame(isEndStage: true);
        CurrentStageState = StageState.Idle;
        StopAll();
        CrashPuzzleDataManager.Instance.EndCrashContinue();
        CurrentScreen = null;
        CurrentPhaseBoard = null;
        CurrentScroller?.RemoveAllBoards();
        CurrentScroller = null;
        PuzzleCamera.OnStageEnd();
        UIManager.Instance.QuitDialogLocked = false;
    }

    /// <summary>Drops all references to the scene.</summary>
    public void OnExitScene()
    {
        mScreen = null;
        payment = null;
        CurrentStage = null;
        CurrentBoosterState = null;
        CurrentPhaseBoard = null;
        CurrentScroller = null;
        CurrentScore = new();
    }

    /// <summary>Begins the stage that the result window chose, in the scene that is there.</summary>
    public void OnNextStageStart()
    {
        SoundManager.Instance.StopBgmSound();
        OnStageEnd();
        CachingManager.Instance.Stages.GetLastSelectStage(out var mode, out short stage);
        (LastStageType, LastSelectedStage) = (mode, stage);
        Start(BeginBehindFade(BeginStage));
    }

    /// <summary>Begins the same stage again.</summary>
    public void RestartGame()
    {
        StopAll();
        EndGame(isEndStage: true);
        TutorialManager.Instance.TutorialStepStop();
        CrashPuzzleDataManager.Instance.EndCrashContinue();
        ContinueCount = ContinueRegenCount = 0;
        if (CurrentStage is { } stage)
            CurrentLimit = stage.limitValue;
        CurrentScroller?.ResetBoards();
        Start(BeginBehindFade(BeginAgain));
    }

    /// <summary>Returns the scores that the stage's stars ask for.</summary>
    public int[]? GetStarScore() => GameTableManager.Instance.GetStageTable(LastStageType, LastSelectedStage)?.starScore;

    private IEnumerator<Wait> BeginBehindFade(Func<bool> begin)
    {
        yield return Wait.For(ResourcesManager.UnloadUnusedAssets(GCCollect: true));
        if (TryBegin(begin))
            UIFade.FadeIn(FadeInTime, delayStart: 0, delayTillEnd: 0);
    }

    /// <summary>Begins a stage. One that can't begin leads back to the lobby.</summary>
    private bool TryBegin(Func<bool> begin)
    {
        try
        {
            if (begin())
                return true;
            bool isKnown = GameTableManager.Instance.GetStageTable(LastStageType, LastSelectedStage) is not null;
            Log.Error($"Stage {LastSelectedStage} can't begin: {(isKnown ? "its level or a part of the scene" : "its row in the stage tables")} is missing.");
        }
        catch (Exception e)
        {
            Log.Exception(e);
            LogManager.Send("C03_StageReadyCrash", new() { ["StageID"] = new(TypeCode.String, LastSelectedStage.ToString(CultureInfo.InvariantCulture)) });
        }

        CrashPuzzleDataManager.Instance.ClearCrashInGameStageData();
        GameSceneManager.Instance.GamePlayEnd();
        return false;
    }

    /// <summary>Creates the boards of the chosen stage. The reports on the way show how far new players come.</summary>
    private bool BeginStage()
    {
        if (GameTableManager.Instance.GetStageTable(LastStageType, LastSelectedStage) is not { } stage)
            return false;

        LogManager.SendOnce("A711_stage");
        if (GameTableManager.GetNullableData<StageMapTable>(stage.stage) is not { mapId.Length: > 0 } map)
            return false;

        LogManager.SendOnce("A712_stageMap");
        if ((CurrentScreen = mScreen) is null)
            return false;

        LogManager.SendOnce("A713_puzzleUi");
        if ((CurrentScroller = SceneWorld.Find<PuzzleBoardScroller>()) is not { } scroller)
            return false;

        LogManager.SendOnce("A714_phaseScroll");
        PuzzleCamera.OnStageStart();
        LogManager.SendOnce("A715_cam");
        ContinueCount = ContinueRegenCount = 0;
        (CurrentStage, CurrentMap) = (stage, map);
        LogManager.SendOnce("A716_continue");
        CurrentLimit = stage.limitValue;
        LogManager.SendOnce("A717_limitSet");
        CurrentScore.SetBoardScroller(scroller);
        LogManager.SendOnce("A718_phaseBoardScore");
        if (!scroller.CreateBoards(this))
            return false;

        LogManager.SendOnce("A719_phaseBoardGen");

        var goals = ShowStage(stage, scroller);
        if (IsResumed)
        {
            LoadCrashStageDataFromCache(scroller);
            StartGame();
        }
        else
        {
            AnnounceGoals(goals);
        }

        LogManager.SendOnce("A725_missionPopup");
        UIManager.Instance.QuitDialogLocked = true;
        return true;
    }

    private bool BeginAgain()
    {
        if (CurrentStage is not { } stage || CurrentScroller is not { } scroller)
            return false;
        AnnounceGoals(ShowStage(stage, scroller));
        return true;
    }

    /// <summary>Takes over the new boards, and returns their goals.</summary>
    private List<Goal> ShowStage(StageTableBase stage, PuzzleBoardScroller scroller)
    {
        CurrentScore.Reset();
        LogManager.SendOnce("A721_gameInfoInit");
        CurrentPhaseBoard = scroller.GetCurPhaseBoard();
        LogManager.SendOnce("A722_phaseSet");
        CurrentScore.InitLevel(scroller);
        LogManager.SendOnce("A723_missionInit");

        List<Goal> goals = [.. scroller.GetPhaseTotalGoalList()];
        if (ReachScoreGoal.Highest(scroller.PuzzleBoards.Select(static board => board.CurrentLevel)) is { } scoreGoal)
            goals.Add(scoreGoal);

        CurrentScreen?.InitLevel(stage, CurrentMap, goals);
        UpdateScore(0);
        // Every change of stage hides all windows.
        UIManager.Instance.OpenModalWindow<UIWindowStageText>();
        LogManager.SendOnce("A724_puzzleScreen");

        return goals;
    }

    private void AnnounceGoals(List<Goal> goals)
    {
        if (UIManager.Instance.OpenModalWindow<UIMissionAlarmPopup>() is { } popup)
            popup.OpenPopup(CurrentMap.bossStage, goals, StartGame);
        else
            StartGame();
    }

    private void LoadCrashStageDataFromCache(PuzzleBoardScroller scroller)
    {
        var saved = CrashPuzzleDataManager.Instance.mStageCachingFile.mCrashPuzzleCache;
        ContinueCount = saved.ContinueCount;
        ContinueRegenCount = saved.ContinueRegenCount;
        CurrentLimit = saved.CurrentLimit;
        (StageStartUseItemList, OwesAdSpecial, StreakStep) = (saved.startItems, saved.owesAdSpecial, saved.streakStep);
        scroller.CurrentPhaseNum = saved.CurrentPhaseNum;
        CurrentScore.LoadCrashGameStateDataFromCache(saved.CurrentScore);
        UpdateLimitText();
        if (CurrentScreen is not { } screen)
            return;

        screen.UpdateGoals(CurrentScore);
        screen.SetScore(CurrentScore.score);
        screen.SetPhase(saved.CurrentPhaseNum);
    }

    private void PlayMusic()
    {
        int music = CurrentStage.GetBgmSound();
        if (music != 0)
            SoundManager.Instance.PlaySound(music);
    }
}
