using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Lobby.Shop.Cells;

/// <summary>A package that has a window of its own.</summary>
public sealed class UIScrollItemLimtiTimeShop : UIShopItemBase
{
    public ShopBuyLimtiTimeItemInfo? mContents;

    public override void SetInfo(ShopTable row, Action<ShopTable>? click, Action? refresh)
    {
        base.SetInfo(row, click, refresh);
        mContents?.SetInfo(row);
    }

    [Operation]
    public void OnDeatilClick() => UIPackageItemExplainPopup.Open(mTable.itemId);
}

/// <summary>Shows what a package holds, as icons with counts.</summary>
public sealed class ShopBuyLimtiTimeItemInfo : Component
{
    public AtlasSprite[] mContentSprites = [];
    public Label[] mContentCounts = [];

    public void SetInfo(ShopTable row) => PackageContents.Show(row.itemId, mContentSprites, mContentCounts);
}
