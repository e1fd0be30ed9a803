using Brambello.Game.Daily.Quests;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;

namespace Brambello.Game.State;

/// <summary>Gold, diamonds and star pieces. What was bought with money is counted apart, and spent first.</summary>
public sealed class Purse(CachingManager store)
{
    private InventoryCache Inventory => store.GameCache.inventoryCache;

    public long GetGoldCount() => Inventory.gold.gold;

    public long GetDiamondCount() => Inventory.diamond.diamond;

    public short GetGoodsPieceCount() => Inventory.pice.star;

    public void AddGoldCount(long count, bool paid)
    {
        var purse = Inventory.gold;
        purse.gold += count;
        Book(count, paid, ref purse.paidGold, ref purse.paidGoldSum, ref purse.usedGold);
        QuestManager.Instance.UpdateItemQuest((int)GoodsType.Gold, count);
    }

    public void AddDiamondCount(long count, bool paid)
    {
        var purse = Inventory.diamond;
        purse.diamond += count;
        Book(count, paid, ref purse.paidDia, ref purse.paidDiaSum, ref purse.usedDia);
        QuestManager.Instance.UpdateItemQuest((int)GoodsType.Diamond, count);
    }

    public void AddGoodsPieceCount(long count) =>
        Inventory.pice.star = (short)Math.Clamp(Inventory.pice.star + count, short.MinValue, short.MaxValue);

    /// <summary>How many percent of a cost (below 0) are paid with bought goods.</summary>
    public long GetPersent(int itemId, long count)
    {
        long bought = (GoodsType)itemId switch
        {
            GoodsType.Gold => Inventory.gold.paidGold,
            GoodsType.Diamond => Inventory.diamond.paidDia,
            _ => 0,
        };
        return count < 0 ? Math.Min(bought * 100 / -count, 100) : 0;
    }

    public GoldTabData GetCopyGoldData()
    {
        var purse = Inventory.gold;
        return new() { gold = purse.gold, paidGold = purse.paidGold, paidGoldSum = purse.paidGoldSum, usedGold = purse.usedGold };
    }

    public DiaTabData GetCopyDiamondData()
    {
        var purse = Inventory.diamond;
        return new() { diamond = purse.diamond, paidDia = purse.paidDia, paidDiaSum = purse.paidDiaSum, usedDia = purse.usedDia };
    }

    public StarTabData GetCopyStarData() => new() { star = Inventory.pice.star, finalStage = Inventory.pice.finalStage };

    private static void Book(long count, bool paid, ref long bought, ref long boughtEver, ref long spentEver)
    {
        if (count < 0)
        {
            bought = Math.Max(bought + count, 0);
            spentEver -= count;
        }
        else if (paid)
        {
            bought += count;
            boughtEver += count;
        }
    }
}
