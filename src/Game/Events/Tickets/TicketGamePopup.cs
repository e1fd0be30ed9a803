using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Tickets;

/// <summary>A game that is played for daily tickets, above a gauge whose steps pay rewards: the wheel and the dice board.</summary>
public abstract class TicketGamePopup : UIEventBasePopup
{
    public EventStepWidget[] mGaugeItem = [];
    public Label? mProgressLabel;

    public abstract DailyTickets Tickets { get; }

    [Operation]
    public void OnTickets()
    {
        if (IsBusy)
            return;
        Reload();
        OpenTicketPopup()?.Show(this);
    }

    /// <summary>False when the tickets on show are yesterday's, or the event is over.</summary>
    public bool TakeTicket(short number)
    {
        if (Outdated())
            return false;

        TicketMessage(number).Send();
        Reload();
        return true;
    }

    protected abstract EventTicketPopup? OpenTicketPopup();

    protected abstract IMessage TicketMessage(short number);

    /// <param name="received">The <c>requireCount</c> of each step that was claimed.</param>
    protected void ShowGauge<T>(List<T> steps, long value, List<long> received, Func<T, IMessage> claimMessage) where T : IEventStep =>
        EventStepWidget.Fill(mGaugeItem, steps, value, received, static row => row.Step.RequireCount, row => Claim(row.Step, claimMessage(row)));

    private void Claim(EventStep step, IMessage message)
    {
        if (IsBusy || Outdated())
            return;

        message.Send();
        Reload();
        Reward(step.RewardId, step.RewardCount);
    }
}
