using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Events.Tickets;

/// <summary>One row of a ticket popup.</summary>
public sealed class EventTicketItem : Component
{
    public Label? mReciveRequireLabel, mReciveCount;

    /// <summary>A button for each <see cref="RewardStage"/>.</summary>
    public Node[] mStateButtons = [];

    private Action<int>? mReciveCallBack;
    private int mIndex;

    public RewardStage mState { get; private set; }

    public void Show(DailyTickets tickets, int index, Action<int> take)
    {
        mIndex = index;
        mReciveCallBack = take;
        mState = tickets.StateOf(index);
        mStateButtons.ShowGroupArrayObject((int)mState);
        if (index >= tickets.Count)
            return;

        int require = tickets.Require[index];
        mReciveRequireLabel.SetText($"{Math.Min(require, tickets.Earned)}/{require}");
        mReciveCount.SetText($"x{tickets.Provision[index]}");
    }

    [Operation]
    public void OnTake()
    {
        if (mState == RewardStage.RECIVE)
            mReciveCallBack?.Invoke(mIndex);
    }
}
