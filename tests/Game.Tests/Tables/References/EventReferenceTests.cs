using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class EventReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        var contents = Tables.ContentsConf!;

        Named<ItemTable>("events", [
            .. Rows<EventRunTable>().Select(row => row.rewardId), .. Rows<EventBingoRewardTable>().Select(row => row.rewardId),
            .. Rows<EventWakeTable>().Select(row => row.rewardId), .. Rows<EventRouletteTable>().Select(row => row.rewardId),
            .. Rows<EventMarble>().Select(row => row.rewardId), .. Rows<EventMarbleBoard>().Select(row => row.itemId),
            .. Rows<EventFortuneTable>().SelectMany(row => row.rewardId!), .. Rows<EventCapsuleTable>().Select(row => row.rewardId),
            .. Rows<EventFloristTable>().Select(row => row.itemId), .. Rows<EventNightShiftTable>().Select(row => row.rewardId),
            .. Rows<EventNightShiftQuestTable>().SelectMany(row => row.rewardId!), .. Rows<EventWaffleTable>().Select(row => row.rewardId)]);
        Named<BlockData>("events", [
            .. Rows<EventBoosterTable>().SelectMany(row => row.bomb!), .. Rows<EventTreasureTable>().Select(row => row.index),
            .. Rows<EventNightShiftQuestTable>().SelectMany(row => row.target!)]);
        Named<QuestBaseTable>("e_bingo_reward", [.. Rows<EventBingoRewardTable>().SelectMany(row => row.questList ?? [])]);
        Named<EffectTable>("e_block_collect", [.. Rows<EventBlockCollectTable>().Select(row => row.eventFx)]);
        foreach (var row in Rows<EventTreasureTable>())
            Text("e_treasure", row.text);
        Group("events", [contents.eTreasureGacha, .. Rows<EventFortuneTable>().Select(row => row.gachaType),
            .. Rows<EventMagicpotTable>().Select(row => row.index), .. Rows<EventWaffleGachaTable>().Select(row => row.index)]);

        Assert.Empty(Faults);
    }

    [Fact]
    public void Every_prize_has_a_place_in_its_popup()
    {
        Load();
        Room<EventWaffleTable>(3);
        Room<EventNightShiftTable>(3);
        Room<EventRouletteTable>(3);
        Room<EventMarble>(3);
        Room<EventWakeTable>(3);
        Room<EventFloristTable>(6);
        Room<EventTreasureTable>(5);
        Assert.Empty(Faults);

        void Room<T>(int places) => Check(Tables.GetTableCount<T>() <= places, $"{typeof(T).Name} has more than {places} rows");
    }
}
