using Brambello.Game.Net;
using Brambello.Game.State.Records;
using Brambello.Game.State.Saves;
using Brambello.Game.State.Sections;

namespace Brambello.Game.State.Sync;

/// <summary>Finds what the server lacks of a state.</summary>
/// <param name="last">The state as it was last synced.</param>
/// <param name="isInDoubt">
/// The server may have taken an upload whose reply never came. A record that has gone back to its synced value since would differ there,
/// so none counts as unchanged.
/// </param>
internal sealed class ChangeUpload(GameTableFile current, GameTableFile last, bool isInDoubt)
{
    public RQCacheChangeUploadPacket Build()
    {
        InventoryCache now = current.inventoryCache, then = last.inventoryCache;
        return new()
        {
            items = SortChangedDataAll(now.items, then.items, static item => item.IsSynced),
            events = SortChangedDataCaches(current.eventCache.events, last.eventCache.events, static record => record.IsSynced),
            purchases = SortChangedDataAll(now.purchases, then.purchases, static purchase => purchase.IsSynced),
            themes = SortChangedDataCaches(current.worldCache.ConvertThemeServerData(), last.worldCache.ConvertThemeServerData(), static w => w.IsSynced),
            heart = IfChanged(now.heart, then.heart.IsSynced),
            gold = IfChanged(now.gold, then.gold.IsSynced),
            diamond = IfChanged(now.diamond, then.diamond.IsSynced),
            star = IfChanged(now.pice, then.pice.IsSynced),
            user = IfChanged(current.userCache.user, last.userCache.user.IsSynced),
            quest = current.questCache.quests.Count > 0 ? FullUpload.GetUploadQuestTable(current) : null,
            adreward = GetChangedAdrewards(current.adrewardLocalTimeCache, last.adrewardLocalTimeCache),
            adrewardServerTime = GetChangedAdrewards(current.adrewardServerTimeCache, last.adrewardServerTimeCache),
            attend = IfChanged(FullUpload.GetUploadAttendTable(current), FullUpload.GetUploadAttendTable(last).IsSynced),
            playpass = IfChanged(FullUpload.GetUploadPlayPassTable(current), FullUpload.GetUploadPlayPassTable(last).IsSynced),
            challenge = IfChanged(FullUpload.GetUploadChallengeTable(current), last.stageCache.challenge.IsSynced),
            beginner = IfChanged(current.eventCache.beginnerPackage, last.eventCache.beginnerPackage.IsSynced),
            lastTime = current.userCache.attend.lastTime,
        };
    }

    private T? IfChanged<T>(T? record, Func<T?, bool> isSynced) where T : class => isInDoubt || !isSynced(record) ? record : null;

    /// <summary>The records that are new or differ; null when there are none.</summary>
    private List<T>? SortChangedDataCaches<TKey, T>(Dictionary<TKey, T> now, Dictionary<TKey, T> then, Func<T, Func<T?, bool>> syncTestOf)
        where TKey : notnull where T : class
    {
        var changed = now.Where(entry => isInDoubt || !then.TryGetValue(entry.Key, out var known) || !syncTestOf(known)(entry.Value));
        return OrNull([.. changed.Select(static entry => entry.Value)]);
    }

    /// <summary>The same, followed by those that the device no longer has, as they were.</summary>
    private List<T>? SortChangedDataAll<T>(Dictionary<int, T> now, Dictionary<int, T> then, Func<T, Func<T?, bool>> syncTestOf) where T : class =>
        now.Count == 0 ? null : OrNull([.. SortChangedDataCaches(now, then, syncTestOf) ?? [], .. Removed(now, then)]);

    private AdrewardTabData? GetChangedAdrewards(AdrewardChache now, AdrewardChache then)
    {
        if (now.adrewards.Count == 0) return null;

        // The server empties its list for another day, so a count that happens to equal yesterday's must go too.
        var changed = SortChangedDataCaches(now.adrewards, now.expire == then.expire ? then.adrewards : [], static ad => ad.IsSynced) ?? [];
        changed.AddRange(Removed(now.adrewards, then.adrewards).Select(static ad => new AdrewardApiData { type = ad.type }));
        return changed.Count > 0 ? new() { expire = now.expire, adrewards = changed } : null;
    }

    private static IEnumerable<T> Removed<T>(Dictionary<int, T> now, Dictionary<int, T> then) =>
        then.Where(entry => !now.ContainsKey(entry.Key)).Select(static entry => entry.Value);

    private static List<T>? OrNull<T>(List<T> records) => records.Count > 0 ? records : null;
}
