using Brambello.Engine.Hosting;
using Brambello.Game.Core.Messages;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Stage;
using Brambello.Game.Tables;

namespace Brambello.Game.Tools.Simulator;

/// <summary>
/// One play, in which the task is the board's stage. What the board asks for while its own code runs is only noted.
/// The next step decides when the board has come to rest, as the game's stage does.
/// </summary>
public sealed partial class PuzzleSimulateTask : IPuzzleStage
{
    private readonly PuzzleSimulateScreen simulateScreen = new();
    private BoardWatch watch = null!;
    private bool isCheckNoted;
    private int? notedResult;

    /// <summary>A stage with a clock charges nothing for a move, so they are counted apart from the limit.</summary>
    private int playerMoves;

    public StageState CurrentStageState
    {
        get;
        private set
        {
            field = value;
            IsHeld = false;
        }
    }

    /// <summary>Whether a person has paused it. Reshuffles and the award use the same state, but must come to an end.</summary>
    public bool IsHeld { get; private set; }

    public int CurrentLimit { get; set; }
    public bool AwardSpecialBlocks { get; set; } = true;
    public StageTableBase? CurrentStage { get; private set; }
    public StageMapTable CurrentMap { get; private set; }
    public GameState CurrentScore { get; } = new();
    public PuzzleBoard? CurrentPhaseBoard { get; private set; }
    public PuzzleBoardScroller? CurrentScroller { get; private set; }
    public IPuzzleScreen CurrentScreen => simulateScreen;

    /// <summary>How far the limit has fallen outside the award. Moves with specials are in it.</summary>
    public int CurrentPerformMove { get; set; }

    public int CurrentPerformBomb { get; set; }
    public int CurrentRegenCount { get; set; }
    public int ContinueRegenCount { get; private set; }

    public bool TakesMoves => CurrentStageState == StageState.Started;

    StageTableBase IPuzzleStage.CurrentStage => CurrentStage!;

    private bool IsOutOfMoves => CurrentLimit == 0 || playerMoves >= Math.Max(1, Host.CurrentConfig.mDefaultLimitCount);

    public bool IsEndGame() => CurrentStageState == StageState.Finished;

    public bool IsGoalsComplete() => CurrentPhaseBoard?.CurrentLevel is { } level && CurrentScore.CheckCollectGoalsComplete(level);

    public void CheckEndGame() => isCheckNoted |= CurrentStageState is not (StageState.Finished or StageState.PhaseTransStarted);

    public void StopCheckEndGame() => isCheckNoted = false;

    public void LoseGame(float delay)
    {
        if (!IsEndGame())
            notedResult ??= StageResult.Lost;
    }

    public void OpenResultPopup(short result, Action? callback) => notedResult ??= result;

    public void SetLimit(int limit)
    {
        limit = Math.Max(0, limit);
        if (CurrentPhaseBoard is { CurrentlyAwarding: false })
            CurrentPerformMove += Math.Max(0, CurrentLimit - limit);
        CurrentLimit = limit;
    }

    public void UpdateScore(int score)
    {
        CurrentScore.score += score;
        simulateScreen.SetScore(CurrentScore.score);
    }

    public int UpdateBonusScore(int turnCount)
    {
        int bonus = PuzzleCoreExtensions.CalcStageClearBonusScore(GameTableManager.Instance.SystemConf, turnCount);
        UpdateScore(bonus);
        return bonus;
    }

    public void ShowCompliment()
    {
        var tables = GameTableManager.Instance;
        UpdateScore(tables.GetComplimentTypeByScore(tables.GetComplimentTypeByCount(CurrentScore.consecutiveMaxCombo)));
    }

    public void UpdateCompliment(int consecutiveCount) => CurrentScore.consecutiveMaxCombo = consecutiveCount;

    public void SuggestedMatch() => ContinueRegenCount = 0;

    public void StartRegenLevel()
    {
        if (CurrentStageState != StageState.Started || CurrentPhaseBoard is not { IsLevelRegening: false } board || !board.IsNeedRegenLevel())
            return;

        CurrentStageState = StageState.Paused;
        if (ContinueRegenCount >= Host.CurrentConfig.mRegenLimitCount)
        {
            board.LoseStage(delay: 0);
            return;
        }

        board.OnStartRegenLevel(EndRegenLevel, isBooster: false, effect: 0);
        CurrentRegenCount++;
        ContinueRegenCount++;
    }

