using Brambello.Game.Net;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Rewards;

/// <summary>Collects rewards and shows them. Nothing here grants any.</summary>
public static class RewardPopups
{
    private const short Timed = 1;

    /// <summary>Shows the first of the rewards; without any, nothing opens.</summary>
    public static void ShowRewardPopup(RewardItem[]? rewardItems)
    {
        if (rewardItems is { Length: > 0 })
            UIManager.Instance.OpenModalWindow<UIRewardSinglePopUp>(new UIRewardPopUpData { mRewards = rewardItems });
    }

    /// <summary>Shows one reward large, and any other number as a list.</summary>
    public static UIBaseWindow? Show(UIRewardPopUpData data) => data.mRewards is [_]
        ? UIManager.Instance.OpenModalWindow<UIRewardSinglePopUp>(data)
        : UIManager.Instance.OpenModalWindow<UIRewardTallPopUp>(data);

    /// <summary>Appends a reward, and merges an earlier one of the same item into it.</summary>
    public static void AddRewardItemItem(List<RewardItem> rewardItems, RewardItem addItem)
    {
        int known = rewardItems.FindIndex(item => item.itemId == addItem.itemId);
        if (known >= 0)
        {
            addItem.quantity += rewardItems[known].quantity;
            rewardItems.RemoveAt(known);
        }

        rewardItems.Add(addItem);
    }

    /// <summary>Whether "collect all" may take the item. A timed one would begin to run, so the player takes it by itself.</summary>
    public static bool IsRecived(int itemindex) => GameTableManager.GetNullableData<ItemTable>(itemindex) is { getAll: not 0, limitType: not Timed };
}
