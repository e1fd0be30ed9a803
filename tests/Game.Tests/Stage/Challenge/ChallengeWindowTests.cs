using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Challenge;
using Brambello.Game.Stage.Ready;
using Brambello.Game.Stage.Results;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Stage.Challenge;

public sealed class ChallengeWindowTests : OnlineWindowTest
{
    /// <summary>A week that plays the schedule's first row, so late that the computer players have their trophies.</summary>
    private const long LastDayOfAFirstWeek = 1604502000 + (350 * 7 + 6) * Day;

    public ChallengeWindowTests()
    {
        Store.Stages.SetNormalMaxStage();
        Store.Stages.SetFinalStage(Store.Stages.GetNormalMaxStage());
        Clock.Now = LastDayOfAFirstWeek;
        Store.Challenge.ChallengeInfoExpireRefrsh();
    }

    private static int Steps => GameTableManager.Instance.ContentsConf!.maxChallengeStep;

    [Fact]
    public void Three_steps_won_lead_to_the_fourth_stage_of_the_week()
    {
        Win(steps: 3);
        Assert.Equal("4", Open().mStepLabel!.Text);
        Tap("btn_start");

        Assert.NotNull(Shown<UIWindowStageReady>());
        Store.Stages.GetLastSelectStage(out var mode, out short stage);
        var week = GameTableManager.GetNullableData<ChallengeSchedule>((int)Store.Challenge.mChallengeWeek)!.Value;
        Assert.Equal((StageModeType.Challenge, (int)week.specialStage![3]), (mode, stage));
    }

    [Fact]
    public void Without_trophies_there_is_no_rank_no_reward_and_no_list_around_the_player()
    {
        var window = Open();

        Assert.False(window.mMyRankButton!.Active);
        Assert.Equal("1", Rows<UIScrollItemChallengeRanking>(window)[0].mRank!.Text);
        Assert.Equal(("0", false), (window.mRanking!.Text, window.mRewardCount!.Node.Active));
    }

    [Fact]
    public void A_player_far_down_finds_the_own_row_and_gets_the_last_rows_reward()
    {
        Win(steps: 1);
        Game.Upload();
        var window = Open();
        Assert.True(Store.Challenge.GetRanking() > 20);
        Tap("btn_my_rank");

        var own = Assert.Single(Rows<UIScrollItemChallengeRanking>(window), static row => row.mMyRanking!.Shown);
        Assert.Equal((Store.Player.GetUserName(), window.mRanking!.Text), (own.mNames[0].Text, own.mRank!.Text));
        Assert.Equal($"{GameTableManager.Instance.GetRankingReardList()[^1].rewardCount}", window.mRewardCount!.Text);
    }

    [Fact]
    public void With_all_steps_won_nothing_starts()
    {
        Win(Steps);
        Open();
        Tap("btn_start");

        Assert.Equal(GameTableManager.GetText(1104000), Toast);
        Assert.Null(Shown<UIWindowStageReady>());
    }

    [Fact]
    public void A_week_that_ends_under_the_window_closes_it_and_begins_the_next()
    {
        Win(steps: 2);
        Game.Upload();
        Open();
        Assert.NotEqual(0, Store.Challenge.GetRanking());
        Clock.Now += Day;
        Tap("btn_start");
        Assert.Equal(GameTableManager.GetText(1020007), Dialog);

        Tap("mButtonText");
        Game.Until(static () => Shown<UIWindowStageChallenge>() is null);
        Assert.Equal((1, 0), (Store.Challenge.GetChallengeStep(), Store.Challenge.GetRanking()));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(0, false)]
    public void The_result_names_the_step_that_was_won_and_leads_on_while_one_is_left(int stepsLeft, bool leadsOn)
    {
        Win(Steps - stepsLeft);
        UIGameReultData won = new() { mMode = StageModeType.Challenge, mResult = StageResult.Won };
        var result = UIManager.Instance.OpenModalWindow<UIWindowGameResultChallenge>(won)!;

        Assert.EndsWith($" {Steps - stepsLeft}", result.mStageText!.Text);
        Assert.Equal(leadsOn, result.mBtnGroup[1]!.Active);
    }

    [Fact]
    public void The_buttons_of_a_won_step_are_seen_as_soon_as_they_can_be_pressed()
    {
        var result = UIManager.Instance.OpenModalWindow<UIWindowGameResultChallenge>(new UIGameReultData { mResult = StageResult.Won })!;
        Game.Seconds(0.5);
        Assert.Equal((false, 1), (UIUtils.GetClickLock(), result.mBtnGroup[0]!.Get<Widget>()!.FinalAlpha));
    }

    private static void Win(int steps)
    {
        for (int i = 0; i < steps; i++)
            Store.Challenge.SetChallengeStep();
        Store.Challenge.AddTrophyCount(steps);
        Store.WriteGameCaching(changeId: true);
    }

    private UIWindowStageChallenge Open()
    {
        var window = UIManager.Instance.OpenModalWindow<UIWindowStageChallenge>()!;
        Settle();
        return window;
    }
}
