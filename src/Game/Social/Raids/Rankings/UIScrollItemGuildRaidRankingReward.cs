using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Social.Raids.Rankings;

/// <summary>A range of ranks with its reward.</summary>
public sealed class UIScrollItemGuildRaidRankingReward : Component
{
    public Label? mLabelRanking, mLabelRewardCount;
    public Node? mItemParent;

    private UIStandardItem? mStandardItem;

    public void SetInfo(string rank, int rewardId, int rewardCount)
    {
        mLabelRanking.SetText(rank);
        mStandardItem ??= UIUtils.CreateItem(mItemParent);
        mStandardItem?.SetItem(rewardId);
        mLabelRewardCount.SetText(UIUtils.GetCountComma(rewardCount));
    }
}
