using Brambello.LocalServer.Storage;

namespace Brambello.LocalServer.Contests;

/// <summary>The rankings. Their numbers are in the store.</summary>
public enum Board { Trophies = 1, RaidPlayers = 2, RaidGuilds = 3 }

/// <param name="Owner">An account or a guild.</param>
/// <param name="Rank">From 1 on; 0 without points.</param>
public readonly record struct Standing(long Owner, int Rank, int Points);

/// <summary>The points of players or of guilds, season by season. No two share a rank: of equal points, those that were reached first lead.</summary>
public sealed class Ranking(GameServer server, Board board)
{
    /// <summary>How many ranks a list of the best holds.</summary>
    private const int Best = 100;

    private Store Store => server.Store;

    public Standing Of(long owner, long season) => Store.List(row => new Standing(owner, row.GetInt32(0), row.GetInt32(1)), """
        SELECT 1 + (SELECT count(*) FROM scores WHERE board = ?1 AND season = ?3 AND points > own.points)
            + (SELECT count(*) FROM scores WHERE board = ?1 AND season = ?3 AND points = own.points AND (time, owner) < (own.time, ?2)), points
        FROM scores own WHERE board = ?1 AND owner = ?2 AND season = ?3
        """, board, owner, season).SingleOrDefault(new Standing(owner, Rank: 0, Points: 0));

    public IEnumerable<Standing> Top(long season) => From(firstRank: 1, Best, season);

    public IEnumerable<Standing> From(int firstRank, int count, long season) => Store.List(static row => (Owner: row.GetInt64(0), Points: row.GetInt32(1)),
            "SELECT owner, points FROM scores WHERE board = ?1 AND season = ?2 ORDER BY points DESC, time, owner LIMIT ?3 OFFSET ?4",
            board, season, count, firstRank - 1)
        .Select((score, place) => new Standing(score.Owner, firstRank + place, score.Points));

    /// <summary>The points of all seasons.</summary>
    public int TotalOf(long owner) =>
        int.CreateSaturating(Store.Ask<long>("SELECT sum(points) FROM scores WHERE board = ?1 AND owner = ?2", board, owner));

    /// <summary>The seasons that are over in which the owner had points, oldest first.</summary>
    public List<long> PastSeasonsOf(long owner) => Store.List(static row => row.GetInt64(0),
        "SELECT season FROM scores WHERE board = ?1 AND owner = ?2 AND season <= ?3 ORDER BY season", board, owner, server.Now);

    /// <param name="time">When the points were reached. The same points again keep their earlier time.</param>
    public void Set(long owner, long season, int points, long time)
    {
        if (points <= 0)
            Store.Run("DELETE FROM scores WHERE board = ?1 AND owner = ?2 AND season = ?3", board, owner, season);
        else
            Store.Run("INSERT INTO scores VALUES (?1, ?2, ?3, ?4, ?5) ON CONFLICT DO UPDATE SET points = ?4, time = ?5 WHERE points <> ?4",
            board, owner, season, points, time);
    }

    public void Add(long owner, long season, int points) =>
        Store.Run("INSERT INTO scores VALUES (?1, ?2, ?3, ?4, ?5) ON CONFLICT DO UPDATE SET points = points + ?4, time = ?5",
            board, owner, season, points, server.Now);

    internal void Forget(long owner) => Store.Run("DELETE FROM scores WHERE board = ?1 AND owner = ?2", board, owner);
}
