using Brambello.Game.Core.Logs;
using Brambello.Game.Lobby;
using Brambello.Game.Stage;

namespace Brambello.Game.Ui;

/// <summary>What the lobby shows by itself.</summary>
public sealed partial class UIManager
{
    /// <summary>Begins what awaits the player in the lobby. In the first stages nothing does.</summary>
    public void LobbyEnterShowUI()
    {
        if (UIUtils.IsNoticeLobbyOpen()) LobbyCrashGameContinuePopup();
    }

    /// <summary>Offers to go on with a stage that was interrupted.</summary>
    public void LobbyCrashGameContinuePopup()
    {
        LogManager.SendOnce("A599_ContinueChk");
        if (CrashPuzzleDataManager.Instance.LoadJsonCrashStageManager()) FindUIWindow<UIWindowLobby>(active: false)?.ShowCrashStageContinuePopup();
    }
}
