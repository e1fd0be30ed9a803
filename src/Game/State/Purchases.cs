using Brambello.Game.Core.Time;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.State;

/// <summary>The player's purchases, as far as they limit further ones.</summary>
public sealed class Purchases(CachingManager store)
{
    /// <summary>No date lies before these, so a count with such an end is never reset.</summary>
    private const int OnceEnd = 0, NoEnd = -1;

    private Dictionary<int, PurchaseApiData> Records => store.GameCache.inventoryCache.purchases;

    /// <summary>A copy; null when the player never took the offer.</summary>
    public PurchaseApiData? GetCopyLimitInfo(int index)
    {
        if (Records.GetValueOrDefault(index) is not { } purchase)
            return null;

        var copy = new PurchaseApiData();
        copy.CopyTo(purchase);
        return copy;
    }

    /// <summary>How often the offer was taken in its present period.</summary>
    public short GetLimitUseCount(int index) => Records.GetValueOrDefault(index)?.count ?? 0;

    /// <summary>When the offer can be taken again, by the device's clock; 0 when it has no cool time.</summary>
    public long GetPurchaseCooltime(int index) => Records.GetValueOrDefault(index)?.available ?? 0;

    /// <summary>Counts a purchase. An offer with neither a limit nor a cool time gets no record.</summary>
    public void LimitCountAdd(int index, long buyTime, bool isCash)
    {
        if (FindOnSale(index) is not { } offer || offer is { limitType: LimitDayType.None, cooltime: < 1 })
            return;

        var purchase = Records[index] = Records.GetValueOrDefault(index) ?? new() { productId = index };
        if (offer.limitType != LimitDayType.None)
        {
            purchase.count++;
            purchase.date = BuyItemGetExpireTime(offer.limitType);
        }

        if (offer.cooltime >= 1)
            purchase.available = buyTime + offer.cooltime;
        purchase.isCash = isCash;
    }

    /// <summary>The first day after the present period, as a number like 20240131.</summary>
    public static int GetExpireTime(LimitDayType limitType) => limitType switch
    {
        LimitDayType.Once => OnceEnd,
        LimitDayType.Day => TimeManager.Instance.DayExpire,
        LimitDayType.Week => TimeManager.Instance.WeekExpire,
        LimitDayType.Month => TimeManager.Instance.MonthExpire,
        _ => NoEnd,
    };

    /// <summary>The date that a purchase made now is stored with.</summary>
    public static int BuyItemGetExpireTime(LimitDayType limitType) => GetExpireTime(limitType == LimitDayType.Once ? LimitDayType.Day : limitType);

    /// <summary>
    /// Resets the counts whose period is over, and sorts the offers again, which begin with what can be bought.
    /// Cool times run on, unless a wrong clock has set them.
    /// </summary>
    public void PurchaseLimitInfoExpireRefrsh()
    {
        foreach (var (index, purchase) in Records)
        {
            if (purchase is null)
                Records.Remove(index);
            else if (FindOnSale(purchase.productId) is { } offer)
                Refresh(purchase, offer);
        }

        GameTableManager.Instance.ShopTableSortingAll();
    }

    private static void Refresh(PurchaseApiData purchase, ShopTable offer)
    {
        if (Calendar.IsAhead(purchase.available, TimeManager.Instance.GetCurrentServerTimeLong + offer.cooltime))
            purchase.available = 0;

        int end = GetExpireTime(offer.limitType);
        if (!Calendar.IsPast(purchase.date, end, LatestExpireTime(offer.limitType)))
            return;
        purchase.count = 0;
        purchase.date = end;
    }

    /// <summary>The last date that a right clock may have stored a purchase with.</summary>
    private static int LatestExpireTime(LimitDayType limitType)
    {
        var clock = TimeManager.Instance;
        return limitType switch
        {
            LimitDayType.Day => clock.GetNextDayIntTime(clock.LatestLocalTime),
            LimitDayType.Week => clock.GetNextWeekIntTime(clock.LatestLocalTime),
            LimitDayType.Month => clock.GetNextMonthIntTime(clock.LatestLocalTime),
            _ => int.MaxValue,
        };
    }

    private static ShopTable? FindOnSale(int index) => GameTableManager.GetNullableData<ShopTable>(index) is { onSale: 1 } offer ? offer : null;
}
