using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Daily.Quests;

/// <summary>What the rows of the quest window and its top panel share: a mission's progress, its reward and the button that claims it.</summary>
public abstract class UIQuestView : Component
{
    /// <summary>The positions of a mission's states in the arrays of a view.</summary>
    protected const int Open = 0, Done = 1, Claimed = 2;

    public Node? mItemParent;

    /// <summary>The button for each state.</summary>
    public Node?[] mClickBtns = [];

    private UIStandardItem? mStandardItem;
    private Quest? mQuest;
    private Action<Quest>? mClickCallBack;

    [Operation]
    public void OnRewardClick()
    {
        if (mQuest is { mCondition.IsClaimable: true })
            mClickCallBack?.Invoke(mQuest);
    }

    protected static int StateOf(Quest quest) => quest.mCondition switch
    {
        { mIsReward: true } => Claimed,
        { mIsDone: true } => Done,
        _ => Open,
    };

    protected static void ShowProgress(Quest quest, Slider? bar, Label? value)
    {
        bar.SetValue(quest.mCondition.GetPersent());
        value.SetText($"{quest.mCondition.GetCount()}/{quest.Table.require}");
    }

    protected void Offer(Quest quest, Action<Quest>? clickCallBack, Label?[] rewardCounts, int button)
    {
        mQuest = quest;
        mClickCallBack = clickCallBack;
        (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(quest.GetRewardIndex());
        foreach (var label in rewardCounts)
            label.SetText(UIUtils.GetCountComma(quest.GetRewardCount()));
        mClickBtns.ShowGroupArrayObject(button);
    }
}

/// <summary>A row of the quest window.</summary>
public sealed class UIScrollItemQuest : UIQuestView
{
    /// <summary>The position of a fourth button, which claims by an ad.</summary>
    private const int DoneByAd = 3;

    public Label? mTitle, mDesc, mSliderValue;
    public Node? mGaugeGroup, mBadge;
    public Slider? mProgress;

    /// <summary>The row's background in each state.</summary>
    public Node?[] mObjects = [];
    public Label?[] mRewardCount = [];

    public void SetInfo(Quest quest, Action<Quest>? clickCallBack)
    {
        int state = StateOf(quest);
        mTitle.SetText(quest.GetDescription());
        mDesc.SetText("");
        mObjects.ShowGroupArrayObject(state);
        mGaugeGroup.SetActiveSelf(!quest.IsAdvertisement);
        mBadge.SetActiveSelf(state == Done);
        ShowProgress(quest, mProgress, mSliderValue);
        Offer(quest, clickCallBack, mRewardCount, button: state == Done && quest.IsAdvertisement ? DoneByAd : state);
    }
}

/// <summary>The top panel of the quest window: the first of its missions that is not claimed, or else the last.</summary>
public sealed class UISortTopQuest : UIQuestView
{
    public Button? mSortTopReward;
    public Slider? mSortTopProgress;
    public Label? mSortTopSliderValue, mSortTopDesc;
    public Node? mSortTopBadge, mSortTopDisalbe;
    public Label?[] mSortTopRewardCount = [];

    public void SetSortTopInfo(List<Quest> quests, Action<Quest>? clickCallBack)
    {
        if ((quests.Find(static quest => !quest.mCondition.mIsReward) ?? quests.LastOrDefault()) is not { } shown)
            return;

        int state = StateOf(shown);
        mSortTopDesc.SetText(shown.GetDescription());
        mSortTopReward.SetButtonEnable_State(state == Done);
        mSortTopBadge.SetActiveSelf(state == Done);
        mSortTopDisalbe.SetActiveSelf(state == Claimed);
        ShowProgress(shown, mSortTopProgress, mSortTopSliderValue);
        Offer(shown, clickCallBack, mSortTopRewardCount, button: state);
    }
}
