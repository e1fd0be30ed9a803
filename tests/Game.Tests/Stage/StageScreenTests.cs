using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Stage.Screen;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Stage;

/// <summary>The game's own stage screen around real boards.</summary>
public sealed class StageScreenTests : StageTest
{
    private const string OneMove = "RRGYB\nBYRGY\nGBYBG";

    private readonly UIWindowStageScreen screen;

    public StageScreenTests()
    {
        screen = SceneWorld.Builder.Build("UIWindowStageScreen")!.Get<UIWindowStageScreen>()!;
        SceneWorld.Builder.Build(SceneWorld.Templates.Read("icons", "<panel><UIGoalPanel/><group name=\"mObjectPool\"><ObjectPool/></group></panel>")!);
        Level(OneMove, reds: 3);
        Level(OneMove, reds: 9);
    }

    private UIScoreProgressBar Score => screen.mProgressBarArray[0];

    private UIGoalElement Goal => screen.mMissionGroup!.Node.GetBelow<UIGoalElement>()!;

    private string Face => screen.mExpression!.mAni!.StateName;

    private void Play()
    {
        Enter(limit: 20);
        Settle();
    }

    /// <summary>The stars ask for 1000, 3000 and 5000. A third of the bar takes two thirds of a second, all that lies beyond it 0.3.</summary>
    [Fact]
    public void The_score_counts_up_and_lights_its_stars()
    {
        Play();
        Session.UpdateScore(2000);
        Seconds(0.4);
        Assert.InRange(int.Parse(Score.mScoreLabel!.Text), 575, 625);
        Assert.Equal([0, 0, 0], Score.mStarImage.Select(static star => star.mAni!.GetInt("acquire")));
        Seconds(0.65);
        Assert.Equal(("2000", 0.5f), (Score.mScoreLabel.Text, Score.mProgressBars[1].Value));
        Assert.Equal([1, 0, 0], Score.mStarImage.Select(static star => star.mAni!.GetInt("acquire")));

        Session.UpdateScore(8000);
        Seconds(1.2);
        Assert.NotEqual("10000", Score.mScoreLabel.Text);
        Seconds(0.2);
        Assert.Equal("10000", Score.mScoreLabel.Text);

        Session.RestartGame();
        Seconds(0.1);
        Assert.Equal("0", Score.mScoreLabel.Text);
        Assert.Equal([0, 0, 0], Score.mStarImage.Select(static star => star.mAni!.GetInt("acquire")));
    }

    [Fact]
    public void A_goal_counts_all_boards_and_its_icons_fly_there()
    {
        Play();
        Assert.Equal("12", Goal.amountText!.Text);
        Swap(2, 1, 2, 0);
        UIGoalMovement[] flying = [];
        Until(() => (flying = [.. SceneWorld.Find<UIGoalPanel>()!.Node.GetAllBelow<UIGoalMovement>()]).Length > 0);
        Assert.Equal((3, "9"), (flying.Length, Goal.amountText.Text));
        Until(() => flying[0].Node.Position == Goal.GetGoalPosition());
        Seconds(0.6);
        Assert.All(flying, static icon => Assert.False(icon.Node.Active));

        Until(() => screen.mPhase!.mPhaseGroup[1].mCurrentMark!.Active);
        Assert.True(screen.mPhase!.mPhaseGroup[0].mCompletMark!.Active);
        for (int i = 0; i < 10; i++)
            Session.CurrentScore.GoalCollectCount(Blocks['R'], Blocks['R']);
        screen.UpdateGoals(Session.CurrentScore);
        Assert.Equal((true, false), (Goal.checkImage!.Node.Active, Goal.amountText.Node.Active));
    }

    private sealed class Basket : IGoalMissionTile
    {
        public bool IsTold { get; private set; }

        public Vector3 GetGoalPosition() => default;

        public void OnCompleteGoalMovement(bool isLastCollect) => IsTold = true;
    }

    [Fact]
    public void A_basket_counts_an_icon_before_it_vanishes_there()
    {
        Play();
        var basket = new Basket();
        SceneWorld.Find<UIGoalPanel>()!.AttachGoalElementForBlockTarget(Board.GetCenterTile(0, 0), basket, isLastCollect: false, delay: 0);
        var icon = SceneWorld.Find<UIGoalMovement>()!.Node;
        Until(() => basket.IsTold);
        Seconds(0.3);
        Assert.True(icon.Active);
        Seconds(0.1);
        Assert.False(icon.Active);
    }

    /// <summary>He worries from 30 percent of the moves on; the last five are warned of.</summary>
    [Theory]
    [InlineData(10, "idle", 0, "10")]
    [InlineData(7, "idle", 0, "7")]
    [InlineData(6, "idle_bad", 0, "6")]
    [InlineData(5, "idle_bad", 1, "5")]
    [InlineData(0, "idle_bad", 0, "0")]
    public void Few_moves_worry_bramble(int left, string face, int warning, string digits)
    {
        Play();
        Session.SetLimit(left);
        Seconds(0.1);
        var limit = screen.mMoveLimit!;
        Assert.Equal((face, warning), (Face, limit.mWarning!.GetInt("action")));
        Assert.Equal(digits, string.Concat(limit.mLimitTextSprite.Reverse().Where(static digit => digit.Node.Active).Select(static digit => digit.SpriteName)));
    }

    [Fact]
    public void Nobody_is_warned_of_the_last_moves_of_a_won_stage()
    {
        Play();
        Session.SetLimit(4);
        Assert.Equal(1, screen.mMoveLimit!.mWarning!.GetInt("action"));
        for (int i = 0; i < 12; i++)
            Session.CurrentScore.GoalCollectCount(Blocks['R'], Blocks['R']);
        screen.UpdateGoals(Session.CurrentScore);
        Assert.Equal(0, screen.mMoveLimit.mWarning.GetInt("action"));
        Session.SetLimit(3);
        Assert.Equal(0, screen.mMoveLimit.mWarning.GetInt("action"));
    }

    [Theory]
    [InlineData(0, 0, "idle")]
    [InlineData(1, 200, "good")]
    [InlineData(2, 500, "great")]
    [InlineData(4, 2000, "awesome")]
    public void A_compliment_is_shown_paid_and_counted(int grade, int score, string face)
    {
        Play();
        Session.UpdateCompliment(grade == 0 ? 2 : GameTableManager.Instance.SystemConf!.complimentComboCounts![grade - 1]);
        Session.ShowCompliment();
        Seconds(0.1);
        Assert.Equal((score, face), (Session.CurrentScore.score, Face));
        Assert.Equal(grade, 1 + screen.mCompliment!.mComplimentGroup.FindIndex(static shown => shown.Active));
        Assert.Equal(grade == 0 ? 0 : 1, QuestManager.Instance.mBlockConditionData.mCeremonyData.GetValueOrDefault(grade));
    }
}
