using System.Buffers.Binary;
using System.Globalization;
using System.Security.Cryptography;
using Brambello.Game.Net;
using Brambello.LocalServer.Requests;
using Brambello.LocalServer.Storage;
using Calendar = Brambello.Game.Core.Time.Calendar;

namespace Brambello.LocalServer.Players;

/// <summary>Makes, finds and ends accounts.</summary>
public sealed class Accounts(GameServer server)
{
    private const long KeysOfDevice = 256, LowestKey = 1L << 52, Pids = 10_000_000_000;
    private const int GuestDigits = 4, LongestZone = 64;

    /// <summary>An account is about to end: features remove what they keep of it.</summary>
    public event Action<long>? Withdrawing;

    private Store Store => server.Store;

    /// <summary>Names are the same when they fold to the same.</summary>
    public static string Fold(string name) => name.Trim().ToUpperInvariant();

    /// <summary>Null for a key that nobody has, or has any more.</summary>
    public Account? Find(long key) => Store.List(
        static row => new Account(row.GetInt64(0), row.GetString(1), row.GetString(2), row.GetInt16(3), row.GetInt64(4), row.GetString(5),
            row.GetInt64(6), row.GetInt16(7), row.GetInt16(8), row.GetString(9)),
        """
        SELECT key, ifnull(pid, ''), ifnull(name, ''), name_changes, sync_id, zone, last_time, stage, avatar, country
        FROM accounts WHERE key = ?1 AND NOT has_left
        """, key).SingleOrDefault();

    /// <exception cref="Refusal">There is no such account.</exception>
    public Account Get(long key) => Find(key) ?? throw new Refusal(ResponseError.USER_NOT_FOUND);

    /// <summary>The same for the account of another player, with a code of its own for one who has withdrawn.</summary>
    public Account GetOther(long key) =>
        Store.Ask<long>("SELECT has_left FROM accounts WHERE key = ?1", key) == 0 ? Get(key) : throw new Refusal(ResponseError.USER_WITHDRAW);

    /// <summary>0 when nobody is called so.</summary>
    public long KeyOfName(string name) => Store.Ask<long>("SELECT key FROM accounts WHERE folded = ?1", Fold(name));

    /// <summary>The name, or the first of Leo2, Leo3 and so on that nobody has.</summary>
    public string FreeName(string name)
    {
        string free = name;
        for (int number = 2; KeyOfName(free) != 0; number++)
            free = $"{name}{number}";
        return free;
    }

    /// <summary>The device's own account; 0 when it has none.</summary>
    public long KeyOfDevice(byte[]? device) => Store.Ask<long>("SELECT key FROM accounts WHERE device = ?1", device);

    /// <summary>The account of a request that may come before a login: the connection's, else the device's, else 0.</summary>
    public long KeyOf(Caller caller, string udid) => caller.Account != 0 ? caller.Account : KeyOfDevice(Secret.HashOf(udid));

    public void SetName(long key, string name) => Store.Run("UPDATE accounts SET name = ?2, folded = ?3 WHERE key = ?1", key, name, Fold(name));

    /// <exception cref="Refusal">No zone has so long an id.</exception>
    public void SetZone(long key, string zone)
    {
        if (zone.Length > LongestZone)
            throw new Refusal(ResponseError.SYSTEM_ERROR);
        Store.Run("UPDATE accounts SET zone = ?2 WHERE key = ?1", key, zone);
    }

    /// <summary>Other players see it, so anything but a country's code counts as unknown.</summary>
    public void SetCountry(long key, string country) => Store.Run("UPDATE accounts SET country = ?2 WHERE key = ?1", key,
        country is [>= 'A' and <= 'Z', >= 'A' and <= 'Z'] ? country : "");

    /// <summary>Seconds that a zone is ahead of UTC now; for an unknown one, this machine.</summary>
    public long GapOf(string zone)
    {
        var now = server.Clock.GetUtcNow();
        return Calendar.ZoneGap(zone, now) ?? (long)server.Clock.LocalTimeZone.GetUtcOffset(now).TotalSeconds;
    }

    /// <summary>An earlier time changes nothing, and one of a device whose clock is ahead counts as now.</summary>
    public void SetLastTime(long key, long time) =>
        Store.Run("UPDATE accounts SET last_time = max(last_time, min(?2, ?3)) WHERE key = ?1", key, time, server.Now);

    /// <summary>Ends the caller's account and session. The key stays taken, so that the device gets another when it comes back.</summary>
    public void Withdraw(Caller caller)
    {
        long key = caller.Account;
        Withdrawing?.Invoke(key);
        foreach (string table in (string[])["identities", "states", "mails", "logs", "claims"])
            Store.Run($"DELETE FROM {table} WHERE account = ?1", key);
        Store.Run("""
            UPDATE accounts SET has_left = 1, device = NULL, last_device = NULL, name = NULL, folded = NULL, zone = '', country = '',
                last_time = 0, stage = 0, avatar = 0
            WHERE key = ?1
            """, key);
        caller.Session = null;
    }

    /// <summary>
    /// A device has a few keys that follow from its id, one after the other as it gives accounts up.
    /// So it gets its key back from a server that lost everything, and nobody else can ask for that key.
    /// </summary>
    /// <param name="claimed">The key that the device says it had.</param>
    internal long Create(byte[] device, string claimed)
    {
        long first = LowestKey | (BinaryPrimitives.ReadInt64LittleEndian(device) & (LowestKey - KeysOfDevice));
        bool isOwnKey = long.TryParse(claimed, CultureInfo.InvariantCulture, out long known) && known >= first && known < first + KeysOfDevice;
        for (long key = isOwnKey ? known : first; key < first + KeysOfDevice; key++)
        {
            if (Store.Run("INSERT OR IGNORE INTO accounts (key, device, last_device, sync_id) VALUES (?1, ?2, ?2, ?1)", key, device) == 0)
                continue;
            NameAsGuest(key);
            return key;
        }

        throw new Refusal(ResponseError.SYSTEM_ERROR);
    }

    /// <summary>The player's id follows from the key, so it too survives a lost store.</summary>
    private void NameAsGuest(long key)
    {
        ulong number = BinaryPrimitives.ReadUInt64LittleEndian(SHA256.HashData(BitConverter.GetBytes(key)));
        for (; ; number++)
        {
            string pid = (number % Pids).ToString("D10", CultureInfo.InvariantCulture);
            var names = Enumerable.Range(GuestDigits, pid.Length - GuestDigits + 1).Select(digits => "Guest" + pid[^digits..]);
            if (names.FirstOrDefault(name => KeyOfName(name) == 0) is not { } free)
                continue;
            if (Store.Run("UPDATE OR IGNORE accounts SET pid = ?2 WHERE key = ?1", key, pid) == 0)
                continue;
            SetName(key, free);
            return;
        }
    }
}
