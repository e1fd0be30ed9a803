using System.Globalization;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Items;

/// <summary>Shows items and their counts in plain widgets, which may be missing.</summary>
public static class ItemWidgets
{
    /// <summary>Shows the item's icon at the widget's size. An unknown item leaves the sprite as it is.</summary>
    public static void ShowItem(this AtlasSprite? sprite, int itemId)
    {
        if (GameTableManager.GetNullableData<ItemTable>(itemId) is { } item)
            sprite.SetSprite(item.icon);
    }

    /// <summary>Shows a number without grouping.</summary>
    public static void SetNumber(this Label? label, long number) => label.SetText(number.ToString(CultureInfo.InvariantCulture));
}
