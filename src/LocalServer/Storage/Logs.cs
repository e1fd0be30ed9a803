using System.Text;
using Brambello.Game.Net;
using MessagePack;

namespace Brambello.LocalServer.Storage;

/// <summary>What games have told the server, for its operator to read.</summary>
public sealed class Logs(GameServer server)
{
    private const int MostKept = 20, LongestRecord = 512 << 10;

    /// <summary>Keeps the request as JSON, among the account's newest of its kind. One that is too long is left out.</summary>
    public void Keep(long account, PacketBody request)
    {
        if (request.ToSerialize() is not { Length: <= LongestRecord } record)
            return;

        string kind = request.GetType().Name;
        byte[] text = Encoding.UTF8.GetBytes(MessagePackSerializer.ConvertToJson(record));
        server.Store.Run("INSERT INTO logs (account, kind, time, record) VALUES (?1, ?2, ?3, ?4)", account, kind, server.Now, text);
        server.Store.Run("DELETE FROM logs WHERE id IN (SELECT id FROM logs WHERE account = ?1 AND kind = ?2 ORDER BY id DESC LIMIT -1 OFFSET ?3)",
            account, kind, MostKept);
    }
}
