namespace Brambello.LocalServer.Storage;

/// <summary>What an account gets only once.</summary>
public sealed class Claims(GameServer server)
{
    /// <summary>True the first time. What it pays for belongs into the same request, so that both count or neither.</summary>
    /// <param name="what">Names the thing and its occasion, like "coupon:WELCOME".</param>
    public bool Take(long account, string what) => server.Store.Run("INSERT OR IGNORE INTO claims VALUES (?1, ?2, ?3)", account, what, server.Now) > 0;

    /// <summary>The same for what may be had again, this many seconds after it was last taken.</summary>
    public bool TakeEvery(long account, string what, long seconds) =>
        server.Store.Run("INSERT INTO claims VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET time = ?3 WHERE time <= ?3 - ?4",
            account, what, server.Now, seconds) > 0;

    /// <summary>When it was last taken; 0 for never.</summary>
    public long LastTime(long account, string what) => server.Store.Ask<long>("SELECT time FROM claims WHERE account = ?1 AND what = ?2", account, what);

    public bool Has(long account, string what) => server.Store.Ask<long>("SELECT 1 FROM claims WHERE account = ?1 AND what = ?2", account, what) != 0;
}
