using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Lobby;

/// <summary>Checks whether what lies behind the lobby's buttons is open, and tells the player when it isn't.</summary>
internal static class LobbyGate
{
    private const int NotOpenYet = 1200035;

    /// <summary>Whether today's attendance reward waits for a player who may take it.</summary>
    public static bool IsAttendanceDue =>
        UIUtils.IsNoticeLobbyOpen() && CachingManager.Instance.Attendance.IsRewardDue;

    /// <summary>Whether the player is past the first stages. One who is not is told so.</summary>
    public static bool Pass()
    {
        if (UIUtils.IsNoticeLobbyOpen())
            return true;
        UIWindowToast.Show(NotOpenYet);
        return false;
    }

    public static void SayUnavailable() => UIWindowToast.Show(TextId.Unavailable);
}
