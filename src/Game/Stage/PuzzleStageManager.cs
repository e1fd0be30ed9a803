using Brambello.Game.Core;

namespace Brambello.Game.Stage;

/// <summary>The stage that is being played.</summary>
public sealed class PuzzleStageManager : MonoSingleton<PuzzleStageManager>
{
    public void Initialize() { }
}
