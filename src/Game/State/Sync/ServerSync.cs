using Brambello.Engine.Time;
using Brambello.Game.Account;
using Brambello.Game.Net;
using Brambello.Game.State.Saves;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.State.Sync;

/// <summary>
/// Keeps the server's copy of the state up to date: after each login, and whenever the lobby opens.
/// Callbacks get whether it succeeded, and the reply's code.
/// </summary>
public sealed class ServerSync(CachingManager store)
{
    /// <summary>The upload that was sent last, until its reply says that the server has it. An earlier run may have ended with one.</summary>
    private object? uploadInDoubt = new();

    /// <summary>The server's copy, if it has one, is not what the state has grown from: changes can't be merged into it.</summary>
    private bool owesFullUpload;
    private bool isUploadingLogs;

    /// <summary>The server's store that the state was last synced with; 0 when it has never been synced.</summary>
    public long SyncedStore => store.GetTableSID() != 0 ? store.TableCache.storeId : 0;

    private static GameAccountManager Account => GameAccountManager.Instance;

    /// <summary>Decides after a login which of the two copies counts. An upload that fails doesn't fail the login: the lobby tries again.</summary>
    public void RequestSyncCaching(RSCallBackData? loginCB, Action<bool, int> onCallback)
    {
        if (loginCB is not { body: RSLoginPacketBody login, syncId: var serverId })
        {
            onCallback(false, (int)ResponseError.DONT_CONNECT);
            return;
        }

        bool isOwnAccount = store.GetTableSID() != 0 && store.TableCache.IsEqualUser(login.userKey);
        if (isOwnAccount && store.GameCache.isWithdrawing)
            store.NoteWithdrawal(isAsked: false);

        bool isFromLostStore = SyncedStore != 0 && SyncedStore != login.storeId;
        owesFullUpload = login.IsNewAccount() && (isOwnAccount || isFromLostStore || store.IsOfflineCaching());
        bool continues = isOwnAccount && !login.IsNewAccount() && !login.isOutdated && store.GetTableSID() == serverId && !store.GameCache.Invalide();
        if (owesFullUpload || continues)
        {
            Upload((_, code) => onCallback(true, code));
            return;
        }

        if (login.IsNewAccount() && !store.SetNewAccountCaching())
            onCallback(false, (int)ResponseError.DONT_CONNECT);
        else
            RequestDownloadAndWriteCache(onCallback);
    }

    /// <summary>Saves, and sends what the server lacks.</summary>
    public IEnumerator<Wait> RequestWriteCacheWithUpload()
    {
        store.WriteGameCaching(changeId: false);
        if (!GameAccountManager.IsLogging() || !WebManager.IsConnectServer() || (store.IsOfflineCaching() && !owesFullUpload))
            yield break;

        bool isWaiting = true;
        UIIndicator.SetIndicator(isShow: true, isImmediate: false);
        Upload((success, code) =>
        {
            isWaiting = false;
            if (success)
                return;

            if (RequestErrors.IsAnsyncCacheError(code))
                Account.OnLogout(signOut: false, stopRetry: false, RequestErrors.ShowSessionExpired);
            else if (WebManager.IsConnectInternet())
                Account.RequestLoginSession(indicator: false, callback: null);
        });
        yield return Wait.Until(() => !isWaiting);
        UIIndicator.SetIndicator(isShow: false, isImmediate: false);
    }

    public void RequestUploadChangedCache(Action<bool, int>? onCallback)
    {
        // Until a store has taken the state, that may go over another account there. So it is uploaded once even if nothing has changed.
        if (!store.IsAsyncCaching() && SyncedStore == Account.LoginAccount.storeId)
        {
            onCallback?.Invoke(true, 0);
            return;
        }

        bool isInDoubt = uploadInDoubt is not null;
        Send((state, paidMails, answer) =>
        {
            var changes = new ChangeUpload(state, store.TableCache, isInDoubt).Build();
            changes.paidMails = paidMails;
            WebManager.Instance.RequestCacheChangeUpload(changes, answer);
        }, onCallback);
    }

    /// <summary>The server takes it only in a session that began as a new account.</summary>
    public void RequestUploadAllCached(Action<bool, int>? onCallback) => Send(static (state, paidMails, answer) =>
    {
        var whole = FullUpload.Of(state);
        whole.paidMails = paidMails;
        WebManager.Instance.RequestCacheAllUpload(whole, answer);
    }, onCallback);

