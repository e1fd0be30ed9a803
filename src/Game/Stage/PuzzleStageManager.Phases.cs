using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Stage.Popups;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

/// <summary>The way to the next board, and the bonus for the moves that are left after the last one.</summary>
public sealed partial class PuzzleStageManager
{
    private const double LastLook = 1.5, AwardDelay = 1;

    private Routine? mOpenAwardRoutine;

    public int UpdateBonusScore(int turnCount)
    {
        int bonus = PuzzleCoreExtensions.CalcStageClearBonusScore(GameTableManager.Instance.SystemConf, turnCount);
        UpdateScore(bonus);
        return bonus;
    }

    /// <summary>Skips the bonus: all moves that are left become specials at once.</summary>
    public void OnAwardSkipButtonPressed()
    {
        if (CurrentPhaseBoard is not { CurrentlyAwarding: true } board || CurrentScreen is not { } screen)
            return;
        screen.ShowAwardSpecialSkipBtn(false);
        screen.ShowStageFinishFrame(isShow: true, () => board.AddPBCondition(PBCondiType.AwardSkiped));
    }

    private IEnumerator<Wait> NextPhase(PuzzleBoard board)
    {
        ContinueRegenCount = 0;
        CurrentStageState = StageState.PhaseTransStarted;
        yield return Wait.For(PuzzleYieldInstruction.WaitWhileApplyGravitySync(board));
        board.OnEndPhase();
        yield return LastLook;
        CurrentScroller?.NextPhase(OnNextPhase);
    }

    private void OnNextPhase()
    {
        CurrentStageState = StageState.PhaseTransFinished;
        CurrentPhaseBoard = CurrentScroller?.GetCurPhaseBoard();
        if (CurrentPhaseBoard is not { } board)
            return;

        int phase = CurrentScroller!.CurrentPhaseNum;
        board.OnStartPhase(phase);
        CurrentScreen?.SetPhase(phase);
        CurrentStageState = StageState.Started;
        CrashPuzzleDataManager.Instance.SaveCrashPuzzleStageData();
        // The time went on and may have run out, when nobody could notice.
        if (CurrentLimit <= 0)
            CheckEndGame();
    }

    private IEnumerator<Wait> OpenAwardPopup()
    {
        CurrentStageState = StageState.Paused;
        yield return AwardDelay;
        SoundManager.Instance.StopBgmSound();
        if (UIManager.Instance.FindUIWindow<UIStageAwardPopup>(active: true) is not null)
            yield break;

        if (UIManager.Instance.OpenModalWindow<UIStageAwardPopup>() is { } popup)
            popup.OpenPopup(StartAward);
        else
            StartAward();
    }

    private void StartAward() => CurrentPhaseBoard?.AwardSpecialBlocks();
}
