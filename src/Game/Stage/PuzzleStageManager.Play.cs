using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Stage.Popups;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

/// <summary>What the board asks for while it is played, its touches, the clock, and items that act.</summary>
public sealed partial class PuzzleStageManager : IPuzzleStage
{
    private const double AddedMovesShown = 0.15;

    private Routine? mCountdownRoutine;

    /// <summary>Moves or seconds left.</summary>
    public int CurrentLimit { get; private set; }

    /// <summary>Whether touches go to the board.</summary>
    public bool CurrentlyHandleInput { get; private set; } = true;

    /// <summary>Whether an item waits for its target.</summary>
    public bool BoosterMode { get; private set; }

    public ISkillCastingInput? CurrentBoosterState { get; private set; }

    public bool TakesMoves => CurrentStageState == StageState.Started && CurrentlyHandleInput;

    StageTableBase IPuzzleStage.CurrentStage => CurrentStage!;

    /// <summary>Sets the state, for windows that pause the stage.</summary>
    public void OnChangeStageState(StageState stageState) => CurrentStageState = stageState;

    public bool IsEndGame() => CurrentStageState == StageState.Finished;

    public bool IsGoalsComplete() => CurrentPhaseBoard?.CurrentLevel is { } level && CurrentScore.CheckCollectGoalsComplete(level);

    /// <summary>Sets the moves or seconds that are left. The moves of the award bonus don't count as used.</summary>
    public void SetLimit(int limit)
    {
        limit = Math.Max(0, limit);
        if (CurrentPhaseBoard is { CurrentlyAwarding: false })
            Counts.UseLimitAdd(CurrentLimit - limit);
        CurrentLimit = limit;
        UpdateLimitText();
    }

    public void UpdateScore(int score)
    {
        CurrentScore.score += score;
        CurrentScreen?.SetScore(CurrentScore.score);
    }

    public void ShowCompliment() => CurrentScreen?.SetCompliment(CurrentScore.consecutiveMaxCombo);

    public void UpdateCompliment(int consecutiveCount) => CurrentScore.consecutiveMaxCombo = consecutiveCount;

    /// <summary>Gives moves or seconds beyond those of the stage.</summary>
    public void SkillAddTurn(int count, Action? finishCallBack) => Start(SkillAddTurnAction(count, finishCallBack));

    /// <summary>Whether an item may act now.</summary>
    public bool IsSkillActionAble() => CurrentLimit > 0 && !IsGoalsComplete() && CurrentPhaseBoard?.CurrentlyHandleInput == true;

    /// <param name="castingState">The item that is aimed, for <see cref="BoosterModeType.InputMode"/>.</param>
    public void OnChangedBoostMode(BoosterModeType boostMode, ISkillCastingInput? castingState = null)
    {
        switch (boostMode)
        {
            case BoosterModeType.InputMode:
                (BoosterMode, CurrentBoosterState) = (true, castingState);
                CurrentPhaseBoard?.OnBoosterInputMode(enable: true, castingState);
                break;
            case BoosterModeType.InputExit when BoosterMode:
                (BoosterMode, CurrentBoosterState) = (false, null);
                CurrentPhaseBoard?.OnBoosterInputMode(enable: false);
                break;
            case BoosterModeType.ActionMode:
                Stop(mCountdownRoutine);
                CurrentlyHandleInput = false;
                CurrentPhaseBoard?.OnBoosterActionMode(enable: true);
                break;
            case BoosterModeType.ActionExit:
                // Items say this too when they are made ready before a stage and put away after it.
                if (CurrentStageState is not (StageState.Idle or StageState.Finished))
                    StartCountdown();
                CurrentlyHandleInput = true;
                CurrentPhaseBoard?.OnBoosterActionMode(enable: false);
                break;
        }
    }

    public void OnPauseButtonPressed()
    {
        if (CurrentStageState != StageState.Started)
            return;

        CurrentStageState = StageState.Paused;
        if (UIManager.Instance.OpenModalWindow<UIStagePausePopup>() is { } popup)
            popup.OpenPopup(EndPause);
        else
            EndPause();
    }

    protected override void OnFrame()
    {
        if (!TakesMoves || CurrentPhaseBoard is not { } board)
            return;

        if (BoosterMode)
            board.HandleBoosterInput(CurrentBoosterState);
        else
            board.HandleInput();
    }

    /// <summary>Only touches need its frames.</summary>
    protected override double DueIn => double.PositiveInfinity;

    /// <summary>Goes on after a pause, unless the player has left the stage from there.</summary>
    private void EndPause()
    {
        if (CurrentStageState == StageState.Paused)
            CurrentStageState = StageState.Started;
    }

    /// <summary>Lets the clock of a timed stage run, beginning with a full second.</summary>
    private void StartCountdown()
    {
        Stop(mCountdownRoutine);
        if (CurrentStage?.limitType == LimitType.Time)
            mCountdownRoutine = Start(Countdown());
    }

    private IEnumerator<Wait> Countdown()
    {
        while (CurrentLimit > 0)
        {
            yield return 1;
            Counts.UseLimitAdd(1);
            CurrentLimit--;
            UpdateLimitText();
        }

        CheckEndGame();
    }

    private IEnumerator<Wait> SkillAddTurnAction(int count, Action? finishCallBack)
    {
        Counts.AdditionalLimitAdd(count);
        CurrentLimit += count;
        UpdateLimitText();
        yield return AddedMovesShown;
        finishCallBack?.Invoke();
    }

    private void UpdateLimitText() => CurrentScreen?.SetLimit(CurrentLimit);
}
