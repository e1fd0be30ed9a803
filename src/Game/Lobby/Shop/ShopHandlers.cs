using System.Globalization;
using Brambello.Game.Account;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Lobby.Shop;

/// <summary>
/// Purchases and draws. Price and goods lie in the same save file, and nothing writes it between their steps:
/// a game that is killed keeps both or neither.
/// </summary>
internal static class ShopHandlers
{
    private const int DiamondAdOffer = 921000;

    private static CachingManager Store => CachingManager.Instance;

    /// <summary>False, with nothing changed, for an offer that can't be paid or received; the player is told why. The shop asks for limits.</summary>
    public static bool OnShopBuyMessage(ShopBuyMsg msg)
    {
        if (!GameTableManager.GetData<ShopTable>(msg.shopTableIndex, out var offer))
            return false;
        if (!UIUtils.GoodsCheck((GoodsType)offer.moneyType, offer.price))
            return false;
        if (offer.itemId == (int)GoodsType.Heart && !ShopChecks.IsRecivedHeart(CountOf(offer)))
            return false;
        if (!GameTableManager.GetData<ItemTable>(offer.itemId, out var item))
            return false;

        // A pass that is bought in the first moment of a month belongs to the new season, whose beginning would else take it away.
        if (offer.itemId == GameTableManager.Instance.ContentsConf?.attendanceId)
            Store.PlayPass.PlayPassSeasonRefrsh();
        Store.Purchases.LimitCountAdd(offer.index, TimeManager.Instance.GetCurrentServerTimeLong, isCash: false);
        AddShopLogData(offer);
        if (item.package == 1)
            GrantPackage(offer.itemId);
        else
            GrantGoods(offer);
        TakePrice(offer);
        Store.DirtyCaching();
        SendAttribution(offer);
        ShopUseItemLog(offer);
        ShopGetItemLog(offer);
        return true;
    }

    public static void OnAvatarGachaMessage(AvatarGachaMsg msg)
    {
        Store.Items.AddItem(msg.useItemIndex, -1);
        Store.Items.AddItem(msg.gachaItemIndex, 1);
        Store.Logs.AddCommonItemLogCache(LogSubType.SHOP_GACHA, msg.useItemIndex, -1, val1: msg.gachaItemIndex);
        UIEvent.Invoke<EventGoodsChange>();
        Store.DirtyCaching();
    }

    private static int CountOf(ShopTable offer) => offer.itemCount + offer.bonus;

    private static void GrantPackage(int itemId)
    {
        if (!GameTableManager.GetData<PackageTable>(itemId, out var package))
            return;
        foreach (var (content, count) in (package.content ?? []).Zip(package.count ?? []))
            Store.Items.AddItem(content, count);
    }

    /// <summary>Gold and diamonds keep the paid share of what they were bought with, so this comes before the price is taken.</summary>
    private static void GrantGoods(ShopTable offer)
    {
        int count = CountOf(offer);
        long paid = Store.Purse.GetPersent(offer.moneyType, -offer.price) * count / 100;
        if (paid > 0 && offer.itemId == (int)GoodsType.Gold)
            Store.Purse.AddGoldCount(paid, paid: true);
        else if (paid > 0 && offer.itemId == (int)GoodsType.Diamond)
            Store.Purse.AddDiamondCount(paid, paid: true);
        else
            paid = 0;
        Store.Items.AddItem(offer.itemId, count - paid);
    }

    private static void TakePrice(ShopTable offer)
    {
        if (offer.moneyType == (int)GoodsType.Cash)
            return;

        if (offer.moneyType == (int)GoodsType.Advertisement)
        {
            Store.Logs.AddCommonItemLogCache(LogSubType.AD_REWARD, offer.moneyType, offer.price, val1: offer.itemId);
            return;
        }

        Store.Items.AddItem(offer.moneyType, -offer.price);
        Store.Logs.AddCommonItemLogCache(LogSubType.SHOP_USE, offer.moneyType, -offer.price, val1: offer.itemId);
        Store.Logs.AddCommonItemLogCache(LogSubType.SHOP_GET, offer.itemId, CountOf(offer), val1: offer.index);
    }

    private static void AddShopLogData(ShopTable offer) =>
        Store.Logs.AddShopLogCache(new() { date = TimeManager.Instance.GetLogDate, productId = offer.index, moneyType = offer.moneyType, price = offer.price });

    private static void SendAttribution(ShopTable offer)
    {
        string? name = offer.index switch
        {
            DiamondAdOffer when offer.moneyType == (int)GoodsType.Advertisement => "shop_ad_dia1",
            921101 => "shop_gold_50",
            921102 => "shop_gold_110",
            923000 => "heartshop_1heart",
            923001 => "heartshop_3heart",
            _ => null,
        };
        if (name is not null)
            AttributionManager.Instance.SendEvent(name, once: false);
    }

    private static void ShopUseItemLog(ShopTable offer)
    {
        string? spentOn = offer.tab switch { 2 => "Gold", 3 => "Heart", 5 => "Package", 7 => "AdRemove", > 100 => "BoosterItem", _ => null };
        if (offer.moneyType == (int)GoodsType.Gold && spentOn is not null)
            Report("GoldUse", spentOn, offer.price, offer);
    }

    private static void ShopGetItemLog(ShopTable offer)
    {
        if (offer.itemId == (int)GoodsType.Heart)
            Report("HeartGet", "Shop", CountOf(offer), offer);
        if (offer.itemId == (int)GoodsType.Gold)
            Report("GoldGet", "Shop", CountOf(offer), offer);
    }

    private static void Report(string name, string key, int amount, ShopTable offer) =>
        LogManager.Send(name, new() { [key] = new(amount), ["ShopID"] = new(TypeCode.String, offer.itemId.ToString(CultureInfo.InvariantCulture)) });
}