    /// <summary>Pauses the play, or lets it go on.</summary>
    public void OnChangeStageState(StageState state)
    {
        // The award uses the limit up, which a started play would take for a loss.
        bool isAwarding = CurrentPhaseBoard is { CurrentlyAwarding: true };
        CurrentStageState = isAwarding && state == StageState.Started ? StageState.Paused : state;
        IsHeld = state == StageState.Paused;
        if (state != StageState.Started || CurrentPhaseBoard is not { } board)
            return;

        watch.Restart();
        // A dead board asks for its reshuffle only once, and the pause may have refused it.
        board.CurrentSuggest?.StartSuggestedMatch(delay: 0);
    }

    private void ResetCounts() => playerMoves = CurrentPerformMove = CurrentPerformBomb = CurrentRegenCount = ContinueRegenCount = 0;

    private void StartGame()
    {
        var scroller = CurrentScroller!;
        isCheckNoted = false;
        notedResult = null;
        watch.Restart();

        CurrentScore.Reset();
        CurrentPhaseBoard = scroller.GetCurPhaseBoard();
        CurrentScore.InitLevel(scroller);
        simulateScreen.InitLevel(CurrentStage!, CurrentMap, scroller.GetPhaseTotalGoalList());
        UpdateScore(0);

        scroller.StartPhase(() =>
        {
            StartPhase();
            CurrentPhaseBoard?.OnStartGame();
        });
    }

    private void StartPhase()
    {
        CurrentPhaseBoard = CurrentScroller?.GetCurPhaseBoard();
        if (CurrentPhaseBoard is not { } board)
            return;
        board.OnStartPhase(CurrentScroller!.CurrentPhaseNum);
        CurrentStageState = StageState.Started;
    }

    private void Step()
    {
        if (IsHeld || CurrentPhaseBoard is not { } board)
            return;

        watch.Look(board);
        if (watch.IsOverdue)
        {
            int play = CurrentAnalytics.mTotalStageLoopCount + 1;
            Log.Error($"Stage {LastSelectedStage}, play {play}: the board did not come to rest with a move in {BoardWatch.Patience} seconds.");
            Finish(StageResult.Lost);
        }
        else if (watch.IsAtRest)
            Act(board);
    }

    /// <summary>The board charges a move when it begins, so the end is decided before the next move is chosen.</summary>
    private void Act(PuzzleBoard board)
    {
        if (notedResult is { } result)
        {
            Finish(result);
            return;
        }

        if (CurrentStageState != StageState.Started)
            return;

        bool isComplete = isCheckNoted && IsGoalsComplete();
        isCheckNoted = false;
        if (isComplete && CurrentScroller!.IsLastPhase())
            Win(board);
        else if (IsOutOfMoves)
            Finish(StageResult.Lost);
        else if (isComplete)
            NextPhase(board);
        else if (Host.Player.Play(board))
        {
            playerMoves++;
            watch.Restart();
        }
    }

    private void Win(PuzzleBoard board)
    {
        if (CurrentStage!.limitType == LimitType.Moves && AwardSpecialBlocks && CurrentLimit > 0)
            OnStageAwarding(board);
        else
            Finish(StageResult.Won);
    }

    private void OnStageAwarding(PuzzleBoard board)
    {
        EndGame(isEndStage: true);
        CurrentStageState = StageState.Paused;
        CurrentAnalytics.OnStartAwardSpecial();
        watch.Restart();
        board.AwardSpecialBlocks();
    }

    private void NextPhase(PuzzleBoard board)
    {
        ContinueRegenCount = 0;
        CurrentStageState = StageState.PhaseTransStarted;
        watch.Restart();
        board.OnEndPhase();
        CurrentScroller!.NextPhase(() =>
        {
            CurrentStageState = StageState.PhaseTransFinished;
            watch.Restart();
            StartPhase();
        });
    }

    private void EndRegenLevel()
    {
        CurrentPhaseBoard?.OnEndRegenLevel();
        if (CurrentStageState == StageState.Paused)
            CurrentStageState = StageState.Started;
    }

    private void Finish(int result)
    {
        EndGame(isEndStage: true);
        OnGameResult(result);
    }

    private void EndGame(bool isEndStage)
    {
        CurrentStageState = StageState.Finished;
        EndCharSkill();
        CurrentPhaseBoard?.OnEndGame(isEndStage);
    }
}
