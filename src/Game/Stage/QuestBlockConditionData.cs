using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage;

/// <summary>What was destroyed in a stage, for quests and live events.</summary>
public sealed class QuestBlockConditionData
{
    /// <summary>By the kind of block and its base id; rainbows count as specials.</summary>
    public Dictionary<BlockType, Dictionary<int, DestoryCount>> mBlockData = [];
    public Dictionary<int, int> mComboData = [];

    /// <summary>Compliments by their grade.</summary>
    public Dictionary<int, int> mCeremonyData = [];

    /// <summary>Blocks with the mark of a live event.</summary>
    public int mFloristDestoryCount, mWaffleDestoryCount;

    public void AddBlockData(int blockTableIndex)
    {
        if (GameTableManager.GetNullableData<BlockData>(blockTableIndex) is not { } block)
            return;

        if (!mBlockData.TryGetValue(KindOf(block), out var kind))
            mBlockData.Add(KindOf(block), kind = []);
        if (!kind.TryGetValue(block.baseID, out var count))
            kind.Add(block.baseID, count = new());
        if (PuzzleStageManager.IsInstance()
            && PuzzleStageManager.Instance.CurrentPhaseBoard?.HasPBCondition(PBCondiType.Awarding | PBCondiType.AwardSkiped) == true)
            count.mAwardCount++;
        else
            count.mCount++;
    }

    /// <summary>Returns how many blocks of this kind were destroyed, without those of the award bonus.</summary>
    public int GetBlockData(int blockIndex) => GameTableManager.GetNullableData<BlockData>(blockIndex) is { } block
        ? mBlockData.GetValueOrDefault(KindOf(block))?.GetValueOrDefault(block.baseID)?.mCount ?? 0
        : 0;

    /// <summary>Counts the colour blocks of all kinds together.</summary>
    public short GetCrashBlockCount() => (short)(mBlockData.GetValueOrDefault(BlockType.Normal)?.Values.Sum(static count => count.mCount) ?? 0);

    public void AddCeremonys(int complimentType) => mCeremonyData[complimentType] = mCeremonyData.GetValueOrDefault(complimentType) + 1;

    public void Clear()
    {
        mBlockData.Clear();
        mComboData.Clear();
        mCeremonyData.Clear();
        mFloristDestoryCount = mWaffleDestoryCount = 0;
    }

    private static BlockType KindOf(in BlockData block) => block.type == BlockType.Rainbow ? BlockType.Special : block.type;
}

/// <summary>Blocks of one kind; those that the award bonus destroyed are counted apart.</summary>
public sealed class DestoryCount
{
    public int mAwardCount, mCount;
}
