using Brambello.Game.Core.Messages;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.Events.Bingo;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Events.Bingo;

public sealed class BingoTests() : EventPlayTest<UIEventBingoPopup>(LimitedEvent.BINGO)
{
    /// <summary>What the first three quests ask for.</summary>
    private static long[] FirstRow => [.. QuestManager.Instance.GetBingoQuest().Take(3).Select(static quest => (long)quest.Table.require)];

    private static void FinishFirstRow()
    {
        QuestManager.Instance.UpdateQuest(QuestSubType.StageClearSuccess, FirstRow[0], 0);
        QuestManager.Instance.UpdateQuest(QuestSubType.Destroy, FirstRow[1] + 10, 101);
        QuestManager.Instance.UpdateQuest(QuestSubType.Destroy, FirstRow[2], 102);
    }

    private static void TapLine(UIEventBingoPopup popup, int line) => popup.mRewardItemParent[line].GetBelow<UIEventBingoPopup_Reward>()!.OnClick();

    [Fact]
    public void Quests_fill_the_card_and_a_line_pays_once()
    {
        Assert.False(HasBadge);
        FinishFirstRow();
        Assert.Equal([[.. FirstRow, 0, 0, 0, 0, 0, FirstRow[0]], [1001, 1002, 1003], []], Record.data[1..]);
        Assert.True(HasBadge);

        var line = BingoEvent.RewardsOf(Record)[0];
        long gold = Count(Gold);
        var popup = Open();
        TapLine(popup, 0);
        TapLine(popup, 0);
        new EventBingoMsg(Id, line, isFirstReward: false).Send();
        TapLine(popup, 1);
        popup.mAllCompleteReward.OnClick();

        Assert.Equal((gold + line.rewardCount, false), (Count(Gold), HasBadge));
        Assert.Equal([line.index], Record.data[3]);
        Assert.NotNull(Shown<UIWindowToast>());
    }

    [Fact]
    public void The_full_card_pays_its_own_prize()
    {
        foreach (var quest in QuestManager.Instance.GetBingoQuest())
            quest.UpdateConditionQuantity(quest.Table.require, quest.Table.target);
        var prize = BingoEvent.RewardsOf(Record)[^1];
        long before = Count(prize.rewardId);
        var card = Open().mAllCompleteReward;
        card.OnClick();
        card.OnClick();
        Assert.Equal((before + prize.rewardCount, RewardStage.COMPLETE), (Count(prize.rewardId), card.mState));
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(3, 1)]
    public void A_new_day_brings_an_empty_card_and_pays_no_line_of_the_old_one(int days, int group)
    {
        FinishFirstRow();
        Record.data[3] = [BingoEvent.RewardsOf(Record)[1].index];
        long gold = Count(Gold);
        var popup = Open();
        PassDays(days);
        TapLine(popup, 0);

        Assert.Equal((gold, group), (Count(Gold), Record.data[0][1]));
        Assert.Equal([[0, 0, 0, 0, 0, 0, 0, 0, 0], [], []], Record.data[1..]);
        Assert.Equal(Enumerable.Range(group * 1000 + 1, 9), QuestManager.Instance.GetBingoQuest().Select(quest => quest.Table.index));
        Assert.False(popup.mQuestCompleteLine[0].Active);
    }

    [Fact]
    public void Quests_count_on_from_a_record_that_was_replaced()
    {
        FinishFirstRow();
        Store.GameCache.eventCache.events[Id] = new EventApiData { eventId = Id, name = Record.name, data = [Record.data[0], [0, 12]] };
        Store.Events.CheckEventData();
        QuestManager.Instance.UpdateQuest(QuestSubType.Destroy, 5, 101);
        Assert.Equal([[0, 17, 0, 0, 0, 0, 0, 0, 0], [], []], Record.data[1..]);
    }

    [Fact]
    public void A_sign_tells_its_quest_until_two_seconds_after_the_last_tap()
    {
        var popup = Open();
        popup.mQuestList[8].OnClick();
        string last = popup.mClickExplain!.mExplainLabel!.Text;
        popup.mQuestList[0].OnClick();
        Assert.NotEqual(last, popup.mClickExplain.mExplainLabel.Text);
        Game.Seconds(1.5);
        popup.mQuestList[8].OnClick();
        Game.Seconds(1.5);
        Assert.Equal((last, true), (popup.mClickExplain.mExplainLabel!.Text, popup.mClickExplain.Node.Shown));
        Game.Seconds(0.6);
        Assert.False(popup.mClickExplain.Node.Shown);
    }
}
