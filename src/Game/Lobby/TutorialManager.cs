using Brambello.Game.Core;
using Brambello.Game.Tables;

namespace Brambello.Game.Lobby;

public sealed class TutorialManager : Singleton<TutorialManager>
{
    public void Initialize() { }

    /// <summary>What a stage taught at its start need not be taught again.</summary>
    public void StageStartTutorialEnd(StageTableBase? stage) { }

    /// <summary>Teaches what is new in this stage, once.</summary>
    public void StageStartTutorial(StageTableBase? stage) { }

    public bool IsTutorialPlay() => false;

    /// <summary>Breaks off what is being taught; it comes again.</summary>
    public void TutorialStepStop() { }
}
