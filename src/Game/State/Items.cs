using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;

namespace Brambello.Game.State;

/// <summary>Whatever can be owned has an item id: here it comes and goes.</summary>
public sealed class Items(CachingManager store)
{
    private const short Timed = 1, ByServerTime = 1;

    private InventoryCache Inventory => store.GameCache.inventoryCache;

    /// <summary>A gain, or a cost when the count is below 0. Whether the player can pay is for the caller to ask.</summary>
    public void AddItem(int itemId, long count)
    {
        if (count == 0 || itemId is 0 or (int)GoodsType.Advertisement)
            return;

        switch ((GoodsType)itemId)
        {
            case GoodsType.Heart: store.Hearts.AddHeartItem(count); break;
            case GoodsType.Diamond: store.Purse.AddDiamondCount(count, paid: false); break;
            case GoodsType.Gold: store.Purse.AddGoldCount(count, paid: false); break;
            case GoodsType.GoodsPiece:
                store.Purse.AddGoodsPieceCount(count);
                QuestManager.Instance.UpdateItemQuest(itemId, count);
                break;
            default:
                AddBaseItem(itemId, count);
                QuestManager.Instance.UpdateItemQuest(itemId, count);
                break;
        }
    }

    public long GetItemCount(int itemId)
    {
        switch ((GoodsType)itemId)
        {
            case GoodsType.Heart:
                store.Hearts.UpdateHeartTime();
                return store.Hearts.GetTotalHeartCount();
            case GoodsType.Diamond: return store.Purse.GetDiamondCount();
            case GoodsType.GoodsPiece: return store.Purse.GetGoodsPieceCount();
            case GoodsType.Gold: return store.Purse.GetGoldCount();
            default: return GetInventoryInfo(itemId)?.quantity ?? 0;
        }
    }

    public bool IsUseItem(int itemId, long useCount) => GetItemCount(itemId) >= useCount;

    public bool IsHaveItem(int itemId) => GetInventoryInfo(itemId) is { quantity: > 0 };

    /// <summary>The live record. One that has run out goes when somebody looks for it.</summary>
    public ItemApiData? GetInventoryInfo(int itemId)
    {
        if (!GameTableManager.GetData<ItemTable>(itemId, out var row) || !Inventory.items.TryGetValue(row.baseId, out var item))
            return null;
        if (item.expire <= 0)
            return item;

        var clock = TimeManager.Instance;
        if (row.timeCheck != ByServerTime)
            BeginNowIfAhead(item, clock.GetCurrentServerTimeLong);
        long now = row.timeCheck == ByServerTime ? clock.GetRealServerTimeLongNotCheckLoggedIn : clock.GetCurrentServerTimeLong;
        if (now < item.expire)
            return item;
        Inventory.items.Remove(row.baseId);
        return null;
    }

    public ItemApiData? GetInventoryInfoCopy(int itemId)
    {
        if (GetInventoryInfo(itemId) is not { } item)
            return null;

        var copy = new ItemApiData();
        copy.CopyTo(item);
        return copy;
    }

    public void AddBaseItem(int itemId, long count)
    {
        if (!GameTableManager.GetData<ItemTable>(itemId, out var row))
            return;

        if (GetInventoryInfo(itemId) is not { } item)
            Inventory.items[row.baseId] = CreateItemAPiData(row, count);
        else if (row.limitType == Timed)
            item.expire += count * row.limitTime;
        else
            item.quantity += count;
    }

    /// <summary>
    /// What a wrong clock has begun lasts as long as it would have, and not until that year. Once the clock gets there after all, the present one
    /// was wrong, and the item goes on as it was.
    /// </summary>
    private static void BeginNowIfAhead(ItemApiData item, long now)
    {
        long firstBegun = item.created + item.advance;
        if (!Calendar.IsAhead(firstBegun, now))
            Begin(firstBegun);
        else if (Calendar.IsAhead(item.created, now))
            Begin(now);

        void Begin(long time)
        {
            long earlier = item.created - time;
            item.created -= earlier;
            item.expire -= earlier;
            item.advance += earlier;
        }
    }

    public ItemApiData? CreateItemAPiData(int itemId, int count) =>
        GameTableManager.GetData<ItemTable>(itemId, out var row) ? CreateItemAPiData(row, count) : null;

    private static ItemApiData CreateItemAPiData(ItemTable row, long count)
    {
        var clock = TimeManager.Instance;
        var item = new ItemApiData { itemId = row.baseId, quantity = count, created = clock.GetCurrentServerTimeLong };
        if (row.limitType != Timed)
            return item;

        // Without a server the time begins by the device's clock: from 0 on, the item would be over at once.
        long start = row.timeCheck == ByServerTime ? clock.GetCurrentRealTimeAndCurrentTimeLong : clock.GetCurrentServerTimeLong;
        item.quantity = 1;
        item.expire = start + count * row.limitTime;
        return item;
    }

    /// <summary>Gives a new account its goods.</summary>
    public void InventoryDataInitialize(AccountConfiguration start)
    {
        long now = TimeManager.Instance.GetCurrentServerTimeLong;
        Inventory.heart.heart = start.heartInit;
        Inventory.heart.heartRT = now;
        Inventory.gold = new() { gold = start.goldInit };
        Inventory.diamond = new() { diamond = start.diaInit };
        foreach (var (itemId, count) in (start.itemIdInit ?? []).Zip(start.itemCountInit ?? []))
            if (itemId != 0 && count != 0)
                Inventory.items[itemId] = new() { itemId = itemId, quantity = count, created = now };
    }
}
