using Brambello.Game.Net;
using Brambello.Game.State.Records;

namespace Brambello.LocalServer.Sync;

internal static class StateMerge
{
    /// <summary>Lists are merged by key, single records replaced; what the changes don't name stays.</summary>
    public static void Apply(this PlayerState state, RQCacheChangeUploadPacket changes)
    {
        state.item.items = Merge(state.item.items, changes.items, static item => item.itemId);
        state.evt.events = Merge(state.evt.events, changes.events, static record => record.eventId);
        state.shop.purchases = Merge(state.shop.purchases, changes.purchases, static purchase => purchase.productId);
        state.theme.themes = Merge(state.theme.themes, changes.themes, static world => world.theme);
        state.adreward = Merge(state.adreward, changes.adreward);
        state.adrewardServerTime = Merge(state.adrewardServerTime, changes.adrewardServerTime);

        state.heart = changes.heart ?? state.heart;
        state.gold = changes.gold ?? state.gold;
        state.diamond = changes.diamond ?? state.diamond;
        state.star = changes.star ?? state.star;
        state.user = changes.user ?? state.user;
        state.quest = changes.quest ?? state.quest;
        state.attend = changes.attend ?? state.attend;
        state.playpass = changes.playpass ?? state.playpass;
        state.challenge = changes.challenge ?? state.challenge;
        state.beginner = changes.beginner ?? state.beginner;
        state.lastTime = changes.lastTime;
    }

    private static List<T> Merge<T>(List<T> stored, List<T>? changed, Func<T, long> keyOf)
    {
        if (changed is null)
            return stored;

        var merged = new OrderedDictionary<long, T>();
        foreach (var record in stored.Concat(changed))
            merged[keyOf(record)] = record;
        return [.. merged.Values];
    }

    /// <summary>Counters of another day begin anew.</summary>
    private static AdrewardTabData? Merge(AdrewardTabData? stored, AdrewardTabData? changed)
    {
        if (changed is null)
            return stored;
        var sameDay = stored?.expire == changed.expire ? stored.adrewards : [];
        return new() { expire = changed.expire, adrewards = Merge(sameDay, changed.adrewards, static ad => ad.type) };
    }
}
