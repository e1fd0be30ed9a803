using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Game.Ui.Items;

/// <summary>The icon of an item, alike in every window. <see cref="UIUtils.CreateItem"/> makes one.</summary>
public sealed class UIStandardItem : Component
{
    public UIStandardItemBase? mItemList;

    /// <summary>Takes touches while the item is a package, whose contents can be looked at.</summary>
    public TouchArea? mCollider;

    public void SetItem(int index) => mItemList.Alive()?.SetItemInfo(index, this);

    public void IsPackageItem(bool isPackage) => mCollider.SetEnableSelf(isPackage);
}
