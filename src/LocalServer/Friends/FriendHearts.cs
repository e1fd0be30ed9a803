using Brambello.Game.Net;
using Brambello.LocalServer.Requests;
using Brambello.LocalServer.Storage;

namespace Brambello.LocalServer.Friends;

/// <summary>Friends send each other one heart a day. Days are those of a player's own time zone, and a heart lasts for the day on which it came.</summary>
public sealed class FriendHearts(GameServer server)
{
    /// <summary>In place of a friend's key, this means all friends.</summary>
    public const long AllFriends = 0;

    private Store Store => server.Store;

    /// <summary>When the account's present day began.</summary>
    public long DayStart(long account)
    {
        long localNow = server.Now + server.Accounts.GapOf(server.Accounts.Get(account).Zone);
        return server.Now - localNow % TimeSpan.SecondsPerDay;
    }

    /// <summary>A sending to all friends counts as one.</summary>
    public int SendsToday(long account) => (int)Store.Ask<long>("SELECT count FROM heart_sends WHERE account = ?1 AND time >= ?2", account, DayStart(account));

    public void Send(long account, long friend)
    {
        long[] friends = friend == AllFriends ? [.. server.Friendships.Of(account).Select(static known => known.friendKey)] : [friend];
        if (friends.Length == 0 || !server.Friendships.AreFriends(account, friends[0]))
            throw new Refusal(ResponseError.NO_FRIEND_REQUEST);

        int sends = SendsToday(account);
        if (sends >= server.Content.ContentsConf.friendSendMax)
            throw new Refusal(ResponseError.NO_MORE_HEART_SEND);

        long dayStart = DayStart(account);
        int given = friends.Count(key => Give(account, key, dayStart));
        if (given == 0)
            throw new Refusal(ResponseError.NO_MORE_HEART_SEND);
        Store.Run("INSERT OR REPLACE INTO heart_sends VALUES (?1, ?2, ?3)", account, server.Now, sends + 1);
    }

    /// <summary>The game grants the heart by itself when the reply has come.</summary>
    public void Claim(long account, long friend)
    {
        int claimed = Store.Run("UPDATE friends SET heart_received = 0 WHERE account = ?1 AND other = ?2 AND heart_received >= ?3",
            account, friend, DayStart(account));
        if (claimed == 0)
            throw new Refusal(ResponseError.NO_FRIEND_HEART);
    }

    /// <summary>False when this friend has got one since the day began.</summary>
    internal bool Give(long account, long friend, long dayStart)
    {
        if (Store.Run("UPDATE friends SET heart_sent = ?3 WHERE account = ?1 AND other = ?2 AND heart_sent < ?4", account, friend, server.Now, dayStart) == 0)
            return false;

        // The claim outlasts the friendship, so that two who part and meet again get no second heart on that day.
        if (server.Claims.TakeEvery(account, $"heart:{friend}", seconds: server.Now - dayStart + 1))
            Store.Run("UPDATE friends SET heart_received = ?3 WHERE account = ?2 AND other = ?1", account, friend, server.Now);
        return true;
    }
}
