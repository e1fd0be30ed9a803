using Brambello.Game.Tables;
using Brambello.LocalServer.Friends;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Computers;

/// <summary>The computer players as friends: they greet a new player, accept whoever asks, and send a heart a day.</summary>
internal sealed class ComputerFriends(GameServer server)
{
    private const int FirstFriends = 3, FirstHearts = 2, FirstRequests = 3;
    private const long AnswerDelay = 30;

    private Friendships Friendships => server.Friendships;

    /// <summary>Among the first friends is one with a guild and one without, who can be invited.</summary>
    public void Welcome(long account)
    {
        if (!server.Claims.Take(account, "welcome"))
            return;

        // Each account begins at another place of the roster, so that the lists fill evenly.
        var keys = Roster.Keys(server);
        List<long> free = [.. keys.OrderBy(key => (key + account) % keys.Count).Where(key => !Friendships.IsFull(key))];
        long[] friends = [.. free.DistinctBy(key => server.Members.Find(key) is null).Union(free).Take(FirstFriends)];
        long dayStart = server.Hearts.DayStart(account);
        foreach (var (place, friend) in friends.Index())
        {
            if (!Refusal.Try(() => Friendships.Befriend(friend, account)))
                continue;

            server.Hearts.Give(friend, account, dayStart);
            if (place >= FirstHearts)
                server.Hearts.Claim(account, friend);
        }

        foreach (long asker in free.Except(friends).Take(FirstRequests))
            Refusal.Try(() => Friendships.Ask(asker, account));
    }

    public void AnswerRequests()
    {
        var requests = server.Store.List(static row => (Asker: row.GetInt64(0), Asked: row.GetInt64(1)),
            "SELECT account, other FROM friend_requests WHERE other < ?1 AND time <= ?2", ComputerPlayerTable.KeyLimit, server.Now - AnswerDelay);
        foreach (var (asker, asked) in requests)
        {
            // The request goes also when a list has filled up meanwhile.
            Friendships.Decline(asked, asker);
            Refusal.Try(() => Friendships.Befriend(asked, asker));
        }
    }

    /// <summary>They have no time zone, and go by the day of the one who gets the heart.</summary>
    public void SendHearts(long account)
    {
        long dayStart = server.Hearts.DayStart(account);
        var senders = server.Store.List(static row => row.GetInt64(0),
            "SELECT account FROM friends WHERE other = ?1 AND account < ?2 AND heart_sent < ?3", account, ComputerPlayerTable.KeyLimit, dayStart);
        foreach (long sender in senders)
            server.Hearts.Give(sender, account, dayStart);
    }
}
