using Brambello.Game.Core;
using Brambello.Game.Events;
using Brambello.Game.Events.Bingo;
using Brambello.Game.Stage;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Daily.Quests;

/// <summary>
/// Turns what happens in the game into progress on the day's missions and the bingo's quests. It saves nothing itself: both are built from the
/// player's state and write back into it. Nothing counts before the lobby's features have opened.
/// </summary>
public sealed class QuestManager : Singleton<QuestManager>
{
    private readonly Dictionary<QuestSubType, List<QuestGroup>> mMissionQuest = [];
    private readonly List<Quest> mEventQuestList = [];

    /// <summary>What has been counted in the current stage.</summary>
    public QuestBlockConditionData mBlockConditionData { get; set; } = new();

    private static CachingManager Store => CachingManager.Instance;

    private IEnumerable<Quest> ShownMissions => mMissionQuest.Values.SelectMany(static groups => groups).SelectMany(static group => group.Shown);

    /// <summary>Builds the day's missions from their saved records.</summary>
    public void CreateDayMission(Dictionary<int, QuestApiData> questData)
    {
        mMissionQuest.Clear();
        foreach (var record in questData.Values)
        {
            if (!GameTableManager.GetData<QuestTable>(record.questId, out var row))
                continue;

            if (row.subType == QuestSubType.Advertisement)
                record.done = 1;
            var quest = new Quest(row, record.count, isDone: record.done == 1, isReward: record.rewarded == 1);
            (FindGroup(row) ?? AddGroup(row)).mQuestList.Add(quest);
            if (quest.mCondition.IsClaimable)
                UIEvent.QuestBadge = true;
        }
    }

    /// <param name="condition">What exactly was done, where quests of a kind differ in that.</param>
    public void UpdateQuest(QuestSubType subType, long count, int condition)
    {
        if (!UIUtils.IsNoticeLobbyOpen())
            return;

        foreach (var quest in GroupsOf(subType).SelectMany(static group => group.mQuestList))
            quest.UpdateConditionQuantity(count, condition);
        if (Store.Events.IsOpenedEvent(LimitedEvent.BINGO) <= 0)
            return;
        foreach (var quest in mEventQuestList.FindAll(quest => quest.Table.subType == subType))
            quest.UpdateConditionQuantity(count, condition);
    }

    /// <summary>An item was gained, or used when the count is below 0.</summary>
    public void UpdateItemQuest(int itemId, long count) =>
        UpdateQuest(count > 0 ? QuestSubType.GetItem : QuestSubType.UseItem, Math.Abs(count), itemId);

    /// <summary>Counts what the won stage destroyed before its award bonus, and its compliments.</summary>
    public void StageEndUpdateQuest()
    {
        foreach (var (kind, blocks) in mBlockConditionData.mBlockData)
        {
            if (SubTypeOf(kind) is not { } subType)
                continue;
            foreach (var (block, destroyed) in blocks)
                UpdateQuest(subType, destroyed.mCount, block);
        }

        foreach (var (compliment, count) in mBlockConditionData.mCeremonyData)
            UpdateQuest(QuestSubType.Ceremony, count, compliment);
    }

    /// <summary>Marks a mission as claimed; false unless it is one of today's, done and not claimed yet. The caller pays.</summary>
    public bool QuestChageReward(int index)
    {
        if (!GameTableManager.GetData<QuestTable>(index, out var row))
            return false;
        if (FindGroup(row)?.mQuestList.Find(quest => quest.mCondition.mIndex == index) is not { mCondition.IsClaimable: true } mission)
            return false;

        if (mission.IsAdvertisement)
            CountDailyComplete();
        mission.mCondition.mIsReward = true;
        Store.Quests.QuestUpdateRewaded(index, rewarded: 1);
        return true;
    }

    /// <summary>Fills the quest window's main list, in its order, and the list of its top panel.</summary>
    public void GetMissionQuest(List<Quest> uiData, List<Quest> topQuests)
    {
        uiData.Clear();
        topQuests.Clear();
        foreach (var quest in ShownMissions)
            (quest.Table is QuestTable { sortTop: > 0 } ? topQuests : uiData).Add(quest);
        uiData.Sort(QuestSort);
    }

    /// <summary>What can be claimed comes first, then what is nearest to its goal; what was claimed comes last.</summary>
    public static int QuestSort(Quest x, Quest y)
    {
        return Rank(x.mCondition).CompareTo(Rank(y.mCondition));

        static (bool, bool, float, int) Rank(QuestCondition quest) => (quest.mIsReward, !quest.mIsDone, quest.mIsDone ? 0 : -quest.GetPersent(), quest.mIndex);
    }

