using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events.NightShift;

/// <summary>The base of the night shift's quests and rewards: an item, and a button that claims it once.</summary>
public abstract class NightShiftCard : Component
{
    public Node? mRewardParent, mRewarded;

    /// <summary>The button for a reward that can't be claimed now, and the one for a reward that can.</summary>
    public Node[] mStateButton = [];

    private UIStandardItem? mStandardItem;
    private Action<int>? mClickCallback;
    private int mIndex;

    [Operation]
    public void OnClickReward() => mClickCallback?.Invoke(mIndex);

    protected void ShowClaim(int index, int itemId, bool canClaim, bool isClaimed, Action<int> claim)
    {
        mIndex = index;
        mClickCallback = claim;
        (mStandardItem ??= UIUtils.CreateItem(mRewardParent))?.SetItem(itemId);
        mRewarded.SetActiveSelf(isClaimed);
        mStateButton.ShowGroupArrayObject(canClaim ? 1 : 0);
    }
}

/// <summary>One quest of the day.</summary>
public sealed class UIEventNightShift_BlockReward : NightShiftCard
{
    public AtlasSprite? mBlockSprite;
    public Label? mBlockNameLabel, mCount;
    public Label[] mRewardCount = [];

    public void Show(int place, NightQuest quest, Action<int> claim)
    {
        bool isKnown = GameTableManager.GetData<BlockData>(quest.Target, out var block);
        mBlockSprite.SetActiveSelf(isKnown);
        if (isKnown)
            mBlockSprite.SetSprite(block.icon);
        mBlockNameLabel.SetText(isKnown ? GameTableManager.GetText(block.name) : "");
        mCount.SetText($"{Math.Min(quest.Progress, quest.Require)}/{quest.Require}");
        mRewardCount.SetTexts($"{quest.RewardCount}");
        ShowClaim(place, quest.RewardId, quest.CanClaim, quest.IsClaimed, claim);
    }
}

/// <summary>One reward for the quests of the whole event.</summary>
public sealed class UIEventNightShift_AddReward : NightShiftCard
{
    private const int QuestsCompleted = 1019098;

    public Label[] mTitle = [], mRewardCont = [];

    public void Show(EventNightShiftTable reward, EventApiData? record, Action<int> claim)
    {
        mTitle.SetTexts(UIUtils.StringFormat(QuestsCompleted, reward.requireCount));
        mRewardCont.SetTexts($"x{reward.rewardCount}");
        ShowClaim(reward.index, reward.rewardId, NightShiftEvent.CanClaim(record, reward), NightShiftEvent.IsClaimed(record, reward), claim);
    }
}
