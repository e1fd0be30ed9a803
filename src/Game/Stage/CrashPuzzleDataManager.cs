using Brambello.Game.Core;
using Brambello.Game.State.Saves;

namespace Brambello.Game.Stage;

/// <summary>Keeps the running stage, so that the player can go on with it when the game was killed.</summary>
public sealed class CrashPuzzleDataManager : Singleton<CrashPuzzleDataManager>
{
    /// <summary>Unknown until the lobby has looked, once in each run.</summary>
    private bool? m_isCrashContinue;

    public StageCachingFile mStageCachingFile { get; private set; } = new();

    /// <summary>An interrupted stage goes on, or is about to.</summary>
    public bool IsCrashContinueStatus() => m_isCrashContinue ?? false;

    /// <summary>The stage is over, or the player doesn't want it back.</summary>
    public void ClearCrashInGameStageData()
    {
        // Removed, not written empty: that works on a full disk too, where a stage left behind could be won twice.
        mStageCachingFile.Delete();
        if (m_isCrashContinue is not null) m_isCrashContinue = false;
    }
}
