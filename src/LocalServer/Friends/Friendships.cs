using System.Data;
using Brambello.Game.Net;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.LocalServer.Requests;
using Brambello.LocalServer.Storage;

namespace Brambello.LocalServer.Friends;

/// <summary>Who is whose friend, and who has asked whom. What is not allowed ends in a <see cref="Refusal"/>.</summary>
public sealed class Friendships(GameServer server)
{
    private const long RequestLife = 7 * TimeSpan.SecondsPerDay;
    private const long LongAbsence = 30 * TimeSpan.SecondsPerDay;
    private const int MostRecommended = 40;

    private const string Player = "SELECT a.key, a.name, a.stage, a.avatar, a.last_time, ifnull(g.id, 0), ifnull(g.join_type, 0)";
    private const string WithGuild = "LEFT JOIN members m ON m.account = a.key AND NOT m.is_applicant LEFT JOIN guilds g ON g.id = m.guild";

    private Store Store => server.Store;

    public List<FriendData> Of(long account) => Store.List(Read,
        $"{Player}, f.time, 0, f.heart_sent, f.heart_received FROM friends f JOIN accounts a ON a.key = f.other {WithGuild} WHERE f.account = ?1", account);

    /// <summary>The players whom the account has asked.</summary>
    public List<FriendData> AskedBy(long account) => Store.List(Read,
        $"{Player}, r.time, r.expire, 0, 0 FROM friend_requests r JOIN accounts a ON a.key = r.other {WithGuild} WHERE r.account = ?1 AND r.expire > ?2",
        account, server.Now);

    /// <summary>The players who ask the account, newest first.</summary>
    public List<FriendData> Asking(long account) => Store.List(Read, $"""
        {Player}, r.time, r.expire, 0, 0 FROM friend_requests r JOIN accounts a ON a.key = r.account {WithGuild}
        WHERE r.other = ?1 AND r.expire > ?2 ORDER BY r.time DESC
        """, account, server.Now);

    /// <summary>The people who have played last, then computer players.</summary>
    public List<FriendData> RecommendedTo(long account) => Store.List(Read, $"""
        {Player}, 0, 0, 0, 0 FROM accounts a {WithGuild}
        WHERE NOT a.has_left AND a.key <> ?1 AND (a.key < ?3 OR a.last_time > ?4) AND a.key NOT IN (SELECT other FROM friends WHERE account = ?1
            UNION ALL SELECT other FROM friend_requests WHERE account = ?1 AND expire > ?2
            UNION ALL SELECT account FROM friend_requests WHERE other = ?1 AND expire > ?2)
        ORDER BY a.key < ?3, a.last_time DESC LIMIT ?5
        """, account, server.Now, ComputerPlayerTable.KeyLimit, server.Now - LongAbsence, MostRecommended);

    public bool AreFriends(long account, long other) => Store.Ask<long>("SELECT 1 FROM friends WHERE account = ?1 AND other = ?2", account, other) != 0;

    public bool IsFull(long account) => Store.Ask<long>("SELECT count(*) FROM friends WHERE account = ?1", account) >= server.Content.ContentsConf.friendMax;

    /// <summary>Two who ask each other are friends at once. Asking twice changes nothing.</summary>
    public void Ask(long account, long other)
    {
        CheckNewFriends(account, other);
        if (HasAsked(account, other))
            return;

        if (HasAsked(other, account))
        {
            Befriend(account, other);
            return;
        }

        if (Asking(other).Count >= server.Content.ContentsConf.friendInviteReceiveMax)
            throw new Refusal(ResponseError.FRIEND_FULL_OTHER);
        Store.Run("INSERT OR REPLACE INTO friend_requests VALUES (?1, ?2, ?3, ?4)", account, other, server.Now, server.Now + RequestLife);
    }

    public void Accept(long account, long asker)
    {
        CheckNewFriends(account, asker);
        if (!HasAsked(asker, account))
            throw new Refusal(ResponseError.NO_FRIEND_REQUEST);
        Befriend(account, asker);
    }

    public void Decline(long account, long asker)
    {
        server.Accounts.GetOther(asker);
        if (!ForgetRequest(account, asker))
            throw new Refusal(ResponseError.NO_FRIEND_REQUEST);
    }

    /// <summary>False when the two were no friends.</summary>
    public bool End(long account, long other) =>
        Store.Run("DELETE FROM friends WHERE (account = ?1 AND other = ?2) OR (account = ?2 AND other = ?1)", account, other) > 0;

    internal void Befriend(long account, long other)
    {
        CheckNewFriends(account, other);
        ForgetRequest(account, other);
        ForgetRequest(other, account);
        Store.Run("INSERT INTO friends (account, other, time) VALUES (?1, ?2, ?3), (?2, ?1, ?3)", account, other, server.Now);
    }

    internal void Forget(long account)
    {
        Store.Run("DELETE FROM friends WHERE account = ?1 OR other = ?1", account);
        Store.Run("DELETE FROM friend_requests WHERE account = ?1 OR other = ?1", account);
        Store.Run("DELETE FROM heart_sends WHERE account = ?1", account);
    }

    private bool HasAsked(long account, long other) =>
        Store.Ask<long>("SELECT 1 FROM friend_requests WHERE account = ?1 AND other = ?2 AND expire > ?3", account, other, server.Now) != 0;

    private void CheckNewFriends(long account, long other)
    {
        if (other == account)
            throw new Refusal(ResponseError.FRIEND_CANT_ADD_ME);

        server.Accounts.GetOther(other);
        if (AreFriends(account, other))
            throw new Refusal(ResponseError.ALREADY_FRIEND);
        if (IsFull(account))
            throw new Refusal(ResponseError.FRIEND_FULL_ME);
        if (IsFull(other))
            throw new Refusal(ResponseError.FRIEND_FULL_OTHER);
    }

    private bool ForgetRequest(long account, long asker) => Store.Run("DELETE FROM friend_requests WHERE account = ?1 AND other = ?2", asker, account) > 0;

    /// <summary>The id in the social network stays 0, for it would open the other player's account.</summary>
    private static FriendData Read(IDataRecord row) => new()
    {
        friendKey = row.GetInt64(0),
        name = row.GetString(1),
        lastStage = row.GetInt16(2),
        avatar = row.GetInt16(3),
        buddy = row.GetInt16(3),
        lastTime = row.GetInt64(4),
        departmentId = row.GetInt64(5),
        departmentType = row.GetInt16(6),
        time = row.GetInt64(7),
        expire = row.GetInt64(8),
        sent = row.GetInt64(9),
        received = row.GetInt64(10),
    };
}
