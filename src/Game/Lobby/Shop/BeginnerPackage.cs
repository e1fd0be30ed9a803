using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Lobby.Shop;

/// <summary>An offer that begins at a certain stage and lasts for some time by the server's clock. Without that clock it is not shown.</summary>
public sealed class BeginnerPackage(CachingManager store)
{
    private BeginnerPackageTabData Record => store.GameCache.eventCache.beginnerPackage;

    private static ContentsConfiguration? Conf => GameTableManager.Instance.ContentsConf;

    /// <summary>The server's time; 0 while it is not known.</summary>
    private static long ServerNow => TimeManager.Instance.GetRealServerTimeLongNotCheckLoggedIn;

    /// <summary>Begins the offer, once, when the player has come far enough.</summary>
    public void SettingBeginnerPackage()
    {
        bool hasBegun = Record.start != 0 && !Calendar.IsAhead(Record.start, ServerNow);
        if (Conf is not { } conf || store.Stages.GetBestClearStageNormal() < conf.beginnerPackageStart || hasBegun || ServerNow == 0)
            return;
        Record.start = ServerNow;
        store.DirtyCaching();
    }

    /// <summary>Notes that the player has seen the offer's window.</summary>
    public void SettingBeginnerPackagePopupData()
    {
        Record.isLobbyShow = 1;
        store.DirtyCaching();
    }

    public bool IsBeginnerPackageShowWidget() =>
        Conf is { } conf && Record.start != 0 && Record.start <= ServerNow && GetBeginnerRemainTime() >= 0
        && ShopChecks.CanBuyLimitItem(conf.beginnerPackageIndex);

    /// <summary>The game doesn't use it yet.</summary>
    public bool IsBeginnerPackageShowPopup() => IsBeginnerPackageShowWidget() && Record.isLobbyShow == 0;

    /// <summary>The seconds that are left of the offer: below 0 once it is over, and 0 before it begins and without the server's time.</summary>
    public long GetBeginnerRemainTime() => Conf is { } conf && Record.start != 0 && ServerNow != 0 ? Record.start + conf.beginnerPackageTime - ServerNow : 0;
}
