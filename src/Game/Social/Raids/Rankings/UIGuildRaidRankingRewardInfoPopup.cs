using Brambello.Engine.Scenes;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Raids.Rankings;

/// <summary>Lists what the ranks of a raid season pay.</summary>
[GallerySample]
public sealed class UIGuildRaidRankingRewardInfoPopup : UIBasePopup
{
    public UIListView mListView = null!;

    private List<WrappingRaidRankingRewardTable> mWrappingTableList = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        var rows = GameTableManager.Instance.FindTable<RaidRankingRewardTable>() ?? Enumerable.Empty<RaidRankingRewardTable>();
        mWrappingTableList = WrappingRaidRankingRewardTable.Of(rows);
        mListView.OnUpdateItem = OnUpdateItem;
        mListView.Init(itemSizeX: 0, itemSizeY: 0, mWrappingTableList.Count, forceItemSize: false);
    }

    private void OnUpdateItem(int index, Node cell)
    {
        var tier = mWrappingTableList[index];
        cell.Get<UIScrollItemGuildRaidRankingReward>()?.SetInfo(tier.Ranks(isLast: index == mWrappingTableList.Count - 1), tier.rewardId, tier.rewardCount);
    }
}
