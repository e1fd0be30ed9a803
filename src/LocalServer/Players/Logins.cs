using System.Globalization;
using System.Security.Cryptography;
using Brambello.Game.Account;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Net;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Players;

/// <summary>Decides whose account a login opens. The device's id or an identity's secret does; an account's key, which everybody sees, never.</summary>
public sealed class Logins(GameServer server)
{
    private const int SessionDigits = 32;

    /// <summary>A login is accepted: features add to its reply. A restored session gets here too, so nothing may be given twice.</summary>
    public event Action<RQLoginPacket, RSLoginPacketBody>? Accepted;

    private Accounts Accounts => server.Accounts;

    internal void Serve() => server.Router.OnBare<RQLoginPacket, RSLoginPacketBody>(LogIn);

    private RSLoginPacketBody LogIn(Caller caller, RQLoginPacket login)
    {
        byte[] device = Secret.HashOf(login.udid) ?? throw new Refusal(ResponseError.WRONG_DEVICE_ID);
        var type = (LoginType)login.loginType;
        long key = type == LoginType.DeviceID ? OwnAccount(device, login.uid) : AccountOfIdentity(device, type, login.uid);
        bool isOtherDevice = server.Store.Ask<long>("SELECT last_device IS NOT ?2 FROM accounts WHERE key = ?1", key, device) != 0;
        int lead = LeadOf(key, login);
        if (login.relogin == 1 && (isOtherDevice || lead < 0))
            return TurnAway(caller);
        if (isOtherDevice)
            TakeOver(key, device);

        if (login.linkType != (short)LoginType.None)
            server.Identities.Link(key, (LoginType)login.linkType, login.linkUid);
        if (Accounts.Get(key).Zone.Length == 0)
            Accounts.SetZone(key, login.timeZone);
        Accounts.SetCountry(key, login.country);
        Accounts.SetLastTime(key, server.Now);

        string id = caller.Session is { } open && open.Account == key ? open.Id : RandomNumberGenerator.GetHexString(SessionDigits);
        string uid = type == LoginType.DeviceID ? key.ToString(CultureInfo.InvariantCulture) : login.uid;
        caller.Session = new(id, key, device, type, uid, IsJoin: TakesWholeState(key, login, lead));
        var reply = Describe(caller.Session, login.relogin);
        reply.isOutdated = lead < 0;
        Accepted?.Invoke(login, reply);
        return reply;
    }

    private long OwnAccount(byte[] device, string claimedKey)
    {
        long key = Accounts.KeyOfDevice(device);
        return key != 0 ? key : Accounts.Create(device, claimedKey);
    }

    /// <summary>An identity that nobody has comes to the device's own account.</summary>
    private long AccountOfIdentity(byte[] device, LoginType type, string uid)
    {
        long key = server.Identities.AccountOf(type, uid);
        return key != 0 ? key : server.Identities.Link(OwnAccount(device, ""), type, uid);
    }

    /// <summary>
    /// An account is new until a game has shown that it knows the stored copy. After a lost store every device holds a state of its own,
    /// and the one that has come furthest counts.
    /// </summary>
    private bool TakesWholeState(long key, RQLoginPacket login, int lead)
    {
        bool isFromLostStore = login.lastStore != 0 && login.lastStore != server.Store.Id;
        return lead >= 0 && (!server.States.HasSynced(key) || (isFromLostStore && lead > 0));
    }

    /// <summary>
    /// Above 0 when the game's state has come further than the stored copy. Below 0 that one has: the saves come from a backup,
    /// or from a folder that two machines share.
    /// </summary>
    private int LeadOf(long key, RQLoginPacket login)
    {
        var stored = server.States.Find(key)?.star ?? new();
        return (login.lastStage, login.saves).CompareTo((stored.finalStage, stored.saves));
    }

    /// <summary>With a new sync id the former device downloads the state before it can upload again.</summary>
    private void TakeOver(long key, byte[] device)
    {
        long syncId = (BitConverter.ToInt64(RandomNumberGenerator.GetBytes(sizeof(long))) >>> 12) | (1L << 52);
        server.Store.Run("UPDATE accounts SET last_device = ?2, sync_id = ?3 WHERE key = ?1", key, device, syncId);
    }

    /// <summary>
    /// A device that only finds its connection again must not take the account back from the one that its player has gone on to.
    /// It gets no session, and logs out.
    /// </summary>
    private static RSLoginPacketBody TurnAway(Caller caller)
    {
        caller.Session = null;
        return new() { relogin = 1, isOutdated = true };
    }

    private RSLoginPacketBody Describe(Session session, int relogin)
    {
        var account = Accounts.Get(session.Account);

        return new()
        {
            loginType = (short)session.Type,
            uid = session.Uid,
            userKey = account.Key,
            isJoin = (short)(session.IsJoin ? 1 : 0),
            sessionId = session.Id,
            pid = account.Pid,
            name = account.Name,
            timeZone = account.Zone,
            timeGap = Accounts.GapOf(account.Zone),
            lastTime = account.LastTime,
            time = server.Now,
            linked = server.Identities.LinkTimeOf(account.Key),
            relogin = relogin,
            storeId = server.Store.Id,
        };
    }
}
