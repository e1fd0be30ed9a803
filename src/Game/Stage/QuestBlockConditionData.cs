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
}

/// <summary>Blocks of one kind; those that the award bonus destroyed are counted apart.</summary>
public sealed class DestoryCount
{
    public int mAwardCount, mCount;
}
