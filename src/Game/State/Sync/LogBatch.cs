using Brambello.Game.Core;
using Brambello.Game.Net;
using Brambello.Game.State.Records;
using Brambello.Game.State.Saves;

namespace Brambello.Game.State.Sync;

/// <summary>The log entries of one upload. More may be queued while it is on its way; those stay.</summary>
internal sealed class LogBatch
{
    /// <summary>
    /// The most entries of each kind; the others go with later uploads. A slow line would not carry those of months without a server
    /// before the connection's pings are given up, and each login would begin anew.
    /// </summary>
    private const int MostEntries = 50;

    private readonly GameLogFile queue;
    private readonly HashSet<object> sent = [];
    private readonly CommonLogData[] produced;

    public LogBatch(GameLogFile queue)
    {
        this.queue = queue;
        produced = [.. queue.produceAcquire.Values];
        Body = new()
        {
            udid = SystemManager.DeviceID,
            logs = [.. Oldest(queue.commons).Concat(produced).Select(CommonLogData2.Of)],
            playLog2s = Oldest(queue.newPlays),
            shopLogs = queue.GetShopLog() is { } shops ? Oldest(shops) : null,
            returnLogs = Oldest(queue.userReturns),
            mailfailLogs = Oldest(queue.mailfailLogs).ConvertAll(MailfailLog2.Of),
            savefailLogs = Oldest(queue.savefailLogs).ConvertAll(SaveFailLog2.Of),
        };
    }

    public RQLogsUploadPacket Body { get; }

    public void RemoveFromQueue()
    {
        queue.commons.RemoveAll(sent.Contains);
        queue.newPlays.RemoveAll(sent.Contains);
        queue.shops.RemoveAll(sent.Contains);
        queue.userReturns.RemoveAll(sent.Contains);
        queue.mailfailLogs.RemoveAll(sent.Contains);
        queue.savefailLogs.RemoveAll(sent.Contains);
        queue.Tutorials.Clear();
        foreach (var entry in produced)
            Subtract(entry);
    }

    private List<T> Oldest<T>(IEnumerable<T> entries) where T : class
    {
        List<T> oldest = [.. entries.Take(MostEntries)];
        sent.UnionWith(oldest);
        return oldest;
    }

    /// <summary>Takes the sums that were sent off the queued ones, to which more may have been added meanwhile.</summary>
    private void Subtract(CommonLogData entry)
    {
        if (!queue.produceAcquire.TryGetValue(entry.idx, out var sums))
            return;

        sums.quantity -= entry.quantity;
        sums.val2 -= entry.val2;
        if (sums.quantity <= 0)
            queue.produceAcquire.Remove(entry.idx);
    }
}
