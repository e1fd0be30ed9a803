using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class ItemReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<ItemTable>())
        {
            Text("item", row.name, row.desc);
            Named<ItemTable>("item", row.baseId);
            if (row.package > 0)
                Named<PackageTable>("item", row.index);
            Check(row.limitType != 1 || row.limitTime > 0, $"item {row.index}: a timed item needs a time");
        }

        foreach (var row in Rows<AvatarTable>())
            Named<ItemTable>("avatar", row.index);
        foreach (var row in Rows<GachaTable>())
            Named<ItemTable>("gacha", row.itemId);
        foreach (var row in Rows<PackageTable>())
        {
            Named<ItemTable>("package", row.content!);
            Check(row.content!.Length == row.count!.Length, $"package {row.index}: as many counts as items");
        }

        foreach (var row in Rows<ShopTable>())
        {
            Named<ItemTable>("shop", row.itemId, row.itemIndex, row.moneyType);
            Check(row.limitCount > 0, $"shop {row.index}: nobody can buy it");
        }

        Assert.Empty(Faults);
    }
}
