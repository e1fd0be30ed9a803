using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Lobby.Shop.Cells;

/// <summary>A cell that shows a row's item and count.</summary>
public class UIScrollItemShopBase : UIShopItemBase
{
    public ShopBuyItemInfo mBuyItemInfo = null!;

    public override void SetInfo(ShopTable row, Action<ShopTable>? click, Action? refresh)
    {
        base.SetInfo(row, click, refresh);
        mBuyItemInfo.SetInfo(row, mPriceButtonType);
    }
}

/// <summary>The widgets of <see cref="UIScrollItemShopBase"/>.</summary>
public sealed class ShopBuyItemInfo : Component
{
    private const int OnSale = 0, NotOnSale = 1;
    private const int Minutes = 2050012;

    public AtlasSprite? mBuySprite;
    public Label[] mCountLabels = [];

    /// <summary>How long a timed item lasts; empty for any other.</summary>
    public Label? mDuration;

    /// <summary>The cell's background while the row can be taken, and while it can't.</summary>
    public Node?[] mBaseObjects = [];

    public void SetInfo(ShopTable row, ShopButtonType state)
    {
        mBuySprite.ShowItem(row.itemIndex);
        string count = UIUtils.GetCountComma(row.itemCount);
        foreach (var label in mCountLabels)
            label.SetText(row.bonus == 0 ? count : $"{count}+{UIUtils.GetCountComma(row.bonus)}");
        var item = GameTableManager.GetNullableData<ItemTable>(row.itemId);
        mDuration.SetText(item is { limitType: 1 } timed ? UIUtils.StringFormat(Minutes, timed.limitTime * row.itemCount / 60) : "");
        mBaseObjects.ShowGroupArrayObject(state is ShopButtonType.PERCHASE or ShopButtonType.AD ? OnSale : NotOnSale);
    }
}
