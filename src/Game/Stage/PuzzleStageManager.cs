using Brambello.Game.Core;

namespace Brambello.Game.Stage;

public enum StageState { Idle, Started, Finished, PhaseTransStarted, PhaseTransFinished, PhaseTrans, Paused }

/// <summary>The stage that is being played.</summary>
public sealed class PuzzleStageManager : MonoSingleton<PuzzleStageManager>
{
    public StageState CurrentStageState { get; set; }

    public void Initialize() { }
}
