using Brambello.Game.Core;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

public enum StageState { Idle, Started, Finished, PhaseTransStarted, PhaseTransFinished, PhaseTrans, Paused }

/// <summary>The stage that is being played.</summary>
public sealed class PuzzleStageManager : MonoSingleton<PuzzleStageManager>
{
    public StageState CurrentStageState { get; set; }

    public short LastSelectedStage { get; set; } = 1;

    public StageModeType LastStageType { get; set; } = StageModeType.Normal;

    public void Initialize() { }

    /// <summary>Begins the stage that was selected.</summary>
    public void OnEnterScene() => UIManager.Instance.OpenModalWindow<UIWindowStageScreen>();

    /// <summary>Ends the play that still runs, behind a covered screen.</summary>
    public void OnStageEnd() { }

    /// <summary>Lets go of the stage.</summary>
    public void OnExitScene() { }

    /// <summary>The scores that the stage's stars ask for.</summary>
    public int[]? GetStarScore() => GameTableManager.Instance.GetStageTable(LastStageType, LastSelectedStage)?.starScore;

    /// <summary>Goes on with the moves that were bought.</summary>
    public void Continue() { }

    public void RestartGame() { }
}
