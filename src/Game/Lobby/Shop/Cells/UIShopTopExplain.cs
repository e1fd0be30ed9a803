using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Lobby.Shop.Cells;

/// <summary>The offer above the main shop's list.</summary>
public sealed class UIShopTopExplain : UIScrollItemShopBase
{
    private const int Gift = 1000056;

    public Label? mDescription, mCount;

    public override void SetInfo(ShopTable row, Action<ShopTable>? click, Action? refresh)
    {
        base.SetInfo(row, click, refresh);
        mDescription.SetText(GameTableManager.GetText(Gift));
        mCount.SetText($"+{row.itemCount + row.bonus}");
    }
}
