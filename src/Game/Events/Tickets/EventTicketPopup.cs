using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Events.Tickets;

/// <summary>Lists an event's tickets of the day, and leads to the stage where more are earned.</summary>
public abstract class EventTicketPopup : UIBasePopup
{
    private const int TicketTaken = 1002008;

    public EventTicketItem[] mTickets = [];
    public Node? mGoGameButton;

    private TicketGamePopup? issuer;
    private bool mIsOpenStageReady;

    public void Show(TicketGamePopup issuer)
    {
        this.issuer = issuer;
        mIsOpenStageReady = false;
        Refresh();
    }

    [Operation]
    public void OnGoGame()
    {
        if (mIsClose)
            return;
        mIsOpenStageReady = true;
        Close();
    }

    public override void InActive()
    {
        bool goesToStage = mIsOpenStageReady;
        mIsOpenStageReady = false;
        base.InActive();
        if (goesToStage)
            UIEvent.Invoke<EventStageReady>();
    }

    private void Take(int index)
    {
        if (mIsClose || issuer is null)
            return;

        if (issuer.TakeTicket((short)(index + 1)))
            UIWindowToast.Show(TicketTaken);
        Refresh();
    }

    private void Refresh()
    {
        if (issuer?.Tickets is not { } tickets)
            return;

        for (int i = 0; i < mTickets.Length; i++)
            mTickets[i].Show(tickets, i, Take);
        mGoGameButton.SetActiveSelf(tickets.Taken < mTickets.Length);
    }
}
