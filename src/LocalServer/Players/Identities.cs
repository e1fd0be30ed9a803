using Brambello.Game.Account.Platforms;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Players;

/// <summary>The platform identities that open accounts from any device.</summary>
public sealed class Identities(GameServer server)
{
    /// <summary>0 when the identity has no account.</summary>
    public long AccountOf(LoginType type, string uid) =>
        server.Store.Ask<long>("SELECT account FROM identities WHERE type = ?1 AND proof = ?2", (int)type, Secret.HashOf(uid));

    /// <summary>When the account got its first identity; 0 without any.</summary>
    public long LinkTimeOf(long account) => server.Store.Ask<long>("SELECT min(linked) FROM identities WHERE account = ?1", account);

    public List<LoginType> TypesOf(long account) =>
        server.Store.List(static row => (LoginType)row.GetInt32(0), "SELECT type FROM identities WHERE account = ?1 ORDER BY linked", account);

    /// <summary>Gives an identity to the account, unless it is another's. It takes the place of the account's earlier one of that type.</summary>
    /// <returns>The account that the identity belongs to now.</returns>
    public long Link(long account, LoginType type, string uid)
    {
        bool isPlatform = Enum.IsDefined(type) && type is not (LoginType.None or LoginType.DeviceID);
        if (!isPlatform || Secret.HashOf(uid) is not { } proof)
            throw new Refusal(ResponseError.NOT_VERIFIED_ACCOUNT);

        long owner = AccountOf(type, uid);
        if (owner != 0)
            return owner;

        server.Store.Run("DELETE FROM identities WHERE account = ?1 AND type = ?2", account, (int)type);
        server.Store.Run("INSERT INTO identities VALUES (?1, ?2, ?3, ?4)", (int)type, proof, account, server.Now);
        if (server.Content.ContentsConf.accountLinkReward is [var item, var count] && server.Claims.Take(account, "link"))
            server.Mailbox.SendGoods(account, item, count, MailTitles.LinkReward);
        return account;
    }

    public void UnlinkAll(long account) => server.Store.Run("DELETE FROM identities WHERE account = ?1", account);
}
