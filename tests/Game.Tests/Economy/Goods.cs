using Brambello.Game.State;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Economy;

/// <summary>The things that can be earned and spent, and what the shops ask for them.</summary>
public static class Goods
{
    public const int Heart = (int)GoodsType.Heart, Diamond = (int)GoodsType.Diamond, Gold = (int)GoodsType.Gold;
    public const int Hammer = 9010, Dynamite = 9011, Shuffle = 9012, Moves = 9020, Rainbow = 9021, Bombs = 9022;
    public const int Apple = 950401, Medicine = 950402;

    public static int[] Items { get; } = [Hammer, Dynamite, Shuffle, Moves, Rainbow, Bombs];

    /// <summary>What only changes when the player does something. Hearts come back by themselves, and timed items run out.</summary>
    public static int[] Counted { get; } = [Gold, Diamond, .. Items, Apple, Medicine];

    public static List<ShopTable> Shop => [.. GameTableManager.Instance.FindTable<ShopTable>()!];

    public static long Held(int item) => CachingManager.Instance.Items.GetItemCount(item);

    /// <summary>The rows that sell the item for gold or diamonds, the smallest pack first.</summary>
    public static List<ShopTable> Packs(int item) => [.. Shop.Where(row => row.itemId == item && row.price > 0).OrderBy(static row => row.itemCount)];

    /// <summary>The worth in gold: a diamond by the smallest pack of gold that it buys, anything else by its own smallest pack.</summary>
    public static double Worth(int item, double count)
    {
        if (item == Gold)
            return count;
        if (item == Diamond)
            return count * Packs(Gold)[0].itemCount / Packs(Gold)[0].price;
        return Packs(item) is [var pack, ..] ? count * Worth(pack.moneyType, pack.price) / pack.itemCount : 0;
    }
}
