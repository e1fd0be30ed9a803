using Brambello.Engine.Time;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Messages;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Stage.Popups;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

/// <summary>How a stage goes on after each settled move: further, to the next board, won or lost.</summary>
public sealed partial class PuzzleStageManager
{
    private const double ResultDelay = 0.5;

    private Routine? mCheckGameRoutine;

    /// <summary>Continues that were bought in this try.</summary>
    public int ContinueCount { get; private set; }

    /// <summary>Starts the check after a move, in place of one that is still waiting.</summary>
    public void CheckEndGame()
    {
        if (CurrentStageState is StageState.Finished or StageState.PhaseTransStarted)
            return;

        StopCheckEndGame();
        if (CurrentPhaseBoard is { } board)
            mCheckGameRoutine = Start(CheckEndGameRoutine(board));
    }

    public void StopCheckEndGame() => Stop(mCheckGameRoutine);

    /// <summary>Ends the stage with a loss that no further moves can mend.</summary>
    public void LoseGame(float delay)
    {
        if (CurrentStageState == StageState.Finished)
            return;

        StopCheckEndGame();
        EndGame(isEndStage: true);
        Start(OpenLosePopupAsync(delay));
    }

    /// <param name="isEndStage">Whether the stage is over for good, so that no bought moves can continue it.</param>
    public void EndGame(bool isEndStage)
    {
        CurrentStageState = StageState.Finished;
        CurrentlyHandleInput = false;
        Stop(mOpenAwardRoutine);
        Stop(mCountdownRoutine);
        SoundManager.Instance.StopBgmSound();
        CurrentPhaseBoard?.OnEndGame(isEndStage);
    }

    /// <summary>Goes on when the player has paid for more moves or seconds.</summary>
    public void Continue()
    {
        CurrentlyHandleInput = true;
        ContinueCount++;
        if (CurrentPhaseBoard is not { } board)
            return;

        CurrentStageState = StageState.Started;
        if (GameTableManager.Instance.ContentsConf is { } conf)
        {
            CurrentLimit = CurrentStage?.limitType == LimitType.Time ? conf.continueExtraTime : conf.continueExtraTurn;
            Counts.BuyLimitAdd(CurrentLimit);
        }

        UpdateLimitText();
        StartCountdown();
        board.OnContinueGame();
        PlayMusic();
        CrashPuzzleDataManager.Instance.SaveCrashPuzzleStageData();
    }

    /// <summary>The board calls this when the bonus, in which the stage counted as paused, is over.</summary>
    void IPuzzleStage.OpenResultPopup(short result, Action? callback)
    {
        CurrentStageState = StageState.Finished;
        OpenResultPopup(isHome: false, result);
    }

    /// <param name="isHome">Whether to lead to the lobby rather than to another try.</param>
    /// <param name="result">A <see cref="StageResult"/>.</param>
    public void OpenResultPopup(bool isHome, short result)
    {
        long plays = CachingManager.Instance.GameCache.inventoryCache.heart.exp;
        if (plays is 1 or 2)
            LogManager.SendOnce(plays == 1 ? "A732_Exp1Win" : "A832_Exp2Win");
        int score = CurrentScore.score;
        int eventScore = mScoreAdd > 0 ? (int)MathF.Round((float)((long)score * mScoreAdd) * 0.01f) : 0;
        if (LastStageType == StageModeType.Normal)
            CachingManager.Instance.Stages.SetConsDefeat(result, LastSelectedStage);
        new StageEndMsg(LastStageType, isHome, LastSelectedStage, result, score, eventScore).Send();
    }

    /// <summary>Whether moves were left is decided at once; all else when the board has settled.</summary>
    private IEnumerator<Wait> CheckEndGameRoutine(PuzzleBoard board)
    {
        bool isTurnCountZero = CurrentLimit < 1;
        if (isTurnCountZero || IsGoalsComplete())
            CurrentStageState = StageState.Paused;

        yield return Wait.For(PuzzleYieldInstruction.WaitWhileTileMoving(board));
        yield return Wait.For(PuzzleYieldInstruction.WaitWhileRegenSync(board));
        yield return Wait.For(PuzzleYieldInstruction.WaitWhileApplyGravitySync(board));
        if (CurrentStageState is StageState.Finished or StageState.PhaseTransStarted)
            yield break;

        bool isComplete = IsGoalsComplete();
        if (isComplete && CurrentScroller?.IsLastPhase() == true)
        {
            // Who closes the game during the bonus has won all the same: the stage goes on with its end.
            CrashPuzzleDataManager.Instance.SaveCrashPuzzleStageData();
            EndGame(isEndStage: true);
            if (CurrentStage?.limitType == LimitType.Moves && !isTurnCountZero)
                mOpenAwardRoutine = Start(OpenAwardPopup());
            else
                Start(OpenWinPopupAsync(board));
        }
        else if (isTurnCountZero)
        {
            EndGame(isEndStage: false);
            Start(OpenNoMovesOrTimePopupAsync());
        }
        else if (isComplete)
        {
            Start(NextPhase(board));
        }
        else
        {
            CrashPuzzleDataManager.Instance.SaveCrashPuzzleStageData();
        }
    }

    private IEnumerator<Wait> OpenWinPopupAsync(PuzzleBoard board)
    {
        yield return Wait.For(PuzzleYieldInstruction.WaitWhileApplyGravitySync(board));
        yield return ResultDelay;
        OpenResultPopup(isHome: false, StageResult.Won);
    }

    private IEnumerator<Wait> OpenLosePopupAsync(float delay)
    {
        yield return Wait.For(PuzzleYieldInstruction.WaitWhileApplyGravitySync(CurrentPhaseBoard));
        yield return delay + ResultDelay;
        ContinueCount = GameTableManager.Instance.ContentsConf?.continueLimit ?? 0;
        OpenNoMovesOrTimePopup();
    }

    private IEnumerator<Wait> OpenNoMovesOrTimePopupAsync()
    {
        yield return ResultDelay;
        OpenNoMovesOrTimePopup();
    }

    private void OpenNoMovesOrTimePopup()
    {
        if (UIManager.Instance.OpenModalWindow<UIMissionContinuePopup>() is { } popup)
            popup.OpenPopup(ContinueCount);
        else
            OpenResultPopup(isHome: false, StageResult.Lost);
    }
}
