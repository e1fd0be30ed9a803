using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Daily.BattlePass;

public static class PlayPassBadge
{
    /// <summary>Whether a reward of the pass waits on a track that the player has.</summary>
    public static bool PlayPassBadgeCheck()
    {
        if (!UIUtils.IsNoticeLobbyOpen())
            return false;

        var pass = CachingManager.Instance.PlayPass;
        int level = GameTableManager.Instance.GetPlayPassLevel(pass.Season % 100, pass.Medals);
        return pass.GetPlayPassReceiveCount(isFree: true) < level || (pass.HasPaidTrack && pass.GetPlayPassReceiveCount(isFree: false) < level);
    }
}
