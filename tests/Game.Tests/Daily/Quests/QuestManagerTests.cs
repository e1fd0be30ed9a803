using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Stage;
using Brambello.Game.Tables;
using Brambello.Game.Tests.State;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.Daily.Quests;

public sealed class QuestManagerTests : StateTest
{
    private const int Destroy = 101, Win = 201, Ad = 301, Attend = 401, Hammers = 501, Complete = 601;

    public QuestManagerTests()
    {
        Tables["quest.csv"] = """
            index,subType,group,target,require,type,sortTop,rewardId,rewardcount
            101,Destroy,1,0,30,Daily,0,10,80
            201,StageClearSuccess,2,0,2,Daily,0,10,50
            301,Advertisement,3,0,1,Daily,0,6,1
            401,Attend,4,0,2,Daily,0,10,5
            501,UseItem,5,9010,3,Daily,0,9020,1
            601,DailyComplete,6,0,3,Daily,1,6,3
            901,StageClearSuccess,9,0,1,Once,0,6,50
            """;
        Start();
    }

    private static QuestManager Missions => QuestManager.Instance;

    private static void OpenGate() => Store.Stages.SetFinalStage(10003);

    private static int Count(int mission) => Store.GameCache.questCache.quests[mission].count;

    private void Restart(int daysLater = 0)
    {
        Store.WriteGameCaching(changeId: true);
        Clock.Now += daysLater * 86400;
        Start();
    }

    [Fact]
    public void Nothing_counts_before_the_gate_and_then_only_what_a_mission_asks_for()
    {
        Store.Items.AddItem(9010, -1);
        Assert.Equal(0, Count(Hammers));
        OpenGate();
        Store.Items.AddItem(9010, 5);
        Store.Items.AddItem(10, -1);
        Store.Items.AddItem(9010, -2);
        Assert.Equal(2, Count(Hammers));
        Assert.Equal([9010], Missions.GetAllCondition(QuestSubType.UseItem));
    }

    [Fact]
    public void A_won_stage_counts_what_was_destroyed_in_play_up_to_the_goal()
    {
        OpenGate();
        Missions.mBlockConditionData.mBlockData[BlockType.Normal] = new() { [101] = new() { mCount = 9, mAwardCount = 12 }, [102] = new() { mCount = 8 } };
        Missions.mBlockConditionData.mBlockData[BlockType.Partition] = new() { [7] = new() { mCount = 5 } };
        Missions.StageEndUpdateQuest();
        Assert.Equal((17, 0), (Count(Destroy), Count(Complete)));
        Missions.StageEndUpdateQuest();
        Missions.StageEndUpdateQuest();
        Assert.Equal((30, 1), (Count(Destroy), Count(Complete)));
    }

    [Fact]
    public void The_win_that_opens_the_missions_counts_even_if_the_game_is_killed_at_the_result()
    {
        Store.Stages.SetFinalStage(10002);
        PuzzleStageManager.Instance.LastSelectedStage = 10003;
        Send(new StageEndMsg(StageModeType.Normal, IsHome: false, stageId: 10003, StageResult.Won, score: 0, eventScore: 0));
        Start();
        Assert.Equal(1, Count(Win));
    }

    [Fact]
    public void An_ad_mission_is_done_from_the_start_and_counts_as_finished_when_it_is_claimed()
    {
        OpenGate();
        Assert.Equal((true, true, 0), (UIEvent.QuestBadge, Missions.IsFindDoneQuest(), Count(Complete)));
        Assert.Equal([true, false, false, false], new[] { Ad, Ad, Win, 901 }.Select(Missions.QuestChageReward));
        Assert.Equal((false, 1), (Missions.IsFindDoneQuest(), Count(Complete)));
    }

    [Fact]
    public void A_restart_keeps_the_day_and_adds_new_groups_and_the_next_day_begins_anew()
    {
        OpenGate();
        Missions.UpdateQuest(QuestSubType.StageClearSuccess, 1, 0);
        Missions.QuestChageReward(Ad);
        Tables["quest.csv"] += "\n701,Continue,7,0,1,Daily,0,10,5\n702,AdView,7,0,1,Daily,0,10,5";
        Restart();
        Restart();
        Assert.Equal((1, 1, 7), (Count(Win), Count(Attend), Store.GameCache.questCache.quests.Count));
        Assert.False(Missions.QuestChageReward(Ad));

        Restart(daysLater: 1);
        Assert.Equal((0, 7), (Count(Win), Store.GameCache.questCache.quests.Count));
        Assert.True(Missions.QuestChageReward(Ad));
    }

    [Fact]
    public void The_list_begins_with_what_can_be_claimed_and_ends_with_what_was()
    {
        OpenGate();
        Missions.QuestChageReward(Ad);
        Missions.UpdateQuest(QuestSubType.UseItem, 3, 9010);
        Missions.UpdateQuest(QuestSubType.StageClearSuccess, 1, 0);
        List<Quest> main = [], top = [];
        Missions.GetMissionQuest(main, top);
        Assert.Equal([Hammers, Win, Destroy, Attend, Ad], main.Select(static quest => quest.Table.index));
        Assert.Equal(Complete, Assert.Single(top).Table.index);
    }

    [Fact]
    public void Bingo_quests_keep_their_positions_when_a_row_is_missing_and_completed_ones_are_closed()
    {
        Tables["e_bingo_quest.csv"] = "index,subType,require\n2001,Continue,5\n2003,Continue,5";
        Start();
        OpenGate();
        TimeManager.Instance.HasLoginSession = true;
        TimeManager.Instance.SetRealServerTime(Noon, isSetDayExpire: true);
        Store.Events.SetEventMasterData([new() { name = "BINGO", id = 9, begin = 1, end = long.MaxValue }]);
        Store.GameCache.eventCache.events[9] = new() { data = [[0, 2], [1, 2, 3], [2001], []] };

        Missions.CreateBigoQuestRefrsh();
        Missions.UpdateQuest(QuestSubType.Continue, 1, 0);
        Assert.Equal([(2001, 1, true), (2003, 4, false)],
            Missions.GetBingoQuest().Select(static quest => (quest.Table.index, (int)quest.mCondition.mCount, quest.mCondition.mIsReward)));
    }
}
