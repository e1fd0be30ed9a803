using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Lobby.Shop;

/// <summary>Checks whether a row of the shops can be taken now. A refusal may show a toast; nothing here changes what the player has.</summary>
public static class ShopChecks
{
    private const int HeartsAreUnlimited = 1200040;

    private static Purchases Purchases => CachingManager.Instance.Purchases;

    private static long Now => TimeManager.Instance.GetCurrentServerTimeLong;

    /// <summary>Whether the player has room for these hearts.</summary>
    public static bool IsRecivedHeart(int count)
    {
        var store = CachingManager.Instance;
        if (store.Hearts.IsUseHeartPeriod())
            return Refuse(HeartsAreUnlimited);
        return store.Items.GetItemCount((int)GoodsType.Heart) + count <= GameTableManager.Instance.ContentsConf?.heartMax || Refuse(TextId.TooManyHearts);
    }

    /// <summary>Whether the player has room for the row's goods; only hearts have a maximum.</summary>
    public static bool HasRoomFor(ShopTable row) => row.itemId != (int)GoodsType.Heart || IsRecivedHeart(row.itemCount);

    /// <summary>Whether the row's limit is reached, whatever period the purchases were counted in.</summary>
    public static bool IsSoldOut(ShopTable row) => row.limitType != LimitDayType.None && Purchases.GetLimitUseCount(row.index) >= row.limitCount;

    /// <summary>Whether the row exists and is not sold out.</summary>
    public static bool CanBuyLimitItem(int index) => GameTableManager.GetNullableData<ShopTable>(index) is { } row && !IsSoldOut(row);

    /// <summary>Passes while the row is not sold out.</summary>
    /// <param name="toastIndex">The text of a refusal, 0 for none.</param>
    public static bool LimitCountCheck(ShopTable shopTable, int toastIndex) => !IsSoldOut(shopTable) || Refuse(toastIndex);

    /// <summary>True when the row is sold out in a period that has not ended.</summary>
    public static bool ShopLimitDayCheck(ShopTable shopTable) =>
        Purchases.GetCopyLimitInfo(shopTable.index) is { } taken && IsSoldOut(shopTable)
        && (shopTable.limitType == LimitDayType.Once || taken.date >= TimeManager.Instance.DayExpire);

    /// <summary>Passes when the row's cool time is over.</summary>
    /// <inheritdoc cref="LimitCountCheck"/>
    public static bool CooltimeCheck(ShopTable shopTable, int toastIndex) =>
        shopTable.cooltime <= 0 || Purchases.GetPurchaseCooltime(shopTable.index) <= Now || Refuse(toastIndex);

    /// <summary>Whether a shop has something free to take now. When something comes back later, the tables note the time.</summary>
    public static bool FreeItemCheck(ShopType shop)
    {
        var tables = GameTableManager.Instance;
        foreach (var offer in tables.GetTabShopTableList((int)shop))
        {
            if (offer.price != 0)
                continue;
            if (Purchases.GetCopyLimitInfo(offer.index) is not { } taken)
                return true;

            if (offer.moneyType != (int)GoodsType.Advertisement || Now >= taken.available)
            {
                if (taken.count < offer.limitCount)
                    return true;
            }
            else if (tables.mRefresShopBadgeRefreshTime == 0 || taken.available < tables.mRefresShopBadgeRefreshTime)
            {
                tables.mRefresShopBadgeRefreshTime = taken.available;
            }
        }

        return false;
    }

    public static bool TopWidgetFreeNormalShop() => FreeItemCheck(ShopType.NORMAL) || FreeItemCheck(ShopType.NORMAL_TOP);

    public static void RefreshFreeBadge(ShopType shop)
    {
        if (shop == ShopType.HEART)
            UIEvent.HeartShopFreeBadge = FreeItemCheck(shop);
        else
            UIEvent.NormalShopFreeBadge = TopWidgetFreeNormalShop();
    }

    private static bool Refuse(int text)
    {
        if (text > 0)
            UIWindowToast.Show(text);
        return false;
    }
}
