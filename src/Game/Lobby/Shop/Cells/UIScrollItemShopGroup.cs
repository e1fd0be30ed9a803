using Brambello.Engine.Scenes;
using Brambello.Game.Tables;

namespace Brambello.Game.Lobby.Shop.Cells;

/// <summary>One line of the main shop. The packages come first, one to a line; then the gold, two to a line.</summary>
public sealed class UIScrollItemShopGroup : Component
{
    private const int GoldInLine = 2;
    private const int Packages = (int)ShopType.NORMAL_PACKAGE, Gold = (int)ShopType.NORMAL;

    public UIScrollItemShopPackage? mPackageItem;
    public UIScrollItemGoods[] mGoldShopItemList = [];

    public static int LineCount => Tables.GetShopTableCount(Packages) + (Tables.GetShopTableCount(Gold) + GoldInLine - 1) / GoldInLine;

    private static GameTableManager Tables => GameTableManager.Instance;

    /// <summary>The line that shows an offer; null for one that the list doesn't have.</summary>
    public static int? LineOf(int offer)
    {
        int package = Tables.GetTabShopTableList(Packages).FindIndex(row => row.index == offer);
        if (package >= 0)
            return package;
        int gold = Tables.GetTabShopTableList(Gold).FindIndex(row => row.index == offer);
        return gold >= 0 ? Tables.GetShopTableCount(Packages) + gold / GoldInLine : null;
    }

    public void SetItemInfo(int line, Action<ShopTable> click, Action refresh)
    {
        Show(mPackageItem, Tables.GetTabShopTable(Packages, line));
        int goldLine = line - Tables.GetShopTableCount(Packages);
        for (int i = 0; i < mGoldShopItemList.Length; i++)
            Show(mGoldShopItemList[i], goldLine >= 0 ? Tables.GetTabShopTable(Gold, goldLine * mGoldShopItemList.Length + i) : null);

        void Show(UIShopItemBase? cell, ShopTable? offer)
        {
            cell.SetActiveSelf(offer is not null);
            if (offer is { } row)
                cell?.SetInfo(row, click, refresh);
        }
    }
}
