using Brambello.Game.Events.Tickets;
using Brambello.Game.Ui;

namespace Brambello.Game.Events.Marble;

/// <summary>Dice for the column blasts set off today.</summary>
public sealed class UIEventMarbleDiceTicketPopup : EventTicketPopup
{
    [GallerySample]
    internal static void Sample()
    {
        UIEventMarblePopup.Sample();
        UIManager.Instance.FindUIWindow<UIEventMarblePopup>(active: true)?.OnTickets();
    }
}
