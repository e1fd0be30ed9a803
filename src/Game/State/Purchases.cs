using Brambello.Game.State.Records;

namespace Brambello.Game.State;

/// <summary>What the player took from the shops, as far as it limits what else there is to take.</summary>
public sealed class Purchases(CachingManager store)
{
    /// <summary>A copy; null when the player never took the offer.</summary>
    public PurchaseApiData? GetCopyLimitInfo(int index)
    {
        if (!store.GameCache.inventoryCache.purchases.TryGetValue(index, out var purchase)) return null;
        var copy = new PurchaseApiData();
        copy.CopyTo(purchase);
        return copy;
    }
}
