using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Stage.Screen;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;

namespace Brambello.Game.Tests.Stage;

/// <summary>Goals that ask for points or for specials, as the stage's screen shows them.</summary>
public sealed class GoalKindTests : StageTest
{
    private const int RowBlast = 5110, Rainbow = 5150;

    private readonly UIWindowStageScreen screen;

    public GoalKindTests() => screen = SceneWorld.Builder.Build("UIWindowStageScreen")!.Get<UIWindowStageScreen>()!;

    private UIGoalElement Goal => Assert.Single(screen.mMissionGroup!.Node.GetAllBelow<UIGoalElement>());

    [Fact]
    public void A_score_goal_counts_down_and_the_points_win_the_stage()
    {
        Play(LevelText.Read(Blocks, "RRGYB\nBYRGY\nGBYBG"), new ReachScoreGoal { score = 1000 });
        Assert.Equal((ReachScoreGoal.Icon, "1000"), (Goal.image!.SpriteName, Goal.amountText!.Text));

        Session.UpdateScore(900);
        Assert.Equal(("100", false), (Goal.amountText.Text, Goal.IsCompleted));

        Swap(2, 1, 2, 0);
        Until(Session.IsGoalsComplete);
        Assert.True(Goal.IsCompleted);
        Assert.Equal(1, PlayOut().result);
    }

    [Theory]
    [InlineData(RowBlast)]
    [InlineData(Rainbow)]
    public void A_special_counts_when_it_goes_off(int special)
    {
        bool isRainbow = special == Rainbow;
        var level = LevelText.Read(Blocks, "R.GYB\nBYRGY\nGBYBG").Put(TileLayer.Center, 1, 0, isRainbow ? new RainbowTile() : new SpecialTile());
        level.GetTile(TileLayer.Center, 1, 0)!.index = special;
        CollectBlockGoal goal = isRainbow ? new CollectRainbowBlockGoal() : new CollectSpecialBlockGoal();
        (goal.collect, goal.amount) = (special, 1);
        Play(level, goal);
        Assert.False(Goal.IsCompleted);

        Swap(1, 0, 2, 0);
        Until(Session.IsGoalsComplete);
        Assert.True(Goal.IsCompleted);
        Assert.Equal(1, PlayOut().result);
    }

    private void Play(Level level, Goal goal)
    {
        level.goals = [goal];
        Add(level);
        Enter();
        Settle();
    }
}
