using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.State.Records;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Stage.Challenge;

/// <summary>A place in the challenge's ranking, with what it pays.</summary>
public sealed class UIScrollItemChallengeRanking : Component
{
    private const int MedalRanks = 3;

    public Label? mRank, mTrophy, mRewardCount;
    public Label[] mNames = [];
    public Node? mRewardParent, mMyRanking;

    /// <summary>The looks of the ranks 1, 2 and 3, and of all others.</summary>
    public Node?[] mBackgroundGroup = [];

    private UIStandardItem? mStandardItem;

    public void SetInfo(RankData place, int myRank)
    {
        mRank.SetNumber(place.rank);
        mTrophy.SetNumber(place.trophy);
        foreach (var label in mNames)
            label.SetText(place.name ?? "");
        mBackgroundGroup.ShowGroupArrayObject(place.rank is >= 1 and <= MedalRanks ? place.rank - 1 : MedalRanks);
        mMyRanking.SetActiveSelf(place.rank == myRank);

        var reward = ChallengeRewards.OfRank(place.rank);
        mRewardParent.SetActiveSelf(reward is not null);
        mRewardCount.SetActiveSelf(reward is not null);
        if (reward is not { } paid)
            return;

        mStandardItem ??= UIUtils.CreateItem(mRewardParent);
        mStandardItem?.SetItem(paid.rewardId);
        mRewardCount.SetNumber(paid.rewardCount);
    }
}
