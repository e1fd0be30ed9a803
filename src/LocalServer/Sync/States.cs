using Brambello.Game.Core.Packing;
using Brambello.Game.Net;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Sync;

/// <summary>The server's copies of the players' states. They hold whatever a game has uploaded.</summary>
public sealed class States(GameServer server)
{
    private const int LongestState = 1 << 20;

    /// <summary>An account's state was stored: features copy what other players see of it.</summary>
    public event Action<long, PlayerState>? Uploaded;

    /// <summary>Null before the account's first download or upload.</summary>
    public RSCacheDownloadAllPacket? Find(long account) =>
        server.Store.Ask<byte[]>("SELECT record FROM states WHERE account = ?1", account) is { } record ? Packer.Read<RSCacheDownloadAllPacket>(record) : null;

    /// <summary>Whether a game has shown that it knows of the stored copy.</summary>
    internal bool HasSynced(long account) => server.Store.Ask<long>("SELECT has_synced FROM accounts WHERE key = ?1", account) != 0;

    /// <summary>Having replied to a sync proves nothing, for the reply may be lost. A later request that carries the sync id does.</summary>
    internal void NoteSyncId(long account, long syncId) => server.Store.Run(
        "UPDATE accounts SET has_synced = 1 WHERE key = ?1 AND sync_id = ?2 AND NOT has_synced AND key IN (SELECT account FROM states)", account, syncId);

    internal void Keep(long account, PlayerState state)
    {
        // Empty records grow when they are written out: what is kept must fit into a frame again.
        if (state.ToSerialize() is not { Length: <= LongestState } record)
            throw new Refusal(ResponseError.SYSTEM_ERROR, "The state is too large.");

        server.Store.Run("INSERT INTO states VALUES (?1, ?2) ON CONFLICT DO UPDATE SET record = ?2", account, record);
        server.Store.Run("UPDATE accounts SET stage = ?2, avatar = ?3 WHERE key = ?1", account, state.star.finalStage, state.user.avatar);
        server.Accounts.SetLastTime(account, state.lastTime);
        Uploaded?.Invoke(account, state);
    }
}
