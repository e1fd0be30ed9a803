using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Tests.Ui;

public sealed class StandardItemTests : ContentWindowTest
{
    private const int Diamond = 6, Package = 950501, Unknown = 77;

    private readonly Node parent;

    public StandardItemTests()
    {
        foreach (string archive in (string[])["tables", "images", "uitemplates"])
            AssetBundleManager.Instance.LoadFileAssetBundle(archive);
        GameTableManager.Instance.LoadItemTable();
        foreach (object? _ in GameTableManager.Instance.LoadLocailTable())
        {
        }

        parent = SceneWorld.AddRoot("parent");
    }

    private UIStandardItem Item => Assert.Single(parent.GetAllBelow<UIStandardItem>(hiddenToo: true));

    [Fact]
    public void One_icon_shows_item_after_item_and_only_packages_take_touches()
    {
        var cell = parent.Add<UIitemAndCount>();
        (cell.mItemParent, cell.mCount) = (parent, parent.AddChild("count").Add<Label>());
        foreach (var (item, icon, isOpen) in ((int, string, bool)[])[(Diamond, "item_diamond", false),
            (Package, "item_bag_beginner", true), (Unknown, "", false)])
        {
            cell.SetItemInfo(item, 1234567);
            Assert.Equal((icon, isOpen), (Item.mItemList!.mIcon!.SpriteName, Item.mCollider!.Enabled));
        }

        Assert.Equal("x1,234,567", cell.mCount.Text);
    }

    [Fact]
    public void A_row_names_the_item_also_when_there_is_none()
    {
        var row = parent.Add<UIScrollItemReward>();
        (row.mItemParent, row.mDesc) = (parent, parent.AddChild("text").Add<Label>());
        row.SetInfo(Diamond, 1500, null);
        Assert.Equal($"{Text(2000006)}x1500", row.mDesc.Text);
        row.SetInfo(Unknown, 1, null);
        Assert.StartsWith("아이템 테이블에 없는", row.mDesc.Text);
        Assert.Equal("", Item.mItemList!.mIcon!.SpriteName);
    }
}
