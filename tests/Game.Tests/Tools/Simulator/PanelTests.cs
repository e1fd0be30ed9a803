using Brambello.Engine.Hosting;
using Brambello.Engine.Widgets;
using Brambello.Game.Stage;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Tools.Simulator;
using Brambello.Game.Tools.Simulator.Panels;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.Tools.Simulator;

public sealed class PanelTests : WholeGameTest
{
    private const string AddOnePlay = """
        tap btn_add
        tap StageRepeatCount
        tap entry_0
        tap CustomStageRepeatCountInputText
        type 1
        tap StageTurnMode
        tap entry_1
        tap mAddBtn
        """;

    public PanelTests() : base("SimulatorScene") => Play("until btn_add");

    private static PuzzleSimulator Host => PuzzleSimulator.Instance;

    private PuzzleSimulatorMainUI Panels => SceneWorld.Find<PuzzleSimulatorMainUI>()!;

    [Fact]
    public void The_first_task_is_added_saved_and_played_to_its_report()
    {
        Play(AddOnePlay);
        Assert.Equal("10001번 스테이지 반복(1))", Text("mTaskDesc"));
        Assert.Equal(StageLimitTurnType.Limit, Assert.Single(SimulatorFiles.ReadTasks()!).mStageLimitTurnType);

        Play("tap btn_start\nuntil btn_stop\nuntil btn_start 200");
        Assert.Equal(2, File.ReadAllLines(Assert.Single(Directory.GetFiles(Folder + "/SimulatorLogs"))).Length);
        Assert.False(Host.HasFailed);
    }

    [Fact]
    public void A_run_is_paused_shown_and_stopped_without_a_report()
    {
        Play($"{AddOnePlay}\ntap btn_start\ntap btn_pause\nwait 3");
        var task = Host.GetRunningTask()!;
        int moves = task.CurrentPerformMove;
        Play("wait 5");
        Assert.Equal((StageState.Paused, moves), (task.CurrentStageState, task.CurrentPerformMove));
        task.CurrentAnalytics.mTotalElapsedTime = 25 * 3600 + 125.9;
        Panels.statisticsUI.TotalStatistics.Show();
        Assert.StartsWith("25:02:05 ", Text("Total_PlayTime_Value"));

        Play("tap btn_pause\nwait 0.5");
        Assert.True(task.CurrentPerformMove > moves);
        Play("tap StatisticsType\ntap entry_1\ngone TotalStatistics\ntap btn_stop\nuntil btn_start\nwait 5");
        Assert.Equal(SimulatorState.Idle, Host.CurrentState);
        Assert.False(Directory.Exists(Folder + "/SimulatorLogs"));
        Assert.False(Host.HasFailed);
    }

    [Fact]
    public void A_pause_during_the_award_holds_the_result_and_leaves_the_win_as_it_is()
    {
        Play($"{AddOnePlay}\ntap btn_start");
        var task = Host.GetRunningTask()!;
        task.CurrentLimit = 60;
        for (int i = 0; i < 3000 && task.CurrentPhaseBoard is not { CurrentlyAwarding: true }; i++)
            Play("wait 0.1");
        int baseScore = task.CurrentScore.score;
        Play("tap btn_pause\nwait 0.2\ntap btn_pause\nwait 0.2\ntap btn_pause\nwait 120");
        Assert.Equal(0, task.CurrentAnalytics.mTotalStageLoopCount);

        Play("tap btn_pause\nuntil btn_start");
        Assert.Equal(1, task.CurrentAnalytics.mTotalSuccCount);
        Assert.InRange(task.CurrentAnalytics.CurrentSuccBaseScore, 1, baseScore);
    }

    [Fact]
    public void The_configuration_is_saved_as_it_stands_and_shown_again_when_it_is_loaded()
    {
        Play("tap mLogForamt\ntap entry_0\ntap LimitTurnInputText\nkey backspace\ntap btn_save");
        var saved = SimulatorFiles.ReadConfig()!;
        Assert.Equal((LogForamtType.Summery, 30), (saved.mLogFormatType, saved.mDefaultLimitCount));

        Panels.Initialize();
        Play("tap btn_load");
        Assert.Equal(("종합기록", "30"), (Panels.mLogForamt.Value, Panels.LimitTurnInputText.Value));
    }

    [Theory]
    [InlineData("10003,x,10001,-1,10003", "10003,10001")]
    [InlineData("10005,10005", "10001,10002")]
    public void A_task_is_changed_to_a_list_and_removed(string typed, string stages)
    {
        Play($"{AddOnePlay}\ntap btn_modify\ntap StageRepeatMode\ntap entry_2\ngone StartStageInputText\ntap btn_character");
        Assert.Equal(3, Panels.SettingUI.StageRepeatMode.Entries.Count);
        Panels.SettingUI.AssignmentStageInputInputText.Value = typed;
        Play("tap mModifyBtn");
        var saved = Assert.Single(SimulatorFiles.ReadTasks()!);
        Assert.Equal((stages, 1, 100), (string.Join(',', saved.mStageStepRange), saved.GetStageLoopCount(), saved.mCharSetData[0].ID));

        Play("tap btn_remove\ngone mTaskDesc\ntap btn_load\nuntil mTaskDesc");
    }

    [Fact]
    public void A_task_without_a_first_stage_is_refused()
    {
        Play("tap btn_add\ntap StartStageInputText\ntype x\ntap mAddBtn\nuntil mAddBtn\ntap btn_close\nuntil btn_start");
        Assert.Empty(Host.mPSimulateTasks);
    }

    [Fact]
    public void The_log_keeps_the_latest_hundred_lines_of_each_kind()
    {
        Log.Warning("careful");
        for (int i = 0; i <= 100; i++)
            Log.Info($"line {i}");
        Frame();
        Assert.Equal("careful", Text("mLogDesc"));
        Assert.Equal(100, Panels.LogUI.Lines(SimulatorDebugLogType.ALL).Count);
        Play("tap currentViewType\ntap entry_0");
        Assert.Equal("line 1", Text("mLogDesc"));
    }

    private string Text(string label) => SceneWorld.Find(label)!.Get<Label>()!.Text;
}
