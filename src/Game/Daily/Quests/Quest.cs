using Brambello.Game.Tables;

namespace Brambello.Game.Daily.Quests;

/// <summary>A mission of the day or a quest of the bingo event: its row, and how far the player has come with it.</summary>
public sealed class Quest
{
    public Quest(QuestBaseTable row, long count, bool isDone, bool isReward)
    {
        Table = row;
        mCondition = row.subType == QuestSubType.Attend ? new ConditionChange() : new AddCondition();
        mCondition.IsEventQuest = row is not QuestTable;
        mCondition.mIsDone = isDone;
        mCondition.mIsReward = isReward;
        mCondition.mIndex = row.index;
        mCondition.mCount = count;
        mCondition.mMax = row.require;
        mCondition.mCondition = row.target;
    }

    public QuestBaseTable Table { get; }

    public QuestCondition mCondition { get; }

    /// <summary>Whether the quest asks for an ad. Such a quest is done from the start, and claimed by watching one.</summary>
    public bool IsAdvertisement => Table.subType == QuestSubType.Advertisement;

    public void UpdateConditionQuantity(long count, int condition) => mCondition.UpdateQuantity(Table, count, condition);

    public string GetDescription() => Table.GetDescription(mCondition.GetCount());

    public int GetStep() => (Table as QuestTable)?.step ?? 0;

    public int GetRewardIndex() => (Table as QuestTable)?.rewardId ?? 0;

    public int GetRewardCount() => (Table as QuestTable)?.rewardcount ?? 0;
}

/// <summary>Missions of one kind that follow each other: the player sees the next one when he has claimed the one before.</summary>
public sealed class QuestGroup(int groupIndex)
{
    public int mGroupIndex { get; } = groupIndex;

    public List<Quest> mQuestList { get; } = [];

    /// <summary>The claimed ones, and the first that is not.</summary>
    public IEnumerable<Quest> Shown
    {
        get
        {
            foreach (var quest in mQuestList)
            {
                yield return quest;
                if (!quest.mCondition.mIsReward)
                    yield break;
            }
        }
    }
}
