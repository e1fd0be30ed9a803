using Brambello.Game.Net;
using Brambello.Game.State.Records;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Sync;

/// <summary>Serves the download of a state, its two kinds of upload, and the logs.</summary>
internal sealed class SyncService(GameServer server)
{
    private States States => server.States;

    public void Serve()
    {
        server.Router.On<RQCacheDownloadAllPacket, RSCacheDownloadAllPacket>(Download);
        server.Router.On<RQCacheUploadAllPacket, RSCacheAllUploadPacket>(Replace);
        server.Router.On<RQCacheChangeUploadPacket, RSCacheChangeUploadPacket>(Merge);
        server.Router.OnGuest<RQLogsUploadPacket, RSLogsUploadPacket>(TakeLogs);
    }

    private RSCacheDownloadAllPacket Download(Caller caller, RQCacheDownloadAllPacket request)
    {
        if (States.Find(caller.Account) is not { } state)
            States.Keep(caller.Account, state = NewState());
        var account = server.Accounts.Get(caller.Account);
        state.user.name = account.Name;
        state.user.pid = account.Pid;
        state.user.nameCnt = account.NameChanges;
        return state;
    }

    private RSCacheAllUploadPacket Replace(Caller caller, RQCacheUploadAllPacket state)
    {
        if (caller.Session is not { IsJoin: true })
            throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);

        SettleMails(caller.Account, state.paidMails);
        States.Keep(caller.Account, state);
        return new();
    }

    private RSCacheChangeUploadPacket Merge(Caller caller, RQCacheChangeUploadPacket changes)
    {
        if (caller.SyncId != server.Accounts.Get(caller.Account).SyncId)
            throw new Refusal(ResponseError.ASYNC_CACHE_ID);

        var state = States.Find(caller.Account) ?? throw new Refusal(ResponseError.SYSTEM_ERROR, "There is no state to merge into.");
        state.Apply(changes);
        SettleMails(caller.Account, changes.paidMails);
        States.Keep(caller.Account, state);
        return new();
    }

    /// <summary>A mail leaves in the transaction in which its goods arrive, so the store always has one of the two and never both.</summary>
    private void SettleMails(long account, List<long> paid)
    {
        foreach (long id in paid)
            server.Mailbox.Remove(account, id);
    }

    private RSLogsUploadPacket TakeLogs(Caller caller, RQLogsUploadPacket upload)
    {
        long account = server.Accounts.KeyOf(caller, upload.udid);
        if (account == 0)
            return new();

        // It is the player's password.
        upload.udid = "";
        server.Logs.Keep(account, upload);
        return new();
    }

    /// <summary>The state of a new player: the same as in a game that begins without a server.</summary>
    private RSCacheDownloadAllPacket NewState()
    {
        var start = server.Content.AccountConf;
        long now = server.Now;
        var items = (start.itemIdInit ?? []).Zip(start.itemCountInit ?? [], (id, count) => new ItemApiData { itemId = id, quantity = count, created = now });
        var themes = (start.themeInit ?? []).Select((theme, i) => new WorldApiData { theme = theme, navi = start.naviInit?.ElementAtOrDefault(i) ?? 0 });

        return new()
        {
            heart = { heart = start.heartInit, heartRT = now },
            gold = { gold = start.goldInit },
            diamond = { diamond = start.diaInit },
            user = { avatar = start.avatarInit, created = now },
            item = { items = [.. items.Where(static item => item.itemId != 0 && item.quantity != 0)] },
            theme = { themes = [.. themes] },
            attend = new(),
        };
    }
}
