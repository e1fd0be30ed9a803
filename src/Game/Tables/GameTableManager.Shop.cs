namespace Brambello.Game.Tables;

public sealed partial class GameTableManager
{
    private readonly Dictionary<int, List<ShopTable>> ShopOfTapTable = [];

    /// <summary>Returns how often the player took an offer in its present period, null if never. The player's state sets it.</summary>
    public Func<int, int?> PurchasesOf { get; set; } = _ => null;

    /// <summary>Checks again whether a shop has something free to take, and shows its badge. The windows set it.</summary>
    public Action<ShopType> RefreshFreeBadge { get; set; } = _ => { };

    /// <summary>Unix time at which the next free offer comes back, 0 when none is known.</summary>
    public long mRefresShopBadgeRefreshTime { get; set; }

    public void LoadShopTable()
    {
        AddTable<ShopTable>("shop.csv");
        ShopTableWrapping();
    }

    public void ShopTableWrapping()
    {
        ShopOfTapTable.Regroup(Rows<ShopTable>(), row => row.onSale > 0 ? row.tab : null);
        ShopTableSortingAll();
    }

    public void ShopTableSortingAll()
    {
        foreach (var offers in ShopOfTapTable.Values)
            offers.Sort(ShopWrppingTableSorting);
    }

    /// <summary>What can still be bought comes first, then the higher <c>sort</c>.</summary>
    public int ShopWrppingTableSorting(ShopTable x, ShopTable y) =>
        (BuyAllShopItem(x), -x.sort, x.index).CompareTo((BuyAllShopItem(y), -y.sort, y.index));

    public bool BuyAllShopItem(ShopTable row) => PurchasesOf(row.index) >= row.limitCount;

    public List<ShopTable> GetTabShopTableList(int tab) => ShopOfTapTable.GetValueOrDefault(tab) ?? [];

    public int GetShopTableCount(int tab) => GetTabShopTableList(tab).Count;

    public ShopTable? GetTabShopTable(int tab, int index) =>
        GetTabShopTableList(tab) is var offers && index >= 0 && index < offers.Count ? offers[index] : null;

    public void ShopAllBadgeRefrsh()
    {
        mRefresShopBadgeRefreshTime = 0;
        RefreshFreeBadge(ShopType.HEART);
        RefreshFreeBadge(ShopType.NORMAL);
    }

    public void SetShopBadgAllCheck() => ShopAllBadgeRefrsh();

    /// <summary>Checks the badge of the shop that sells an offer.</summary>
    public void SetShopBadgCheck(int index)
    {
        if (FindData<ShopTable>(index, out var offer))
            SetShopBadgeCheck((ShopType)offer.tab);
    }

    public void SetShopBadgeCheck(ShopType type)
    {
        if (type is ShopType.HEART or ShopType.NORMAL)
            RefreshFreeBadge(type);
    }
}
