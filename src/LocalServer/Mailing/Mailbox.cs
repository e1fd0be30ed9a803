using Brambello.Game.Core.Packing;
using Brambello.Game.Net;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.LocalServer.Storage;

namespace Brambello.LocalServer.Mailing;

/// <summary>
/// Every player's mail. Opening one doesn't remove it, for the reply may be lost: it is offered again on the next connection,
/// until an upload brings its goods.
/// </summary>
public sealed class Mailbox(GameServer server)
{
    private const int MostListed = 200;

    /// <summary>So many expired mails of an account are kept, in case the clock is ahead by mistake.</summary>
    private const int MostExpired = 500;

    /// <summary>A player is about to see their mail: features send what has come due.</summary>
    public event Action<long>? Listing;

    private Store Store => server.Store;

    /// <summary>Delivers a mail. It gets its id and arrival here, and the usual expiry unless it has one.</summary>
    public Mail Send(long account, Mail mail)
    {
        mail.content ??= "";
        mail.arrived = server.Now;
        if (mail.expire == 0)
            mail.expire = mail.arrived + server.Content.Settings.mailDays * TimeSpan.SecondsPerDay;

        // Ids follow the clock, so that a store which was lost and begun anew gives none out twice.
        long lastId = Store.Ask<long>("SELECT seq FROM sqlite_sequence WHERE name = 'mails'");
        mail.id = Math.Max(lastId + 1, server.Clock.GetUtcNow().ToUnixTimeMilliseconds());
        Store.Run("INSERT INTO mails (id, account, expire, record) VALUES (?1, ?2, ?3, ?4)", mail.id, account, mail.expire, mail.ToSerialize());
        return mail;
    }

    /// <summary>Delivers goods in mails that a game can open: a package by its contents, hearts one by one, and nothing that is no item.</summary>
    /// <param name="title">A text of the game.</param>
    /// <param name="gm">A number that some titles show.</param>
    public List<Mail> SendGoods(long account, int itemId, int count, int title, int gm = 0) =>
        [.. Portions(itemId, count).Select(part => Send(account, new() { itemId = part.Item, quantity = part.Count, title = title, gm = gm }))];

    /// <summary>What can be opened on this connection, newest first.</summary>
    public List<Mail> List(long account, string connection) => Store.List(static row => Packer.Read<Mail>((byte[])row[0]),
        "SELECT record FROM mails WHERE account = ?1 AND expire > ?2 AND opened_in IS NOT ?3 ORDER BY id DESC LIMIT ?4",
        account, server.Now, connection, MostListed);

    /// <summary>A mail of this account, expired or not; null when it has none of that id.</summary>
    public Mail? Find(long account, long id) =>
        Store.Ask<byte[]>("SELECT record FROM mails WHERE account = ?1 AND id = ?2", account, id) is { } record ? Packer.Read<Mail>(record) : null;

    public void Remove(long account, long id) => Store.Run("DELETE FROM mails WHERE account = ?1 AND id = ?2", account, id);

    /// <summary>False for a mail that is not the account's, has expired, or was opened on this connection.</summary>
    internal bool Open(long account, long id, string connection) => Store.Run(
        "UPDATE mails SET opened_in = ?3 WHERE account = ?1 AND id = ?2 AND opened_in IS NOT ?3 AND expire > ?4", account, id, connection, server.Now) > 0;

    /// <summary>Removes what expired long ago and collects what is due.</summary>
    internal void Update(long account)
    {
        Store.Run("DELETE FROM mails WHERE id IN (SELECT id FROM mails WHERE account = ?1 AND expire <= ?2 ORDER BY id DESC LIMIT -1 OFFSET ?3)",
            account, server.Now, MostExpired);
        Listing?.Invoke(account);
    }

    private IEnumerable<(int Item, int Count)> Portions(int itemId, int count)
    {
        if (count <= 0 || !server.Content.Table<ItemTable>("item.csv").TryGetValue(itemId, out var item))
            return [];
        if (itemId == (int)GoodsType.Heart)
            return Enumerable.Repeat((itemId, 1), count);
        if (item.package == 0)
            return [(itemId, count)];
        var package = server.Content.Table<PackageTable>("package.csv").GetValueOrDefault(itemId);
        return (package.content ?? []).Zip(package.count ?? []).SelectMany(content => Portions(content.First, (int)content.Second * count));
    }
}
