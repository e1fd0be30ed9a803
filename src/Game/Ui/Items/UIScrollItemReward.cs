using System.Globalization;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Items;

/// <summary>A line in a list of rewards.</summary>
public sealed class UIScrollItemReward : Component
{
    private const string UnknownItem = "아이템 테이블에 없는 아이템 입니다.";

    public Label? mDesc;

    /// <summary>The two halves of the description, for a line that lays them out apart.</summary>
    public Label? mName, mCount;

    public Node? mItemParent;

    private UIStandardItem? mStandardItem;

    /// <param name="callback">Not used: a line takes no touches.</param>
    public void SetInfo(RewardItem item, Action<int>? callback) => SetInfo(item.itemId, item.quantity, callback);

    /// <inheritdoc cref="SetInfo(RewardItem, Action{int})"/>
    public void SetInfo(int itemID, long quantity, Action<int>? callback)
    {
        SetStandardItem(itemID);
        string? name = GameTableManager.GetNullableData<ItemTable>(itemID) is { } row ? GameTableManager.GetText(row.name) : null;
        mDesc.SetText(name is null ? UnknownItem : string.Create(CultureInfo.InvariantCulture, $"{name}x{quantity}"));
        mName.SetText(name ?? UnknownItem);
        mCount.SetText($"x{UIUtils.GetCountComma(quantity)}");
    }

    public void SetStandardItem(int index) => (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(index);
}
