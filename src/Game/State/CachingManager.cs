using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Core.Packing;
using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Net;
using Brambello.Game.State.Saves;
using Brambello.Game.State.Sections;
using Brambello.Game.State.Sync;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.WorldMap;

namespace Brambello.Game.State;

/// <summary>
/// All that the player has and has done, in memory and on disk. Handlers of game messages change it, and so do some windows, scenes and handlers
/// of replies. Each applies its change through the part that knows the rules, queues a log for the server and calls <see cref="DirtyCaching"/>.
/// </summary>
public sealed class CachingManager : MonoSingleton<CachingManager>
{
    private const int WriteFailText = 100001103;

    private bool mIsOpenCacheWriteFailPopup;

    public CachingManager()
    {
        Items = new(this);
        Hearts = new(this);
        Purse = new(this);
        Purchases = new(this);
        AdCounters = new(this);
        Quests = new(this);
        Attendance = new(this);
        Tutorials = new(this);
        Friends = new(this);
        Mails = new(this);
        Days = new(this);
        Stages = new(this);
        Challenge = new(this);
        Logs = new(this);
        Player = new(this);
        PlayPass = new(this);
        Events = new(this);
        BeginnerPackage = new(this);
        Worlds = new(this);
        Actors = new(this);
        Sync = new(this);
    }

    /// <summary>The state as the server last had it.</summary>
    public GameTableFile TableCache { get; private set; } = new();

    /// <summary>The present state.</summary>
    public GamePlayFile GameCache { get; private set; } = new();

    /// <summary>The log entries that the server doesn't have yet.</summary>
    public GameLogFile LogsCache { get; private set; } = new();

    /// <summary>Grows with every change. Sync ids can't tell: two writes in one second get the same.</summary>
    public long ChangeCount { get; private set; }

    public Items Items { get; }
    public Hearts Hearts { get; }
    public Purse Purse { get; }
    public Purchases Purchases { get; }
    public AdCounters AdCounters { get; }
    public QuestRecords Quests { get; }
    public AttendanceRecord Attendance { get; }
    public TutorialSteps Tutorials { get; }
    public FriendLists Friends { get; }
    public MailList Mails { get; }
    public DayChange Days { get; }
    public StageProgress Stages { get; }
    public ChallengeSeason Challenge { get; }
    public LogQueue Logs { get; }
    public PlayerInfo Player { get; }
    public PlayPass PlayPass { get; }
    public EventProgress Events { get; }
    public BeginnerPackage BeginnerPackage { get; }
    public Worlds Worlds { get; }
    public ActorRecords Actors { get; }
    public ServerSync Sync { get; }

    /// <summary>Reads what was saved, or begins a new account.</summary>
    public void Initialize()
    {
        WarmUp();
        if (!ReadCaching())
            SetNewAccountDatas();
        GameTableManager.Instance.PurchasesOf = offer => Purchases.GetCopyLimitInfo(offer)?.count;
        UIEvent.AddEvent<UIWriteCacingEvent>(WriteDirtyCaching);
        TimeManager.Instance.AddTimeEvent<EventLocalTimeDayChange>(Days.LocalTimeExpireDateEvent);
        TimeManager.Instance.AddTimeEvent<EventServerTimeDayChange>(Days.ServerTimeExpireDateEvent);
        TimeManager.Instance.ServerDayChecked = Events.CheckWhenDue;
    }

    /// <summary>False when there is no present state. That and the synced copy stand in for each other when one was lost.</summary>
    public bool ReadCaching()
    {
        TableCache = GameTableFile.Read() ?? TableCache;
        LogsCache = GameLogFile.Read() ?? LogsCache;
        var saved = GamePlayFile.Read() ?? (TableCache.syncId != 0 ? GamePlayFile.ReadSynced() : null);
        if (saved is null)
            return false;

        GameCache = saved;
        MatchSyncedCopy();
        EstimateSaves();
        return true;
    }

    public void SetNewAccountDatas()
    {
        if (GameTableManager.Instance.AccountConf is not { } start)
            return;

        Items.InventoryDataInitialize(start);
        Worlds.WorldDataInitialize(start);
        Player.UserDataInitialize(start);
    }