    /// <summary>Whether a mission waits to be claimed.</summary>
    public bool IsFindDoneQuest() => ShownMissions.Any(static quest => quest.mCondition.IsClaimable);

    /// <summary>The targets that missions of a kind still ask for, one of each group at most. The game doesn't use it yet.</summary>
    public int[] GetAllCondition(QuestSubType type)
    {
        List<int> targets = [];
        foreach (var group in GroupsOf(type))
        {
            var open = group.mQuestList.Find(quest => quest.mCondition is { mIsDone: false, mIsReward: false } && !targets.Contains(quest.Table.target));
            if (open is not null)
                targets.Add(open.Table.target);
        }

        return [.. targets];
    }

    /// <summary>
    /// Builds the quests of the running bingo from its record, whose lists are: the day's end and group, the counts by position,
    /// the keys of the completed quests, and the claimed lines.
    /// </summary>
    public void CreateBigoQuestRefrsh()
    {
        long id = Store.Events.IsOpenedEvent(LimitedEvent.BINGO);
        if (id <= 0 || Store.Events.GetEventData(id) is not { data: { Count: > 0 } lists })
            return;

        mEventQuestList.Clear();
        if (lists is not [{ Count: > 0 } day, { } counts, _, ..])
            return;

        var completed = lists is [_, _, { } keys, _, ..] ? keys : [];
        int firstKey = (int)day.ElementAtOrDefault(1) * BingoCard.GroupSize + 1;
        for (int i = 0; i < counts.Count; i++)
        {
            if (!GameTableManager.GetData<QuestBaseTable>(firstKey + i, out var row))
                continue;
            bool isCompleted = completed.Contains(row.index);
            mEventQuestList.Add(new(row, counts[i], isDone: isCompleted, isReward: isCompleted));
        }
    }

    /// <summary>The list itself, not a copy. The game doesn't use it yet.</summary>
    public List<Quest> GetBingoQuest() => mEventQuestList;

    /// <summary>True while the bingo's quests have yet to be built. The game doesn't use it yet.</summary>
    public bool IsBingoQuestCreate() => mEventQuestList.Count == 0;

    public void ClearBingoQuest() => mEventQuestList.Clear();

    public void BlockDataClear() => mBlockConditionData.Clear();

    /// <summary>A stage that goes on where it was interrupted counts on, too.</summary>
    public void LoadCrashQuestBlockDataFromCache()
    {
        var resume = CrashPuzzleDataManager.Instance;
        if (resume.IsCrashContinueStatus() && resume.mStageCachingFile.mCrashPuzzleCache.mBlockConditionData is { } saved)
            mBlockConditionData = saved;
    }

    public void AddBlockData(int blockIndex) => mBlockConditionData.AddBlockData(blockIndex);

    public int GetBlockData(int blockIndex) => mBlockConditionData.GetBlockData(blockIndex);

    public int GetCrashBlockCount() => mBlockConditionData.GetCrashBlockCount();

    public void AddCeremonyData(int grade) => mBlockConditionData.AddCeremonys(grade);

    public void AddFloristCount(int count) => mBlockConditionData.mFloristDestoryCount += count;

    public void AddWaffleCount(int count) => mBlockConditionData.mWaffleDestoryCount += count;

    public int GetFloristCount() => mBlockConditionData.mFloristDestoryCount;

    public int GetWaffleCount() => mBlockConditionData.mWaffleDestoryCount;

    internal void CountDailyComplete() => UpdateQuest(QuestSubType.DailyComplete, count: 1, condition: 0);

    private static QuestSubType? SubTypeOf(BlockType kind) => kind switch
    {
        BlockType.Normal => QuestSubType.Destroy,
        BlockType.Special or BlockType.Rainbow => QuestSubType.DestroyBomb,
        BlockType.Obstacle => QuestSubType.DestroyObstacle,
        _ => null,
    };

    private List<QuestGroup> GroupsOf(QuestSubType subType) => mMissionQuest.GetValueOrDefault(subType) ?? [];

    private QuestGroup? FindGroup(QuestTable row) => GroupsOf(row.subType).Find(group => group.mGroupIndex == row.group);

    private QuestGroup AddGroup(QuestTable row)
    {
        var group = new QuestGroup(row.group);
        mMissionQuest[row.subType] = [.. GroupsOf(row.subType), group];
        return group;
    }
}
