namespace Brambello.Game.Events.Tickets;

/// <summary>Today's tickets of the wheel or the dice board. They are earned in stages and taken in their order.</summary>
/// <param name="Earned">What the player has done for them today.</param>
/// <param name="Require">How much of that each ticket asks for.</param>
/// <param name="Provision">The count that each ticket shows. It gives one all the same.</param>
public readonly record struct DailyTickets(long Earned, long Taken, int[] Require, int[] Provision)
{
    public int Count => Math.Min(Require.Length, Provision.Length);

    /// <summary>Whether one that was not taken yet has been earned.</summary>
    public bool HasBadge
    {
        get
        {
            for (long i = Math.Max(0, Taken); i < Require.Length; i++)
                if (Earned >= Require[i])
                    return true;
            return false;
        }
    }

    public int RequireOf(int ticket) => ticket < Count ? Require[ticket] : 0;

    public RewardStage StateOf(int ticket) =>
        ticket < Taken ? RewardStage.COMPLETE
        : ticket == Taken && Earned >= RequireOf(ticket) ? RewardStage.RECIVE
        : RewardStage.NONE;
}
