using Brambello.Game.Core.Messages;
using Brambello.Game.Tools.Simulator;

namespace Brambello.Game.Tests.Tools.Simulator;

public sealed class BatchTests : SimulatorTest
{
    private const string Moment = "2027-01-15 08;00;00";

    public BatchTests()
    {
        AddStage(10001, limit: 1, Phase("RGRRB"));
        AddStage(10003, limit: 1, Phase("RGRRB"));
    }

    [Fact]
    public void A_missing_stage_is_named_and_the_batch_goes_on()
    {
        AddTask(plays: 2, StageStepType.Sequence, 10001, 10003);
        PlayAll();
        Assert.Equal([$"Raw(10001) {Moment}.csv", $"Raw(10003) {Moment}.csv"], Reports.Select(Path.GetFileName));
        Assert.All(Reports, static file => Assert.Equal(3, File.ReadAllLines(file).Length));
        Assert.Contains("10002", Assert.Single(Errors));
        Assert.True(Host.HasFailed);
    }

    [Fact]
    public void A_range_beyond_the_last_stage_is_one_error()
    {
        AddTask(plays: 1, StageStepType.Sequence, 10003, 10090);
        PlayAll();
        Assert.Single(Reports);
        Assert.Contains("from 10004 to 10090", Assert.Single(Errors));
    }

    [Fact]
    public void A_list_is_played_once_through_and_no_report_replaces_another()
    {
        AddTask(plays: 0, StageStepType.Assignment, 0, 10001, 10003, 0, 10001, 10003);
        AddTask(plays: 1, StageStepType.Sequence, 10003, 10001);
        PlayAll();
        Assert.Equal(5, Plays.Count);
        Assert.Equal(5, Reports.Length);
        Assert.Contains($"Raw(10003) {Moment} (3).csv", Reports.Select(Path.GetFileName));
        Assert.False(Host.HasFailed);
    }

    [Fact]
    public void A_report_that_cannot_be_written_is_named_and_the_batch_goes_on()
    {
        Host.OnSerialize();
        Host.CurrentConfig.mLogSavePath = SimulatorFiles.TaskFile + "/below a file";
        AddTask(plays: 1, StageStepType.Assignment, 10001, 10003);
        PlayAll();
        Assert.Collection(Errors, static error => Assert.Contains("Raw(10001)", error), static error => Assert.Contains("Raw(10003)", error));
    }

    [Fact]
    public void Tasks_and_configuration_come_back_from_their_files()
    {
        var saved = AddTask(plays: 12, StageStepType.Assignment, 10003, 10001, 10007).CurrentProperty;
        saved.mCharSetData.Add(new() { ID = 120 });
        saved.mAIPatternSetData.Add(new AIPatternMixingData { mixPercent = 9 });
        Host.CurrentConfig.mRegenLimitCount = 6;
        Host.OnSerialize();
        Host.CurrentConfig = new();
        Host.OnDeserialize();

        var read = Assert.Single(Host.mPSimulateTasks).CurrentProperty;
        Assert.NotSame(saved, read);
        Assert.Equivalent(saved, read, strict: true);
        Assert.Equal(6, Host.CurrentConfig.mRegenLimitCount);
    }

    [Theory]
    [InlineData("[{")]
    [InlineData("null")]
    [InlineData("[null]")]
    [InlineData("""[{"mStageStepRange": []}]""")]
    [InlineData("""[{"mStageStepType": "Sideways"}]""")]
    [InlineData("""[{"mStageLopCount": 200}]""")]
    public void A_damaged_task_file_is_named_and_changes_nothing(string text)
    {
        var task = AddTask();
        Host.OnSerialize();
        File.WriteAllText(SimulatorFiles.TaskFile, text);
        Host.OnDeserialize();
        Assert.Same(task, Assert.Single(Host.mPSimulateTasks));
        Assert.Contains(SimulatorFiles.TaskFile, Assert.Single(Errors));
        Assert.True(Host.HasFailed);
    }

    [Fact]
    public void The_summary_splits_moves_and_scores()
    {
        var task = AddTask();
        Host.CurrentConfig.mLogFormatType = LogForamtType.Summery;
        Host.CurrentConfig.mLogSavePath = SimulatorFiles.UsualLogFolder;
        task.Initialize(10001);
        var counted = task.CurrentAnalytics;
        Count(StageResult.Won, lowered: 10, specials: 3, score: 100_000, bonus: 500);
        Count(StageResult.Won, lowered: 11, specials: 11, score: 200_000);
        Count(StageResult.Lost, lowered: 5, specials: 7, score: 700);
        task.CurrentSerialize.OnSerialize(task);

        Assert.Equal("10001,300,0,3,66,21,10,300500,300000,500,150250,150000,250,700", File.ReadAllLines(Assert.Single(Reports))[1]);
        Assert.Equal((7, 21, 7, 11), (counted.mTotalPerformMove, counted.mTotalPerformBomb, counted.mMinPerformTurn, counted.mMaxPerformTurn));
        Assert.Equal(100_500, counted.mMinSuccTotalScore);

        void Count(int result, int lowered, int specials, int score, int bonus = 0)
        {
            counted.OnStageStart();
            (task.CurrentPerformMove, task.CurrentPerformBomb, task.CurrentScore.score) = (lowered, specials, score);
            if (bonus > 0)
                counted.OnStartAwardSpecial();
            task.CurrentScore.score += bonus;
            counted.OnGameResult(result);
        }
    }
}
