using Brambello.Game.Account.Ads;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Stage.Ready;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Fades;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Stage;

public sealed class ReadyWindowTests : StageWindowTest
{
    private int entered, cancelled;

    public ReadyWindowTests()
    {
        Define<UIWindowDialogCommon>();
        DefineReal<UIWindowFade>();
        DefineReal<UIWindowStageReady>();
        Level(Rows, reds: 10);
        Level(Rows, reds: 15);
    }

    private UIWindowStageReady Open(bool retry = false)
    {
        Store.Stages.SetLastSelectStage(StageModeType.Normal, FirstStage);
        var ready = Windows.OpenModalWindow<UIWindowStageReady>()!;
        ready.SetStageEnterEvent(retry, () => entered++);
        ready.SetStageCancelEvent(() => cancelled++);
        Frames(1);
        return ready;
    }

    [Fact]
    public void It_shows_what_all_phases_ask_for_together()
    {
        EnterWithWindows();
        var ready = Open();
        Assert.Equal(UIUtils.StringFormat(1019114, 1), TextOf(ready, "mStage"));
        var goal = Assert.Single(ready.mStageInfo!.mGoalIconArray, static icon => icon!.Node.Active)!;
        Assert.Equal((GameTableManager.GetNullableData<BlockData>(Blocks['R'])!.Value.icon, "25"),
            (goal.SpriteName, ready.mStageInfo.mGoalAmountArray[0]!.Text));
        Assert.False(ready.mGradeInfo!.mFirstWin!.Active);
    }

    [Fact]
    public void The_highest_score_that_a_phase_asks_for_follows_the_blocks()
    {
        foreach (var (id, score) in new[] { (3, 4000), (4, 12000) })
        {
            var level = LevelText.Read(Blocks, Rows);
            (level.id, level.goals) = (id, [new ReachScoreGoal { score = score }]);
            Add(level);
        }

        EnterWithWindows();
        var info = Open().mStageInfo!;
        Assert.Equal(2, info.mGoalIconArray.Count(static icon => icon!.Node.Active));
        Assert.Equal((ReachScoreGoal.Icon, "12,000"), (info.mGoalIconArray[1]!.SpriteName, info.mGoalAmountArray[1]!.Text));
    }

    [Fact]
    public void Only_the_first_win_promises_an_item()
    {
        EnterWithWindows(",rewardId,rewardCnt", ",9020,2");
        var ready = Open();
        Assert.True(ready.mGradeInfo!.mFirstWin!.Active);
        Assert.Equal("x2", ready.mGradeInfo.mFirstWinItems[1]!.mCount!.Text);
        Store.Stages.SetFinalStage(FirstStage);
        Open();
        Assert.False(ready.mGradeInfo.mFirstWin.Active);
    }

    [Fact]
    public void A_stage_begins_when_the_screen_is_covered_and_is_then_paid_for_once()
    {
        EnterWithWindows();
        int hearts = Hearts;
        var ready = Open();
        Click(ready, "mStartButtons");
        Click(ready, "mStartButtons");
        ready.OnClose();
        Seconds(1);
        Assert.Equal((hearts, 1, 0), (Hearts, entered, cancelled));
        Assert.False(ready.Node.Active);
        Session.RestartGame();
        Settle();
        Session.RestartGame();
        Settle();
        Assert.Equal(hearts - 1, Hearts);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_stage_that_was_free_at_the_start_button_stays_free_during_an_ad_and_while_it_loads(bool hasAd)
    {
        const int FreeHearts = 950001;
        Settings["heartUnlimit"] = $"{FreeHearts}";
        Settings["adBoostMainCnt"] = "1";
        Define<UIAdLoadingPopup>();
        EnterWithWindows();
        AdManager.Instance.LoadLocalTimeRecord(isExpiredDay: true);
        Store.Items.AddItem(FreeHearts, 1);
        int hearts = Hearts;
        var ready = Open();
        if (hasAd)
            ready.OnStageBoosterAD();
        Click(ready, "mStartButtons");
        Frames(1);
        Store.Items.GetInventoryInfo(FreeHearts)!.expire = 0;
        if (hasAd)
            Shown<UIAdLoadingPopup>().OnClose();
        Session.RestartGame();
        Settle();
        Assert.Equal((hearts, 1), (Hearts, Store.Hearts.GetCopyHeartData().exp));
    }

    [Fact]
    public void Without_a_heart_the_heart_shop_comes_instead_of_the_stage()
    {
        Define<UIWindowShopHeart>();
        EnterWithWindows();
        Store.Items.AddItem((int)GoodsType.Heart, -Hearts);
        var ready = Open();
        Click(ready, "mStartButtons");
        Seconds(1);
        Assert.Equal((0, 0), (Hearts, entered));
        Assert.True(ready.Node.Active);
        Shown<UIWindowShopHeart>();
    }

    /// <summary>Behind the window of a new try the old one is paused.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void The_back_key_leads_back_once_but_gives_up_no_running_stage(bool retry, int left)
    {
        EnterWithWindows();
        var ready = Open(retry);
        Windows.OnKeyEscapeExcute(null);
        ready.OnClose();
        Seconds(1);
        Assert.Equal((5, 0, left, false), (Hearts, entered, cancelled, ready.Node.Active));
    }

    [Fact]
    public void A_new_try_gives_up_the_old_one()
    {
        EnterWithWindows();
        Click(Open(retry: true), "mStartButtons");
        Session.RestartGame();
        Settle();
        var play = Assert.Single(Store.LogsCache.newPlays);
        Assert.Equal((-1, Session.CurrentLimit), (play.result, play.leftCnt));
    }
}
