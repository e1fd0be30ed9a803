using Brambello.Game.Core;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage;

/// <summary>The stage that is being played.</summary>
public sealed class PuzzleStageManager : MonoSingleton<PuzzleStageManager>
{
    public short LastSelectedStage { get; set; } = 1;

    public StageModeType LastStageType { get; set; } = StageModeType.Normal;

    public void Initialize() { }

    /// <summary>The scores that the stage's stars ask for.</summary>
    public int[]? GetStarScore() => GameTableManager.Instance.GetStageTable(LastStageType, LastSelectedStage)?.starScore;

    /// <summary>Goes on with the moves that were bought.</summary>
    public void Continue() { }

    public void RestartGame() { }
}
