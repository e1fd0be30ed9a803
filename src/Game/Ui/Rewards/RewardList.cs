using Brambello.Game.Net;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Ui.Rewards;

/// <summary>Fills a list view whose rows are <see cref="UIScrollItemReward"/>.</summary>
public static class RewardList
{
    private const float RowWidth = 704, RowHeight = 166;

    public static void InitRewards(this UIListView list) => list.Init(RowWidth, RowHeight, itemCount: 0, forceItemSize: false);

    /// <summary>Shows the rewards from the first one on.</summary>
    public static void ShowRewards(this UIListView list, RewardItem[] rewards)
    {
        list.OnUpdateItem = (index, row) => row.Get<UIScrollItemReward>()?.SetInfo(rewards[index], callback: null);
        list.SetItemCount(rewards.Length, refresh: false);
        list.Reset();
    }
}
