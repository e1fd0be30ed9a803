using Brambello.Game.Core;
using Brambello.Game.Stage;
using Brambello.Game.Tables;

namespace Brambello.Game.Social;

/// <summary>The quests of the day, and what the present stage counts for them. None are given yet.</summary>
public sealed class QuestManager : Singleton<QuestManager>
{
    public QuestBlockConditionData mBlockConditionData { get; private set; } = new();

    /// <summary>An item was gained, or used when the count is below 0.</summary>
    public void UpdateItemQuest(int itemId, long count) { }

    /// <param name="condition">What exactly was done, where quests of a kind differ in that.</param>
    public void UpdateQuest(QuestSubType type, long count, int condition) { }

    /// <summary>Counts what the won stage destroyed.</summary>
    public void StageEndUpdateQuest() { }

    public void BlockDataClear() => mBlockConditionData.Clear();

    /// <summary>A stage that goes on where it was interrupted counts on, too.</summary>
    public void LoadCrashQuestBlockDataFromCache()
    {
        var resume = CrashPuzzleDataManager.Instance;
        if (resume.IsCrashContinueStatus() && resume.mStageCachingFile.mCrashPuzzleCache.mBlockConditionData is { } saved) mBlockConditionData = saved;
    }

    public void AddBlockData(int blockIndex) => mBlockConditionData.AddBlockData(blockIndex);

    public int GetBlockData(int blockIndex) => mBlockConditionData.GetBlockData(blockIndex);

    public int GetCrashBlockCount() => mBlockConditionData.GetCrashBlockCount();

    public void AddCeremonyData(int grade) => mBlockConditionData.AddCeremonys(grade);

    public void AddFloristCount(int count) => mBlockConditionData.mFloristDestoryCount += count;

    public void AddWaffleCount(int count) => mBlockConditionData.mWaffleDestoryCount += count;

    public int GetFloristCount() => mBlockConditionData.mFloristDestoryCount;

    public int GetWaffleCount() => mBlockConditionData.mWaffleDestoryCount;
}
