/*
 * Turns opened mails into goods, in two separate steps. GetMailOpenItemTotalList builds the
 * request, adding the goods to copies of the player's records, so the local state doesn't change
 * yet. Grant then applies one mail to the local state, logs it and adds it to the rewards to show.
 * Both use PaidPart to tell bought gold and diamonds from the rest, so the two sides must be
 * changed together.
 */
using System.Globalization;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Social.Mails;

/// <summary>Applies the goods in mails to the player's state.</summary>
internal static class MailGoods
{
    private const short Timed = 1;

    private static CachingManager Store => CachingManager.Instance;

    /// <summary>Whether opening the mail brings goods. A package brings nothing.</summary>
    public static bool HasGoods(Mail mail) => GameTableManager.GetData<ItemTable>(mail.itemId, out var item) && item.package == 0;

    public static void Grant(Mail mail, List<RewardItem> rewards)
    {
        // Of 100 gold with a paidQty of 30, 30 go to the purse as paid and the other 70 through
        // AddItem. For other goods the paid part is 0 and AddItem gets everything.
        long paid = PaidPart(mail);
        if (paid > 0 && mail.itemId == (int)GoodsType.Gold)
            Store.Purse.AddGoldCount(paid, paid: true);
        else if (paid > 0)
            Store.Purse.AddDiamondCount(paid, paid: true);
        Store.Items.AddItem(mail.itemId, mail.quantity - paid);
        Store.Logs.AddCommonItemLogCache(LogSubType.MAIL_OPEN, mail.itemId, mail.quantity, val1: mail.id);
        RewardPopups.AddRewardItemItem(rewards, new() { itemId = mail.itemId, quantity = mail.quantity });
        if (GameTableManager.GetNullableData<ItemTable>(mail.itemId)?.baseId == GameTableManager.Instance.ContentsConf?.adRemove)
            UIEvent.Invoke<EventShopBuyRemoveItem>();
    }

    /// <summary>The request that opens these mails. One whose item the game doesn't know is left alone.</summary>
    public static RQMailOpenPacketBody GetMailOpenItemTotalList(List<Mail> mails)
    {
        var request = new RQMailOpenPacketBody();
        foreach (var mail in mails.Where(static mail => GameTableManager.IsContainsData<ItemTable>(mail.itemId)))
        {
            // The id is sent for a package too, so that mail is opened although it adds no goods.
            request.mails.Add(mail.id.ToString(CultureInfo.InvariantCulture));
            if (HasGoods(mail))
                SetRQMailOpenPacketBody(request, mail);
        }

        return request;
    }

    /// <summary>Adds a mail's goods to the request's copies of the player's records.</summary>
    private static void SetRQMailOpenPacketBody(RQMailOpenPacketBody request, Mail mail)
    {
        request.items ??= [];

        switch ((GoodsType)mail.itemId)
        {
            case GoodsType.Gold:
                // The copy is made at the first gold mail and reused by later ones. With 500 gold,
                // two mails of 100 make 700 in one record.
                request.gold ??= Store.Purse.GetCopyGoldData();
                // The total takes the whole quantity and the paid fields only their share of it:
                // 100 with 30 paid adds 100 here and 30 to each of the next two.
                request.gold.gold += mail.quantity;
                request.gold.paidGold += PaidPart(mail);
                request.gold.paidGoldSum += PaidPart(mail);
                break;
            case GoodsType.Diamond:
                request.diamond ??= Store.Purse.GetCopyDiamondData();
                request.diamond.diamond += mail.quantity;
                request.diamond.paidDia += PaidPart(mail);
                request.diamond.paidDiaSum += PaidPart(mail);
                break;
            case GoodsType.Heart:
                request.heart ??= Store.Hearts.GetCopyHeartData();
                // Hearts beyond the maximum are lost: with a maximum of 50, 45 and 10 make 50.
                // Without the configuration there is no such limit.
                request.heart.heart = Math.Min(request.heart.heart + mail.quantity, GameTableManager.Instance.ContentsConf?.heartMax ?? int.MaxValue);
                break;
            case GoodsType.GoodsPiece:
                request.star ??= Store.Purse.GetCopyStarData();
                request.star.star += (short)mail.quantity;
                break;
            default:
                AddToItems(request.items, mail);
                break;
        }
    }

    private static void AddToItems(List<ItemApiData> items, Mail mail)
    {
        GameTableManager.GetData<ItemTable>(mail.itemId, out var row);
        // Records are looked up by the base id, so mails with different items of one base add up
        // in the same record.
        var record = items.Find(item => item.itemId == row.baseId);
        if (record is null)
        {
            record = Store.Items.GetInventoryInfoCopy(mail.itemId);
            // A player who doesn't own the item yet gets a new record that already has the mail's
            // quantity. The variable stays null for it, so the method returns below and doesn't
            // count the goods twice.
            items.Add(record ?? Store.Items.CreateItemAPiData(mail.itemId, mail.quantity)!);
        }

        if (record is null)
            return;

        // A timed item gains time instead of number: a limitTime of 7 and a quantity of 2 move the
        // expiry by 14.
        if (row.limitType == Timed)
            record.expire += row.limitTime * mail.quantity;
        else
            record.quantity += mail.quantity;
    }

    /// <summary>The gold or diamonds of a mail that count as bought.</summary>
    private static long PaidPart(Mail mail) => (GoodsType)mail.itemId is GoodsType.Gold or GoodsType.Diamond ? Math.Max(mail.paidQty, 0) : 0;
}
