using Brambello.Game.Core.Time;

namespace Brambello.LocalServer.Storage;

/// <summary>
/// Puts right the times that were stored while the machine's clock was years ahead: until then friends could send no heart, and a guild's new
/// lines would be the first to go from its chat. Each becomes yesterday's, and holds nothing up any more.
/// </summary>
internal sealed class WrongTimes(GameServer server)
{
    private static readonly (string Table, string Column)[] times =
    [
        ("accounts", "last_time"), ("claims", "time"), ("friends", "heart_sent"), ("heart_sends", "time"), ("friend_requests", "time"),
        ("members", "time"), ("chat", "time"),
    ];

    /// <summary>When the last request came. Before the first one nobody knows whether the clock was set back, so it looks as if it was.</summary>
    private long lastRequest = long.MaxValue;

    public void Serve() => server.Router.BeforeRequest += () =>
    {
        long now = server.Now;

        // A request that is refused takes back what was put right before it. So the next ones look again, until one finds nothing wrong.
        if (!Calendar.IsAhead(lastRequest, now) || PutRight(now) == 0)
            lastRequest = now;
    };

    /// <summary>Returns how many times were wrong.</summary>
    private int PutRight(long now) => times.Sum(time => server.Store.Run(
        $"UPDATE {time.Table} SET {time.Column} = ?1 WHERE {time.Column} > ?2", now - TimeSpan.SecondsPerDay, now + Calendar.Leeway));
}
