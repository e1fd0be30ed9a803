using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Events;

public static class EventWindows
{
    /// <summary>Opens the popup of the running event of a kind. Players in the first stages know of no events, and are told nothing.</summary>
    /// <param name="limitedEvent">The kind.</param>
    /// <param name="record">Shown in place of the stored one.</param>
    public static void CreateEventUI<T>(LimitedEvent limitedEvent, EventApiData? record = null) where T : UIEventBasePopup
    {
        if (!UIUtils.IsNoticeLobbyOpen())
            return;

        var events = CachingManager.Instance.Events;
        if (events.IsOpenedEvent(limitedEvent) <= 0 || events.GetEventMasterData(limitedEvent) is not { } master)
            UIWindowToast.Show(TextId.EventNotRunning);
        else
            UIManager.Instance.OpenModalWindow<T>()?.SetEventData(master, record ?? events.GetEventData(master.id));
    }
}
