using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Lobby.Shop.Cells;

/// <summary>A package in the main shop's list.</summary>
public sealed class UIScrollItemShopPackage : UIShopItemBase
{
    public ShopBuyPackageItemInfo mPackageInfo = null!;
    public ShopBuyLimtiTimeItemInfo? mContents;

    public override void SetInfo(ShopTable row, Action<ShopTable>? click, Action? refresh)
    {
        base.SetInfo(row, click, refresh);
        mPackageInfo.SetInfo(row);
        mContents?.SetInfo(row);
    }

    [Operation]
    public void OnDeatilClick() => UIPackageItemExplainPopup.Open(mTable.itemId);
}

/// <summary>The name and the sprites of a package.</summary>
public sealed class ShopBuyPackageItemInfo : Component
{
    public Label? mTitle;
    public AtlasSprite? mItemImage, mExplainIcon;

    public void SetInfo(ShopTable row)
    {
        if (GameTableManager.GetNullableData<ItemTable>(row.itemIndex) is not { } item)
            return;

        mTitle.SetText(row.Title());
        if (GameTableManager.GetNullableData<PackageTable>(item.baseId) is { } package)
            mItemImage.SetSprite(package.shopImg);
        mExplainIcon.SetSprite(item.iconlist);
    }
}
