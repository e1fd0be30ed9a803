using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.Events.Bomb;
using Brambello.Game.Events.Race;
using Brambello.Game.Events.Streak;
using Brambello.Game.Stage.Ready;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Events;

public sealed class BoosterEventTests() : EventPlayTest<UIEventBoosterPopup>(LimitedEvent.BOOSTER)
{
    [Fact]
    public void Wins_raise_the_step_which_outlasts_midnight_and_falls_with_a_loss()
    {
        for (int wins = 0; wins < 4; wins++)
            Store.Events.UpdateStageEnd(isSuccess: true);
        PassDays(1);
        Assert.Equal([false, false, true], Open().mStepObjectArray.Select(static mark => mark.Active));

        long lastWin = Record.time;
        Store.Events.UpdateStageEnd(isSuccess: false);
        Assert.Equal(0, Record.last);
        Assert.True(Record.time > lastWin);
    }

    [Theory]
    [InlineData(StageModeType.Normal, false, 2)]
    [InlineData(StageModeType.Normal, true, 0)]
    [InlineData(StageModeType.Challenge, false, null)]
    public void The_next_normal_stage_promises_the_step_and_its_retry_none(StageModeType mode, bool retry, int? step)
    {
        Record.last = 2;
        Store.Challenge.ChallengeInfoExpireRefrsh();
        Store.Stages.SetLastSelectStage(mode, mode == StageModeType.Normal ? Store.Stages.GetBestStageNormal() : 0);
        var ready = UIManager.Instance.OpenModalWindow<UIWindowStageReady>()!;
        ready.SetStageEnterEvent(retry, callback: null);
        Assert.Equal(step is not null, ready.mGradeInfo!.mEventBoosterGroup!.Active);
        if (step is null)
            return;

        ready.mGradeInfo.OnBoosterEventClick();
        Assert.Equal(step, Shown<UIEventBoosterPopup>()!.mGroupObjectArray.Count(static group => group.Active));
    }

    [Fact]
    public void The_button_goes_with_the_last_normal_stage()
    {
        Store.Challenge.ChallengeInfoExpireRefrsh();
        Store.Stages.SetFinalStage(Store.Stages.GetNormalMaxStage() - 1);
        Assert.Single(Store.Events.GetSortEventMasterData(widget: 1));
        Store.Stages.SetFinalStage(Store.Stages.GetNormalMaxStage());
        Assert.Empty(Store.Events.GetSortEventMasterData(widget: 1));
    }

    [Fact]
    public void What_a_stage_gives_only_online_is_no_longer_promised_when_the_session_is_lost()
    {
        Store.Stages.SetLastSelectStage(StageModeType.Normal, Store.Stages.GetBestStageNormal());
        var ready = UIManager.Instance.OpenModalWindow<UIWindowStageReady>()!;
        ready.SetStageEnterEvent(retry: false, callback: null);
        Assert.Equal((true, true), Promises());
        GameAccountManager.Instance.OnLogout(signOut: false, stopRetry: true, callback: null);
        Assert.Equal((false, false), Promises());

        (bool Streak, bool Medals) Promises() => (ready.mGradeInfo!.mEventBoosterGroup!.Active, ready.mGradeInfo.mPlayPassMedal[0]!.Active);
    }
}

public sealed class RunEventTests() : EventPlayTest<UIEventRunPopup>(LimitedEvent.RUN)
{
    [Fact]
    public void A_goal_that_is_reached_pays_once()
    {
        Store.Stages.SetFinalStage((short)(10000 + RunEvent.Goals()[0].stage));
        long gold = Count(Gold);
        var goals = Open().Node.GetAllBelow<UIEvnetRunGoalInfo>().ToList();
        Assert.Equal([RewardStage.RECIVE, RewardStage.NONE], goals.Take(2).Select(static goal => goal.State));

        goals[0].OnClickAction();
        goals[0].OnClickAction();
        Assert.False(new EventRunMsg(Id, RunEvent.Goals()[0]).Send());
        Assert.Equal((gold + RunEvent.Goals()[0].rewardCount, RewardStage.COMPLETE), (Count(Gold), goals[0].State));
    }

    [Fact]
    public void The_button_goes_with_the_last_goal()
    {
        foreach (var goal in RunEvent.Goals())
        {
            Assert.Single(Store.Events.GetSortEventMasterData(widget: 1));
            Assert.True(new EventRunMsg(Id, goal).Send());
        }

        Assert.Empty(Store.Events.GetSortEventMasterData(widget: 1));
    }
}

public sealed class BombEventTests : EventPlayTest<UIEventBombPopup>
{
    private const int Rocket = 5140;

    public BombEventTests() : base(LimitedEvent.BOMB) => Store.Events.GetEventMasterData(LimitedEvent.BOMB)!.param1 = 5;

    [Fact]
    public void Rockets_count_only_in_a_won_stage()
    {
        for (int rockets = 0; rockets < 5; rockets++)
            QuestManager.Instance.AddBlockData(Rocket);
        Store.Events.UpdateStageEnd(isSuccess: false);
        Assert.False(HasBadge);
        Store.Events.UpdateStageEnd(isSuccess: true);
        Assert.True(HasBadge);
    }

    [Fact]
    public void Each_opening_costs_more_and_stops_the_strip_on_its_prize()
    {
        Record.Raise(0, 0, 30 + 19);
        var popup = Open();
        var prizes = GameTableManager.Instance.GetGachaGroup(BombEvent.GachaGroup)!;
        var cells = popup.mScrollItemParent.GetAllBelow<EventPrize>().ToList();
        for (int opening = 0; opening < 3; opening++)
        {
            var before = prizes.ConvertAll(static prize => Count(prize.itemId));
            popup.OnReceiveItem();
            popup.OnReceiveItem();
            Game.Seconds(2.2);
            float middle = popup.mScroll.Node.Parent!.Position.Y;
            int shown = Enumerable.Range(0, prizes.Count).Single(i => Math.Abs(cells[i].Node.Position.Y - middle) < 1);
            Assert.Equal(before[shown] + prizes[shown].count, Count(prizes[shown].itemId));
            Game.Seconds(3);
        }

        popup.OnReceiveItem();
        Assert.Equal(("19/20", 3, false), (popup.mOpenNeedCountExplain[0].Text, BombEvent.OpeningsOf(Record), UIUtils.GetClickLock()));
    }
}
