using Brambello.Game.Events.Tickets;
using Brambello.Game.Ui;

namespace Brambello.Game.Events.Roulette;

/// <summary>Spins for the stages played today.</summary>
public sealed class UIEventRouletteTicketPopup : EventTicketPopup
{
    [GallerySample]
    internal static void Sample()
    {
        UIEventRoulettePopup.Sample();
        UIManager.Instance.FindUIWindow<UIEventRoulettePopup>(active: true)?.OnTickets();
    }
}