    /// <summary>Forgets the present state in favour of a new player's. No file is touched until the next save.</summary>
    public void BeginAnew()
    {
        GameCache = new();
        SetNewAccountDatas();
        ExpireDataInitialize();
    }

    /// <summary>Brings up to date what depends on the day and on the tables of the patch.</summary>
    public void ExpireDataInitialize()
    {
        Stages.SetNormalMaxStage();
        Days.ExpireLocalTimeDataRefresh();
    }

    /// <summary>Puts a new account in the place of one that the server no longer has; false when the old state can't be kept.</summary>
    public bool SetNewAccountCaching()
    {
        if (TableCache.syncId == 0)
            return true;
        if (GameCache.isWithdrawing)
        {
            DeleteAccountCaching();
            return true;
        }

        if (!SetStateAside())
            return false;

        GameCache = new();
        TableCache = new();
        SetNewAccountDatas();
        GameCache.Write();
        TableCache.Write();
        LogsCache.Delete();
        return true;
    }

    /// <summary>
    /// The account was withdrawn: its saves go, and so do the copies of them. The present state goes last, for after a crash it alone tells of that.
    /// </summary>
    public void DeleteAccountCaching()
    {
        ReplacedStates.RemoveAll(GameCache.userKey);
        GameCacheFile.DeleteLeftovers();
        new StageCachingFile().Delete();
        GameCache = new();
        TableCache = new();
        LogsCache = new();
        LogsCache.Delete();
        TableCache.Delete();
        GameCache.Delete();
        SetNewAccountDatas();
    }

    /// <summary>Notes on disk that the server is asked to end the account: its reply may be lost.</summary>
    public void NoteWithdrawal(bool isAsked)
    {
        GameCache.isWithdrawing = isAsked;
        WriteGameCaching(changeId: GameCache.IsDirty);
    }

    /// <summary>Marks the state as changed, so that the next save writes it.</summary>
    public void DirtyCaching()
    {
        Attendance.SetLastGamePlayTime();
        GameCache.SetDirty(true);
        ChangeCount++;
    }

    /// <summary>False when the state could not be written.</summary>
    /// <param name="changeId">Whether there is something to upload.</param>
    public bool WriteGameCaching(bool changeId)
    {
        if (changeId)
        {
            GameCache.SetSyncId(NewSyncId());
            GameCache.inventoryCache.pice.saves++;
            ChangeCount++;
        }

        // The logs follow the state: they must never tell the server of goods that a crash has taken back.
        if (!GameCache.Write())
            return false;
        LogsCache.Write();
        return true;
    }

    public void WriteDirtyCaching(IEvent? _ = null)
    {
        if (GameCache.IsDirty)
            WriteGameCaching(changeId: true);
    }

    /// <summary>Takes over the server's copy, or leaves everything as it was when that can't be written.</summary>
    public void WriteDownloadCaching(long syncId, RSCacheDownloadAllPacket? download, Action<bool, int>? onCallback)
    {
        if (download is null)
        {
            onCallback?.Invoke(false, 1);
            return;
        }

        var present = new GamePlayFile(sid: 0, download) { friendCache = GameCache.friendCache, friendRecommendCache = GameCache.friendRecommendCache };
        var synced = new GameTableFile(syncId, download);
        present.SetBase(synced);

        // The present state goes first: were it the older one after a crash, it would be sent over the account.
        // It takes the id last, so that it never counts as synced beside another synced copy.
        bool written = SetStateAside() && present.Write() && synced.Write();
        if (written)
        {
            LogsCache.Delete();
            new StageCachingFile().Delete();
            ReadCaching();
            GameCache.SetSyncId(syncId);
        }

        onCallback?.Invoke(written, written ? 0 : 1);
    }

    /// <summary>Makes this the synced copy and the present state's base; false when it can't be written.</summary>
    public bool UpdateTableCache(GameTableFile? newCache)
    {
        if (newCache?.Overwrite() is not { } written)
            return false;

        TableCache = written;
        if (GameCache.IsBasedOn(written))
            return true;

        GameCache.SetBase(written);
        WriteGameCaching(changeId: GameCache.IsDirty);
        return true;
    }

