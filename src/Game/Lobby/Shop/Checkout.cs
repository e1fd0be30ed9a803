using Brambello.Game.Core.Messages;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Lobby.Shop;

/// <summary>The one purchase that a window has under way. It stays busy after a success, until the window cancels it by going away.</summary>
public sealed class Checkout
{
    private int attempt;

    public bool IsBusy { get; private set; }

    /// <summary>Buys the row. For an item that runs by the server's clock, that clock is asked first.</summary>
    /// <param name="bought">Runs when the goods are the player's.</param>
    /// <param name="unreachable">Runs when the server did not tell its time.</param>
    public void Buy(ShopTable row, Action bought, Action? unreachable = null)
    {
        if (IsBusy)
            return;

        IsBusy = true;
        if (!NeedsServerTime(row))
        {
            Send(row, bought);
            return;
        }

        int thisAttempt = attempt;
        WebManager.Instance.RequestServerTime(isKnown =>
        {
            if (thisAttempt != attempt)
                return;

            if (isKnown)
            {
                Send(row, bought);
                return;
            }

            IsBusy = false;
            UINetworkErrorPopup.OpenNoConnection();
            unreachable?.Invoke();
        });
    }

    /// <summary>Drops a purchase that still waits for the server, and allows the next.</summary>
    public void Cancel()
    {
        attempt++;
        IsBusy = false;
    }

    /// <summary>The row of a timed item has the item's own id.</summary>
    private static bool NeedsServerTime(ShopTable row) => GameTableManager.GetNullableData<ItemTable>(row.index) is { limitType: 1, timeCheck: 1 };

    private void Send(ShopTable row, Action bought)
    {
        IsBusy = new ShopBuyMsg(row.index).Send();
        if (!IsBusy)
            return;
        UIEvent.Invoke<EventGoodsChange>();
        bought();
    }
}
