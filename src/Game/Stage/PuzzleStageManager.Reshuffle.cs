using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Stage.Popups;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

/// <summary>Gives the board new colours when no move is left, unless that was of no use several times in a row.</summary>
public sealed partial class PuzzleStageManager
{
    /// <summary>Seconds for which the player sees the board at rest.</summary>
    private const float RegenDelay = 1;

    /// <summary>Reshuffles in a row.</summary>
    public int ContinueRegenCount { get; private set; }

    public void SuggestedMatch() => ContinueRegenCount = 0;

    public void StartRegenLevel()
    {
        if (CurrentStageState != StageState.Started || CurrentPhaseBoard is not { IsLevelRegening: false } board)
            return;

        CurrentStageState = StageState.Paused;
        if (ContinueRegenCount >= GameTableManager.Instance.SystemConf?.regenLimitCount)
            board.LoseStage(delay: 0);
        else
            Start(RegenLevelRoutine(board));
    }

    private IEnumerator<Wait> RegenLevelRoutine(PuzzleBoard board)
    {
        float waited = 0;
        yield return Wait.For(PuzzleYieldInstruction.WaitWhileApplyGravitySync(board, seconds => waited = seconds));
        if (waited < RegenDelay)
            yield return RegenDelay - waited;
        if (CurrentStageState != StageState.Paused)
            yield break;

        if (board.IsNeedRegenLevel() && UIManager.Instance.OpenModalWindow<UIRegenLevelPopup>() is { } popup)
        {
            ContinueRegenCount++;
            popup.OpenPopup(() => board.OnStartRegenLevel(EndRegenLevel, isBooster: false, effect: 0), closeCallback: null);
        }
        else
        {
            CurrentStageState = StageState.Started;
        }
    }

    private void EndRegenLevel()
    {
        UIManager.Instance.FindUIWindow<UIRegenLevelPopup>(active: false)?.CloseTrigger();
        CurrentPhaseBoard?.OnEndRegenLevel();
        if (CurrentStageState == StageState.Paused)
            CurrentStageState = StageState.Started;
    }
}
