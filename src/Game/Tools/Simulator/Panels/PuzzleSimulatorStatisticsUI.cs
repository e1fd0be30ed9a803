/*
 * Keeps one selected task in step with the two statistics panels around the board.
 * UpdateRunningTask stores the task and passes it to both panels, then each late frame compares a
 * few of its figures with those last shown and has the panels rewrite their texts when one
 * differs. The choice list turns both panels on or off together, while the buttons act on the
 * selected task and on the simulator.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Stage;

namespace Brambello.Game.Tools.Simulator.Panels;

public enum StatisticsViewType { NONE, SHOW }

/// <summary>Stands around the board while a task runs, with its figures and the buttons that pause and stop it.</summary>
public sealed class PuzzleSimulatorStatisticsUI : Component
{
    private static readonly Choices<StatisticsViewType> mdisplayedStatisticsViewType =
        new(("통계보기", StatisticsViewType.SHOW), ("통계끄기", StatisticsViewType.NONE));

    private PuzzleSimulateTask? selectedSimulateTask;
    private int mCurrentTaskNum;

    /// <summary>The values that are shown. The texts are written again only when one of these has changed.</summary>
    private (int Stage, int Plays, int? Phase, int Skills)? shown;

    public PuzzleSimulatorTotalStatistics TotalStatistics = null!;
    public PuzzleSimulatorCurrentPlayStatistics CurrentStatistics = null!;
    public ChoiceList StatisticsType = null!;
    public Label Current_PlayCount_Value = null!;

    protected override double DueIn => double.PositiveInfinity;

    /// <param name="number">The task's place in the list, from 1.</param>
    public void UpdateRunningTask(int number, PuzzleSimulateTask task)
    {
        mCurrentTaskNum = number;
        selectedSimulateTask = task;
        // Forgetting the shown values makes the next late frame write the texts, even if the new
        // task's figures equal those of the old one.
        shown = null;
        TotalStatistics.SetRuningTaskInfo(task);
        CurrentStatistics.SetRuningTaskInfo(task);
    }

    [Operation]
    public void OnChangeStatistics()
    {
        bool isShown = mdisplayedStatisticsViewType.Chosen(StatisticsType) == StatisticsViewType.SHOW;
        TotalStatistics.Node.Active = isShown;
        CurrentStatistics.Node.Active = isShown;
    }

    [Operation]
    public void OnClickPause()
    {
        // Without a task, or with its stage in another state, the click does nothing.
        if (selectedSimulateTask is not { CurrentStageState: StageState.Started or StageState.Paused } task)
            return;
        task.OnChangeStageState(task.IsHeld ? StageState.Started : StageState.Paused);
    }

    [Operation]
    public void OnClickStop()
    {
        var host = PuzzleSimulator.Instance;
        // The raw data is cleared before the simulator stops, and listeners are told last. Without
        // a task, the last two steps still run.
        selectedSimulateTask?.CurrentSerialize.ClearRawData();
        host.StopSimulator();
        host.TaskTerminatedListener.Raise(host);
    }

    protected override void OnFirstFrame() => mdisplayedStatisticsViewType.Fill(StatisticsType, StatisticsViewType.SHOW);

    protected override void OnLateFrame()
    {
        if (selectedSimulateTask is not { } task)
            return;

        var counted = task.CurrentAnalytics;
        // The phase is null while the task has no scroller, so gaining one counts as a change too.
        var now = (task.LastSelectedStage, counted.mTotalStageLoopCount, task.CurrentScroller?.CurrentPhaseNum, counted.CurrentUsedSkillCount);
        if (now == shown)
            return;

        shown = now;
        // The loop count less one, but not below 0: task 2 on stage 10001 with a count of 5 reads
        // "[2]-10001(4)".
        Current_PlayCount_Value.Text = $"[{mCurrentTaskNum}]-{task.LastSelectedStage}({Math.Max(counted.mTotalStageLoopCount - 1, 0)})";
        TotalStatistics.Show();
        CurrentStatistics.Show();
    }
}
