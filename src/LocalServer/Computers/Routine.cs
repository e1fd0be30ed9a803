namespace Brambello.LocalServer.Computers;

/// <summary>Something that the computer players do at a steady pace, in each guild or in the world. The store knows how far they have got.</summary>
/// <param name="period">Seconds from one turn to the next.</param>
internal sealed class Routine(GameServer server, string name, long period)
{
    /// <summary>This stands in place of a guild's id for what concerns no guild.</summary>
    public const long World = 0;

    /// <summary>The time of the latest turn; 0 before the first.</summary>
    public long LastTime(long guild) => server.Store.Ask<long>("SELECT time FROM routines WHERE guild = ?1 AND name = ?2", guild, name);

    /// <summary>The times of the latest turns that have come since the last call, oldest first. Earlier ones are skipped.</summary>
    /// <param name="firstTurn">Counts when there was none yet, and when the clock was set back.</param>
    public long[] TakeTurns(long guild, int most, long firstTurn)
    {
        long now = server.Now, last = LastTime(guild);
        if (last == 0 || last > now)
            last = firstTurn - period;
        long turns = (now - last) / period;
        if (turns <= 0)
            return [];

        long latest = last + turns * period;
        server.Store.Run("INSERT OR REPLACE INTO routines VALUES (?1, ?2, ?3)", guild, name, latest);
        return [.. Enumerable.Range(0, (int)Math.Min(turns, most)).Select(back => latest - back * period).Reverse()];
    }
}
