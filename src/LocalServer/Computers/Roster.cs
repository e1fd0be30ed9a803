using Brambello.Game.Tables;
using Brambello.LocalServer.Players;
using Brambello.LocalServer.Storage;

namespace Brambello.LocalServer.Computers;

/// <summary>Brings the computer players of the server's content into the store, with their guilds.</summary>
internal sealed class Roster(GameServer server)
{
    private Store Store => server.Store;

    public static IReadOnlyDictionary<int, ComputerPlayerTable> Players(GameServer server) =>
        server.Content.ServerTable<ComputerPlayerTable>(ComputerPlayerTable.File);

    /// <summary>The keys of those who are in the store, in their order.</summary>
    public static List<long> Keys(GameServer server) =>
        server.Store.List(static row => row.GetInt64(0), "SELECT key FROM accounts WHERE key < ?1 ORDER BY key", ComputerPlayerTable.KeyLimit);

    /// <summary>Adds those whom the store lacks. A name that a person has stays that person's.</summary>
    public void Enrol()
    {
        var known = Keys(server);
        foreach (var player in Players(server).Values.Where(player => !known.Contains(player.index)).OrderBy(static player => player.index))
        {
            string name = server.Accounts.FreeName(player.name);
            Store.Run("INSERT INTO accounts (key, name, folded, sync_id, stage, avatar) VALUES (?1, ?2, ?3, ?1, ?4, ?5)",
                player.index, name, Accounts.Fold(name), player.stage, player.avatar);
            if (player.guild != 0)
                Place(player);
        }
    }

    /// <summary>Each was last seen some minutes or hours ago.</summary>
    public void ShowUp(long time) =>
        Store.Run("UPDATE accounts SET last_time = ?2 - (?2 + key * 7919) % (3600 * (1 + key % 7)) WHERE key < ?1", ComputerPlayerTable.KeyLimit, time);

    /// <summary>The first of a guild's players founds it. All count as members of old, whose joining the chat has forgotten.</summary>
    private void Place(ComputerPlayerTable player)
    {
        var row = server.Content.ServerTable<ComputerGuildTable>(ComputerGuildTable.File)[player.guild];
        long guild = server.Guilds.IdOfName(row.name);
        if (guild == 0)
        {
            guild = server.Guilds.Found(player.index, row.name, new(row.memo, row.badge, row.joinLv, row.joinType, row.language));
            server.Guilds.SetNotice(guild, row.notice);
            server.Chat.Forget(player.index);
        }
        else if (!ComputerPlayers.Is(server.Guilds.Get(guild).leader) || !server.Members.HasRoom(guild))
        {
            return;
        }

        Store.Run("INSERT OR REPLACE INTO members VALUES (?1, ?2, 0, 0)", player.index, guild);
    }
}
