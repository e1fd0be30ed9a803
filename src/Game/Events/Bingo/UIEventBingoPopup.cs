/*
 * Draws the bingo card from the popup's own event record and lets the player claim its prizes.
 * Refresh fills the signs, the line marks and the prizes, and gives each sign and prize its tap
 * action. A tap on a sign opens the bubble; a tap on a prize goes to Claim, which works out the
 * state again, sends the message and redraws. The last of the day's rewards stands for the full
 * card, the others for lines.
 */
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Core.Messages;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using static Brambello.Game.Events.Bingo.BingoEvent;

namespace Brambello.Game.Events.Bingo;

/// <summary>Today's card: nine quests, a prize for each line, and one for all of them.</summary>
public sealed class UIEventBingoPopup : UIEventBasePopup
{
    private const int NotComplete = 1019044;

    public UIBingoSignItem[] mQuestList = [];

    /// <summary>The marks of complete lines and the parents of the prizes, both in the order of the day's rewards.</summary>
    public Node[] mQuestCompleteLine = [], mRewardItemParent = [];

    public Node mRewardGroupObject = null!;
    public UIEventBingoPopup_Reward mAllCompleteReward = null!;
    public UIBingoExplain mClickExplain = null!;
    public Animator? mCharacterAni;

    /// <summary>
    /// The popup reads the lists at positions Day to Received, which are 0 to 3.
    /// </summary>
    protected override int NeededLists => 4;

    private List<QuestBaseTable> TodaysQuests => GameTableManager.Instance.GetBingoQuestTable((int)mEventData.GetEventValue(Day, Group)) ?? [];

    [Operation]
    public void CloseExplain() => mClickExplain.Close();

    public override void Close()
    {
        CloseExplain();
        base.Close();
    }

    protected override void Refresh()
    {
        var rewards = RewardsOf(mEventData);
        // The code below takes the last reward with rewards[^1], which would throw on an empty
        // list.
        if (rewards.Count == 0 || TodaysQuests.Count == 0)
        {
            OnClose();
            return;
        }

        foreach (var (place, sign) in mQuestList.Index())
        {
            sign.SetQuest(place, QuestAt(place)?.mCondition);
            sign.Tapped = () => Explain(place);
        }

        // Zip stops at the shorter side, so a reward without a mark, or a mark without a reward,
        // is passed over.
        foreach (var (line, row) in mQuestCompleteLine.Zip(rewards))
            line.SetActiveSelf(IsLineComplete(mEventData, row));
        EventCells.Fill(mRewardItemParent, mRewardGroupObject, rewards,
            (UIEventBingoPopup_Reward item, EventBingoRewardTable row) => ShowReward(item, row, isFullCard: row.index == rewards[^1].index));
        ShowReward(mAllCompleteReward, rewards[^1], isFullCard: true);
        mCharacterAni.SetBoolEvent("open", IsCardComplete(mEventData));
    }

    /// <summary>Made from the popup's own record, so that it is today's also without a session.</summary>
    private Quest? QuestAt(int place) => TodaysQuests.ElementAtOrDefault(place) is { } row
        ? new(row, mEventData.GetEventValue(Counts, place), isDone: mEventData.GetEventFirstArryValueList(Done).Contains(row.index), isReward: false)
        : null;

    private void Explain(int place)
    {
        if (QuestAt(place) is { } quest)
            mClickExplain.Open(quest.GetDescription(), mQuestList[place].Node.Position);
        else
            CloseExplain();
    }

    private void ShowReward(UIEventBingoPopup_Reward item, EventBingoRewardTable row, bool isFullCard) =>
        item.Show(row, StateOf(row, isFullCard), onTap: () => Claim(row, isFullCard));

    /// <summary>
    /// Received comes first, because a line stays complete after its prize is taken. The full card
    /// goes by the number of quests done, nine or more, and a line by its own quest list.
    /// </summary>
    private RewardStage StateOf(EventBingoRewardTable row, bool isFullCard)
    {
        if (IsReceived(mEventData, row))
            return RewardStage.COMPLETE;
        bool isComplete = isFullCard ? IsCardComplete(mEventData) : IsLineComplete(mEventData, row);
        return isComplete ? RewardStage.RECIVE : RewardStage.NONE;
    }

    private void Claim(EventBingoRewardTable row, bool isFullCard)
    {
        if (mIsClose || Outdated())
            return;

        // The state is worked out at the tap, not taken from the drawing. An unfinished prize gets
        // a toast, and one already received does nothing.
        var state = StateOf(row, isFullCard);
        if (state == RewardStage.NONE)
            UIWindowToast.Show(NotComplete);
        if (state != RewardStage.RECIVE)
            return;

        // The handler adds to the Received list, so whether this is the first reward has to be
        // settled before Send. The full card never counts as first.
        new EventBingoMsg(EventId, row, isFirstReward: !isFullCard && mEventData.GetEventFirstArrayCount(Received) == 0).Send();
        Reload();
        Reward(row.rewardId, row.rewardCount);
    }

    [GallerySample(Seconds = 1.5)]
    internal static void Sample()
    {
        OpenSample([1, 2, 3, 5, 9]);
        UIManager.Instance.FindUIWindow<UIEventBingoPopup>(active: true)?.Explain(place: 7);
    }

    [GallerySample("full", Seconds = 1.5)]
    internal static void FullSample() => OpenSample([.. Enumerable.Range(1, Quests)]);

    private static void OpenSample(int[] done) => EventSamples.Open<UIEventBingoPopup>(LimitedEvent.BINGO, record =>
    {
        record.data[Day][Group] = 1;
        record.data[Counts] = [1, 60, 60, 7, 3, 0, 21, 48, 3];
        // Turns places into quest keys of group 1: place 5 becomes 1000 + 5 = 1005. This matches
        // the group set above.
        record.data[Done] = [.. done.Select(static place => (long)BingoCard.GroupSize + place)];
        if (done.Length == Quests)
            record.SetEventFirstArryValueList(Counts, int.MaxValue);
        record.data[Received] = [101];
    });
}
