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
    private readonly InventoryCache now = current.inventoryCache, then = last.inventoryCache;

    public RQCacheChangeUploadPacket Build() => new()
    {
        items = GetChangedItems(),
        events = GetChangedEvents(),
        purchases = GetChangedPurchases(),
        themes = GetChangedTheme(),
        heart = GetChangedHeart(),
        gold = GetChangedGold(),
        diamond = GetChangedDiamond(),
        star = GetChangedPice(),
        user = GetChangedUserCache(),
        quest = GetChangedQuests(),
        adreward = GetChangedAdrewards(current.adrewardLocalTimeCache, last.adrewardLocalTimeCache),
        adrewardServerTime = GetChangedAdrewards(current.adrewardServerTimeCache, last.adrewardServerTimeCache),
        attend = GetChangedAttend(),
        playpass = GetChangedPlayPass(),
        challenge = GetChangedChallenge(),
        beginner = GetChangedBeginnerPackage(),
        lastTime = current.userCache.attend.lastTime,
    };

    private List<ItemApiData>? GetChangedItems() => SortChangedDataAll(now.items, then.items, static item => item.IsSynced);

    private List<PurchaseApiData>? GetChangedPurchases() => SortChangedDataAll(now.purchases, then.purchases, static purchase => purchase.IsSynced);

    private List<EventApiData>? GetChangedEvents() =>
        SortChangedDataCaches(current.eventCache.events, last.eventCache.events, static record => record.IsSynced);

    private List<WorldApiData>? GetChangedTheme() =>
        SortChangedDataCaches(current.worldCache.ConvertThemeServerData(), last.worldCache.ConvertThemeServerData(), static world => world.IsSynced);

    private HeartTabData? GetChangedHeart() => IfChanged(now.heart, then.heart.IsSynced);

    private GoldTabData? GetChangedGold() => IfChanged(now.gold, then.gold.IsSynced);

    private DiaTabData? GetChangedDiamond() => IfChanged(now.diamond, then.diamond.IsSynced);

    private StarTabData? GetChangedPice() => IfChanged(now.pice, then.pice.IsSynced);

    private UserTabData? GetChangedUserCache() => IfChanged(current.userCache.user, last.userCache.user.IsSynced);

    /// <summary>All quests go together.</summary>
    private QuestTabData? GetChangedQuests() => current.questCache.quests.Count > 0 ? FullUpload.GetUploadQuestTable(current) : null;

    private AttendTabData? GetChangedAttend() =>
        IfChanged(FullUpload.GetUploadAttendTable(current), FullUpload.GetUploadAttendTable(last).IsSynced);

    private PlayPassTabData? GetChangedPlayPass() =>
        IfChanged(FullUpload.GetUploadPlayPassTable(current), FullUpload.GetUploadPlayPassTable(last).IsSynced);

    private ChallengeTapData? GetChangedChallenge() => IfChanged(FullUpload.GetUploadChallengeTable(current), last.stageCache.challenge.IsSynced);

    private BeginnerPackageTabData? GetChangedBeginnerPackage() =>
        IfChanged(current.eventCache.beginnerPackage, last.eventCache.beginnerPackage.IsSynced);

    private T? IfChanged<T>(T? record, Func<T?, bool> isSynced) where T : class => isInDoubt || !isSynced(record) ? record : null;

    /// <summary>The records that are new or differ; null when there are none.</summary>
    private List<T>? SortChangedDataCaches<TKey, T>(Dictionary<TKey, T> now, Dictionary<TKey, T> then, Func<T, Func<T?, bool>> syncTestOf)
        where TKey : notnull where T : class
    {
        var changed = now.Where(entry => isInDoubt || !then.TryGetValue(entry.Key, out var known) || !syncTestOf(known)(entry.Value));
        return OrNull([.. changed.Select(static entry => entry.Value)]);
    }

    /// <summary>The records that are new or differ, followed by those that the device no longer has, as they were.</summary>
    private List<T>? SortChangedDataAll<T>(Dictionary<int, T> now, Dictionary<int, T> then, Func<T, Func<T?, bool>> syncTestOf) where T : class =>
        now.Count == 0 ? null : OrNull([.. SortChangedDataCaches(now, then, syncTestOf) ?? [], .. Removed(now, then)]);

    private AdrewardTabData? GetChangedAdrewards(AdrewardChache now, AdrewardChache then)
    {
        if (now.adrewards.Count == 0)
            return null;

        // The server empties its list for another day, so a count that happens to equal yesterday's must go too.
        var changed = SortChangedDataCaches(now.adrewards, now.expire == then.expire ? then.adrewards : [], static ad => ad.IsSynced) ?? [];
        changed.AddRange(Removed(now.adrewards, then.adrewards).Select(static ad => new AdrewardApiData { type = ad.type }));
        return changed.Count > 0 ? new() { expire = now.expire, adrewards = changed } : null;
    }

    private static IEnumerable<T> Removed<T>(Dictionary<int, T> now, Dictionary<int, T> then) =>
        then.Where(entry => !now.ContainsKey(entry.Key)).Select(static entry => entry.Value);

    private static List<T>? OrNull<T>(List<T> records) => records.Count > 0 ? records : null;
}
