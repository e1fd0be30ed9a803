namespace Brambello.Game.Events;

/// <summary>One event of the server's calendar, a round of weeks that repeats for ever. Only the server reads it.</summary>
public struct EventCalendarTable
{
    public const string File = "events.csv";
    public const int WeeksInRound = 4;

    public int index, week;
    public LimitedEvent kind;
    public short widget;
    public int param1, param2;
}
