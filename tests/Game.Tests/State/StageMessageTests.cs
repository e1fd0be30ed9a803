using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.Stage;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.State;

public sealed class StageMessageTests : StateTest
{
    private const int Heart = 5, Diamond = 6, ThreeMoves = 9020, Hammer = 9010;

    private static string[] Logged => [.. Store.LogsCache.commons.Select(static e => $"{(LogSubType)e.subType} {e.idx} {e.quantity} {e.total}")];

    private static long Hearts => Store.Items.GetItemCount(Heart);

    private static void Play(short stage, short resumed = 0) => Send(new StageStartMsg(StageModeType.Normal, stage, 0, 0, resumed));

    private static void End(short stage, short result, int score = 0) => Send(new StageEndMsg(StageModeType.Normal, true, stage, result, score, 0));

    private static void Choose(short stage) => PuzzleStageManager.Instance.LastSelectedStage = stage;

    [Fact]
    public void A_won_stage_is_paid_for_once_and_kept()
    {
        Start();
        Choose(10001);
        Play(10001);
        End(10001, result: 1, score: 3000);
        Start(); // the game was killed while the result was shown
        Assert.Equal((75, 1, 4), (Store.Items.GetItemCount(Diamond), Store.Items.GetItemCount(ThreeMoves), Hearts));
        Assert.Equal(10002, Store.Stages.GetBestStageNormal());
        Assert.Equal(["STAGE_START 10001 0 0", "STAGE_REWARD 10001 1 1", "STAGE_REWARD 10001 25 75", "STAGE_END 10001 0 0"], Logged);
        Assert.Single(Store.LogsCache.newPlays);
    }

    [Fact]
    public void Only_the_first_win_brings_the_first_rewards()
    {
        Start();
        Choose(10001);
        End(10001, result: 1);
        End(10001, result: 1);
        Assert.Equal((70, 1), (Store.Items.GetItemCount(Diamond), Store.Items.GetItemCount(ThreeMoves)));
    }

    [Theory]
    [InlineData(0, 45)]
    [InlineData(2, 90)]
    public void Moves_left_stars_and_a_gold_event_pay(int rate, int reward)
    {
        Start();
        TimeManager.Instance.HasLoginSession = true;
        TimeManager.Instance.SetRealServerTime(Noon, isSetDayExpire: false);
        Store.GameCache.eventCache.eventMasterDatas.Add(new() { name = nameof(LimitedEvent.GOLD), id = 1, begin = 1, end = rate * Noon, param1 = rate });
        Choose(10002);
        LogManager.GetLogValue().StageLimitAdd(4);
        End(10002, result: 1, score: 4000);
        Assert.Equal(50 + reward, Store.Items.GetItemCount(Diamond));
    }

    [Theory]
    [InlineData(1, 3)]
    [InlineData(3, 1)]
    public void Quick_winners_get_more_medals(int tries, int medals)
    {
        Start();
        TimeManager.Instance.HasLoginSession = true;
        TimeManager.Instance.SetRealServerTime(Noon, isSetDayExpire: false);
        Store.Stages.SetFinalStage(10003);
        for (int i = 0; i < tries; i++)
            Play(10004);
        End(10004, result: 1);
        Assert.Equal(medals, Store.Items.GetItemCount(950301));
    }

    [Fact]
    public void The_first_stages_can_be_tried_again_for_nothing()
    {
        Start();
        Store.Stages.SetFinalStage(10001);
        Play(10002);
        Send(new StageRestartMsg(StageModeType.Normal, 10002, 0, 0));
        Assert.Equal((4, 2), (Hearts, Store.Stages.GetTryCount()));
        Assert.Equal(-1, Assert.Single(Store.LogsCache.newPlays).result);
        Store.Stages.SetFinalStage(10003);
        Send(new StageRestartMsg(StageModeType.Normal, 10004, 0, 0));
        Assert.Equal(3, Hearts);
    }

    [Fact]
    public void A_resumed_stage_costs_nothing()
    {
        Start();
        Play(10001, resumed: 1);
        Assert.Equal((5, 0), (Hearts, Store.Stages.GetTryCount()));
        Assert.False(Store.LogsCache.HasLogs());
    }

    [Fact]
    public void A_continue_takes_its_price_and_one_for_an_ad_nothing()
    {
        Start();
        Send(new StageContinueMsg(10001, 9));
        Send(new StageContinueMsg(0, 0));
        Assert.Equal(["STAGE_CONTINUE 10001 -9 41", "STAGE_CONTINUE 6 -9 41", "STAGE_CONTINUE 0 0 41"], Logged);
    }

    /// <summary>Else whoever ends the game then goes on with the stage and has his diamonds back.</summary>
    [Fact]
    public void A_continue_is_paid_on_disk_at_once()
    {
        Start();
        Send(new StageContinueMsg(10001, 9));
        Start();
        Assert.Equal(41, Store.Items.GetItemCount(Diamond));
    }

    [Fact]
    public void An_item_used_in_play_is_spent_on_disk_at_once()
    {
        Start();
        Send(new UsingSkillItemMsg(Hammer, 10001));
        Start();
        Assert.Equal(1, Store.Items.GetItemCount(Hammer));
        Assert.Equal(["GAME_USE 9010 -1 1"], Logged);
    }
}
