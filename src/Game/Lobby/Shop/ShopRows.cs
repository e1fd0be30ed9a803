using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby.Shop;

/// <summary>Reads what the shops need from a row of their table.</summary>
public static class ShopRows
{
    public static bool IsPaidByAd(this ShopTable row) => row.moneyType == (int)GoodsType.Advertisement;

    /// <summary>The name of the item that describes the row; some names have a place for the count. Empty for an unknown item.</summary>
    public static string Title(this ShopTable row)
    {
        if (GameTableManager.GetNullableData<ItemTable>(row.itemIndex) is not { } item)
            return "";
        return row.textSynth == 1 ? UIUtils.StringFormat(item.name, row.itemCount) : GameTableManager.GetText(item.name);
    }
}