    /// <summary>The sync id of the server's last state or, before there is one, of the present state.</summary>
    public long GetCachingSID() => TableCache.syncId != 0 ? TableCache.syncId : GameCache.syncId;

    public long GetTableSID() => TableCache.syncId;

    public bool IsAsyncTable(long sid) => sid != 0 && TableCache.IsAnsync(sid);

    /// <summary>Whether there is something to upload.</summary>
    public bool IsAsyncCaching() => TableCache.syncId == 0 || TableCache.IsAnsync(GameCache.syncId);

    /// <summary>Whether the player has made progress without ever reaching the server.</summary>
    public bool IsOfflineCaching() =>
        TableCache.syncId == 0 && (GameCache.stageCache.final != 0 || GameCache.inventoryCache.pice.finalStage != 0);

    /// <summary>An orderly end of the game pauses it first; a crash doesn't, and must not write what it has left half done.</summary>
    protected override void OnPause(bool paused)
    {
        if (paused && HostSettings.Instance.Failure is null)
            WriteDirtyCaching();
    }

    internal void OnWriteFailed(string message)
    {
        Logs.AddSaveFailLogCache(message);
        OpenCacheWriteFailPopup();
    }

    /// <summary>Asks the player to make room on a full disk. Other failures are in the log alone.</summary>
    public void OpenCacheWriteFailPopup()
    {
        int needed = GameTableManager.Instance.ContentsConf?.checkDisk ?? 0;
        if (needed < SystemManager.Instance.GetFreeSpace() || mIsOpenCacheWriteFailPopup)
            return;
        mIsOpenCacheWriteFailPopup = UIWindowDialogCommon.SystemMessageOpen(WriteFailText, TextId.Notice, TextId.Confirm, OnWriteFailAnswer) is not null;
    }

    /// <summary>The present state says what it has grown from. Only one that names nothing takes the word of the synced copy beside it.</summary>
    private void MatchSyncedCopy()
    {
        bool isSameAccount = GameCache.userKey == 0 || TableCache.IsEqualUser(GameCache.userKey);
        if (GameCache.baseId == 0 && isSameAccount)
            GameCache.SetBase(TableCache);
        if (GameCache.IsBasedOn(TableCache))
            return;

        // The first upload of a run sends every record, so it doesn't matter that this copy is ahead of the server's.
        TableCache = GameCache.Copy();
        TableCache.SetSyncId(GameCache.baseId);
    }

    /// <summary>
    /// Versions before 1.1.5 drop the number of saves. After play with one, each stage begun since the last sync counts as two: its begin and its end.
    /// </summary>
    private void EstimateSaves()
    {
        InventoryCache now = GameCache.inventoryCache, synced = TableCache.inventoryCache;
        if (now.pice.saves == 0)
            now.pice.saves = synced.pice.saves + 2 * (int)(now.heart.exp - synced.heart.exp);
    }

    /// <summary>A sync never destroys a state: the server may not have all of it. Only a new player's is not worth a file.</summary>
    private bool SetStateAside() => (TableCache.syncId == 0 && !IsOfflineCaching()) || ReplacedStates.Add(GameCache);

    /// <summary>A sync id is the present time, but never the server's id, by which the change would count as uploaded.</summary>
    private long NewSyncId()
    {
        long now = TimeManager.Instance.GetCurrentServerTimeLong;
        return now == TableCache.syncId ? now + 1 : now;
    }

    private void OnWriteFailAnswer(DialogButtonClickType button)
    {
        if (button != DialogButtonClickType.Confirm)
            return;

        mIsOpenCacheWriteFailPopup = false;
        DirtyCaching();
        UIEvent.Invoke<UIWriteCacingEvent>();
    }

    /// <summary>The first write would stop play for as long as the runtime compiles: it is done now, beside the start.</summary>
    private static void WarmUp() => Task.Run(static () =>
    {
        var output = new System.Buffers.ArrayBufferWriter<byte>();
        Packer.Write(new GamePlayFile(), output, namesClasses: true);
        Packer.Write(new GameLogFile(), output, namesClasses: true);
        Packer.Write(new StageCachingFile(), output, namesClasses: true);
    });
}
