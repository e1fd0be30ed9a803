using Brambello.Game.Account;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Time;
using Brambello.Game.State.Records;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;

namespace Brambello.Game.State;

/// <summary>
/// Keeps log entries until the server has them. Queuing writes nothing: whoever applied the change marks the state as changed.
/// </summary>
public sealed class LogQueue(CachingManager store)
{
    private const int MaxMessage = 200;

    private GameLogFile Logs => store.LogsCache;

    private static long Date => TimeManager.Instance.GetLogDate;

    public void AddPlayLogCache(PlayLogData? entry) => Add(Logs.newPlays, entry);

    public void AddShopLogCache(ShopLogData? entry) => Add(Logs.shops, entry);

    public void AddCommonLogCache(CommonLogData? entry) => Add(Logs.commons, entry);

    /// <summary>An item gained or spent. Call it after the change: it tells what is held now. Null for hearts, which nobody counts.</summary>
    public CommonLogData? CreateCommonItemLogData(LogSubType subType, int itemId, int quantity)
    {
        if (itemId == (int)GoodsType.Heart || quantity == 0 || !GameTableManager.IsContainsData<ItemTable>(itemId))
            return null;

        var type = (GoodsType)itemId switch
        {
            GoodsType.Diamond => LogType.DIAMOND,
            GoodsType.GoodsPiece => LogType.STAR,
            GoodsType.Gold => LogType.GOLD,
            _ => LogType.ITEM,
        };
        return new()
        {
            date = Date,
            type = (short)type,
            subType = (short)subType,
            idx = itemId,
            quantity = quantity,
            total = store.Items.GetItemCount(itemId),
        };
    }

    public void AddCommonItemLogCache(LogSubType subType, int itemId, int quantity, long val1 = 0, long val2 = 0, long val3 = 0, string val4 = "")
    {
        if (CreateCommonItemLogData(subType, itemId, quantity) is not { } entry)
            return;

        entry.val1 = val1;
        entry.val2 = val2;
        entry.val3 = val3;
        entry.val4 = val4;
        AddCommonLogCache(entry);
    }

    /// <summary>Animals make things all the time: one entry for each thing adds them up.</summary>
    public void AddProduceAcireLogCache(LogSubType subType, int itemId, int quantity, int val1, int val2)
    {
        if (CreateCommonItemLogData(subType, itemId, quantity) is not { } entry)
            return;

        var before = Logs.produceAcquire.GetValueOrDefault(itemId);
        entry.quantity += before?.quantity ?? 0;
        entry.val1 = val1;
        entry.val2 = val2 + (before?.val2 ?? 0);
        Logs.produceAcquire[itemId] = entry;
    }

    public void AddMailFailLogCache(long mailId)
    {
        Logs.mailfailLogs.Add(new() { date = Date, mailId = mailId });
        store.DirtyCaching();
    }

    public void RemoveMailFailLogCache(long mailId) => Logs.mailfailLogs.RemoveAll(entry => entry.mailId == mailId);

    public void AddSaveFailLogCache(string message)
    {
        long userKey = GameAccountManager.IsInstance() ? GameAccountManager.Instance.GetUserKey() : 0;
        Logs.savefailLogs.Add(new() { pDate = Date, userKey = userKey, msg = message.Length > MaxMessage ? message[..MaxMessage] : message });
        store.DirtyCaching();
        LogManager.Send("CachingWriteException", new() { ["Msg"] = new(TypeCode.String, message) });
    }

    /// <summary>The same entry is queued once; two that say the same are two.</summary>
    private static void Add<T>(List<T> queue, T? entry) where T : class
    {
        if (entry is not null && !queue.Contains(entry))
            queue.Add(entry);
    }
}
