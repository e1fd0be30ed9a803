namespace Brambello.Game.Tables;

public sealed partial class GameTableManager
{
    private readonly Dictionary<int, List<QuestBaseTable>> mDayBingoQuest = [];
    private readonly Dictionary<int, List<EventBingoRewardTable>> mDayBingoReward = [];
    private readonly List<EventWaffleTable> mWaffleAddRewardTabls = [];
    private readonly List<EventWaffleGachaTable> mWaffleGachaRewardTabls = [];
    private readonly List<EventNightShiftTable> mLightShiftAddRewardTabls = [];

    /// <summary>The highest day group of the bingo quests.</summary>
    public int mMaxBingoDay { get; private set; }

    public void LoadContentEventTable()
    {
        AddTable<EventRunTable>("e_run.csv");
        AddTable<EventBoosterTable>("e_booster.csv");
        AddTable<QuestBaseTable>("e_bingo_quest.csv");
        AddTable<EventBingoRewardTable>("e_bingo_reward.csv");
        AddTable<EventWakeTable>("e_wake.csv");
        AddTable<EventRouletteTable>("e_roulette.csv");
        AddTable<EventMarble>("e_marble.csv");
        AddTable<EventMarbleBoard>("e_marble_board.csv");
        AddTable<EventFortuneTable>("e_fortune.csv");
        AddTable<EventCapsuleTable>("e_capsule.csv");
        AddTable<EventFloristTable>("e_florist.csv");
        AddTable<EventMagicpotTable>("e_magicpot.csv");
        AddTable<EventTreasureTable>("e_treasure.csv");
        AddTable<EventNightShiftTable>("e_nightshift.csv");
        AddTable<EventNightShiftQuestTable>("e_nightshift_quest.csv");
        AddTable<EventWaffleTable>("e_waffle.csv");
        AddTable<EventWaffleGachaTable>("e_waffle_gacha.csv");
        AddTable<EventBlockCollectTable>("e_block_collect.csv");

        WrappingBingoQuest();
        WrappingBingoReward();
        WrappingWaffle();
        WrappingNightShift();
    }

    public void WrappingBingoQuest()
    {
        mDayBingoQuest.Regroup(Rows<QuestBaseTable>(row => row.index), row => row.group);
        mMaxBingoDay = mDayBingoQuest.Keys.Append(0).Max();
    }

    public void WrappingBingoReward() =>
        mDayBingoReward.Regroup(
            Rows<EventBingoRewardTable>().OrderBy(row => ((EventBingoRewardTable)row).rewardBox, StringComparer.OrdinalIgnoreCase), row => row.group);

    public void WrappingWaffle()
    {
        mWaffleAddRewardTabls.Refill(Rows<EventWaffleTable>(row => row.index));
        mWaffleGachaRewardTabls.Refill(Rows<EventWaffleGachaTable>(row => row.index));
    }

    public void WrappingNightShift() => mLightShiftAddRewardTabls.Refill(Rows<EventNightShiftTable>(row => row.index));

    /// <summary>The bingo card of a day group.</summary>
    public List<QuestBaseTable>? GetBingoQuestTable(int group) => mDayBingoQuest.GetValueOrDefault(group);

    /// <summary>The rewards of a bingo card in the order of their boxes; the last is for the full card.</summary>
    public List<EventBingoRewardTable>? GetBingoRewardTable(long group) => mDayBingoReward.GetValueOrDefault((int)group);

    public List<EventWaffleTable> GetWaffleTable() => mWaffleAddRewardTabls;

    public List<EventWaffleGachaTable> GetWaffleGachaTable() => mWaffleGachaRewardTabls;

    public List<EventNightShiftTable> GetNightShiftTable() => mLightShiftAddRewardTabls;
}
