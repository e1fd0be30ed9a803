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
    public Node? mItemParent;

    private UIStandardItem? mStandardItem;

    /// <param name="callback">Not used: a line takes no touches.</param>
    public void SetInfo(RewardItem item, Action<int>? callback) => SetInfo(item.itemId, item.quantity, callback);

    /// <inheritdoc cref="SetInfo(RewardItem, Action{int})"/>
    public void SetInfo(int itemID, long quantity, Action<int>? callback)
    {
        SetStandardItem(itemID);
        mDesc.SetText(GameTableManager.GetNullableData<ItemTable>(itemID) is { } row
            ? string.Create(CultureInfo.InvariantCulture, $"{GameTableManager.GetText(row.name)}x{quantity}")
            : UnknownItem);
    }

    public void SetStandardItem(int index) => (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(index);
}
