using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Ui.Rewards;

/// <summary>Finds and shows what a package item holds.</summary>
public static class PackageContents
{
    /// <summary>The contents that players are told about; empty for an item that is no package. What has no count, or isn't shown, is left out.</summary>
    public static RewardItem[] Of(int itemId)
    {
        if (GameTableManager.GetNullableData<ItemTable>(itemId) is not { package: 1 })
            return [];
        if (GameTableManager.GetNullableData<PackageTable>(itemId) is not { content: { } items, count: { } counts })
            return [];
        var contents = items.Zip(counts, static (item, count) => new RewardItem { itemId = item, quantity = int.CreateSaturating(count) });
        return [.. contents.Where(static content => GameTableManager.GetNullableData<ItemTable>(content.itemId) is not { show: 0 })];
    }

    /// <summary>Shows the contents as icons with counts, as far as there are widgets, and hides the spare ones.</summary>
    public static void Show(int itemId, AtlasSprite[] icons, Label[] counts)
    {
        var contents = Of(itemId);
        for (int i = 0; i < icons.Length; i++)
        {
            icons[i].SetActiveSelf(i < contents.Length);
            if (i < contents.Length)
                icons[i].ShowItem(contents[i].itemId);
        }

        for (int i = 0; i < counts.Length; i++)
            counts[i].SetText(i < contents.Length ? UIUtils.GetCountComma(contents[i].quantity) : "");
        icons.FirstOrDefault()?.Node.GetAbove<Table>()?.Reposition();
    }
}