    public void RequestDownloadAndWriteCache(Action<bool, int>? onCallback) => RequestDownloadCaching(reply =>
        store.WriteDownloadCaching(reply?.syncId ?? 0, reply?.GetBody<RSCacheDownloadAllPacket>(), (success, code) =>
        {
            if (success)
                uploadInDoubt = null;
            onCallback?.Invoke(success, code);
        }));

    /// <summary>The callback gets null without a session.</summary>
    public void RequestDownloadCaching(Action<RSCallBackData?> responseCB)
    {
        if (GameAccountManager.IsLogging())
            WebManager.Instance.RequestCacheDownloadAll(reply => responseCB(reply));
        else
            responseCB(null);
    }

    /// <summary>Takes the sync id of a reply that is no upload's. What was still to be uploaded stays so.</summary>
    public void UpdateGameCache(long syncId)
    {
        if (syncId == 0 || owesFullUpload || !Account.HasUserKey() || store.GetTableSID() == 0 || store.GetTableSID() == syncId || !Save())
            return;

        bool wasSynced = !store.IsAsyncCaching();
        if (store.UpdateTableCache(new(syncId, store.TableCache)) && wasSynced)
            store.GameCache.SetSyncId(syncId);
    }

    /// <summary>Sends the queued logs; it needs no login.</summary>
    /// <param name="callback">True when the server has them, or there were none.</param>
    public void RequestUploadLogs(Action<bool>? callback)
    {
        // No entry may tell of goods that a crash could still take back, so the state is saved before any leaves.
        if (!store.LogsCache.HasLogs() || isUploadingLogs || !Save())
        {
            callback?.Invoke(!store.LogsCache.HasLogs());
            return;
        }

        var batch = new LogBatch(store.LogsCache);
        isUploadingLogs = true;
        WebManager.Instance.RequestLogsUpload(batch.Body, reply =>
        {
            isUploadingLogs = false;
            if (reply.success)
            {
                batch.RemoveFromQueue();
                if (store.LogsCache.HasLogs())
                    Save();
                else
                    store.LogsCache.Delete();
            }

            callback?.Invoke(reply.success);
        });
    }

    private bool Save() => store.WriteGameCaching(changeId: store.GameCache.IsDirty);

    private void Upload(Action<bool, int> onCallback)
    {
        if (owesFullUpload)
            RequestUploadAllCached(onCallback);
        else
            RequestUploadChangedCache(onCallback);
    }

    /// <summary>Uploads a copy of the state as it is now: play goes on while the reply is on its way.</summary>
    private void Send(Action<GameTableFile, List<long>, Action<RSCallBackData>> request, Action<bool, int>? onCallback)
    {
        var state = store.GameCache;
        state.inventoryCache.pice.finalStage = state.stageCache.final;
        state.inventoryCache.pice.rewardedStage = state.stageCache.rewardedStage;
        if (!Save())
        {
            onCallback?.Invoke(false, (int)ResponseError.DONT_CONNECT);
            return;
        }

        long changeCount = store.ChangeCount;
        var sent = new GameTableFile(sid: 0, state).Copy();
        List<long> paidMails = [.. state.mailCache.paid];
        uploadInDoubt = sent;
        request(sent, paidMails, reply =>
        {
            if (reply.success && state == store.GameCache)
            {
                state.mailCache.paid.RemoveAll(paidMails.Contains);
                OnUploaded(sent, reply.syncId, isStillCurrent: changeCount == store.ChangeCount);
            }

            onCallback?.Invoke(reply.success, reply.code);
        });
    }

    /// <summary>The present state on disk keeps its old id until its next write: after a crash it is uploaded once more, never taken for synced.</summary>
    private void OnUploaded(GameTableFile sent, long syncId, bool isStillCurrent)
    {
        sent.SetSyncId(syncId);
        if (store.UpdateTableCache(sent))
        {
            owesFullUpload = false;
            if (uploadInDoubt == sent)
                uploadInDoubt = null;
            if (isStillCurrent)
                store.GameCache.SetSyncId(syncId);
        }

        RequestUploadLogs(callback: null);
    }
}
