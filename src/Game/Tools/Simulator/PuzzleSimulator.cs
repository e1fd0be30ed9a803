using Brambello.Engine.Hosting;
using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Puzzle;
using Brambello.Game.Tools.Simulator.Player;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tools.Simulator;

/// <summary>Runs a list of tasks one after the other, each of which plays stages many times on the real board.</summary>
public sealed class PuzzleSimulator : MonoSingleton<PuzzleSimulator>
{
    private int mRunningTaskNum;
    private Routine? launch;

    public List<PuzzleSimulateTask> mPSimulateTasks { get; } = [];
    public SimulatorState CurrentState { get; set; }
    public PuzzleSimulatorConfig CurrentConfig { get; set; } = new();
    public AutoPlayer Player { get; } = new();

    public EventList<PuzzleSimulateTask> TaskRunnigListener { get; } = new();

    /// <summary>Raised at the end of the last task, and when somebody stops the run from its panel.</summary>
    public EventList<PuzzleSimulator> TaskTerminatedListener { get; } = new();

    public EventList<PlayResult> PlayFinished { get; } = new();

    /// <summary>When nobody watches, pieces are built without the animations that no rule waits for. The plays are the same.</summary>
    public bool IsWatched { get; set; } = true;

    /// <summary>Results go to <see cref="PlayFinished"/> only. No file is written, and no garbage collection stops other threads.</summary>
    public bool IsMeasuring { get; set; }

    /// <summary>Whether an error was logged since this host was made.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>Whether it loads what it needs, or plays.</summary>
    public bool IsBusy => CurrentState == SimulatorState.Running || launch is { Ended: false };

    protected override double DueIn => PlayingTask?.DueIn ?? double.PositiveInfinity;

    private PuzzleSimulateTask? PlayingTask => CurrentState == SimulatorState.Running ? GetRunningTask() : null;

    public PuzzleSimulateTask? GetRunningTask() => mPSimulateTasks.IsInOfRange(mRunningTaskNum) ? mPSimulateTasks[mRunningTaskNum] : null;

    /// <summary>Starts with the first task: at once when the tables are there, else when they have been loaded.</summary>
    public void StartEvent()
    {
        if (mPSimulateTasks.Count == 0)
            return;

        if (IsBusy)
            StopSimulator();
        if (CurrentConfig.mLogSavePath.IsNullOrEmpty())
            CurrentConfig.mLogSavePath = SimulatorFiles.UsualLogFolder;
        CurrentState = SimulatorState.Idle;
        mRunningTaskNum = 0;
        foreach (var task in mPSimulateTasks)
            task.Initialize(stage: 0);
        launch = Start(Launch());
    }

    public void OnTerminateTask(PuzzleSimulateTask task)
    {
        if (CurrentState != SimulatorState.Running)
            return;

        if (mRunningTaskNum + 1 < mPSimulateTasks.Count)
        {
            CurrentState = SimulatorState.Idle;
            mRunningTaskNum++;
            StartRunningTask();
            return;
        }

        CurrentState = SimulatorState.Terminated;
        TaskTerminatedListener.Raise(this);
        Log.Info("등록된 시뮬레이션 테스크의 실행이 모든 종료 되었습니다!");
    }

    /// <summary>Ends all tasks where they are, without a statistics file.</summary>
    public void StopSimulator()
    {
        Stop(launch);
        CurrentState = SimulatorState.Idle;
        foreach (var task in mPSimulateTasks)
            if (task.CurrentTaskState != SimulateTaskState.Terminated)
                task.Terminate(serialize: false, unloadAssets: false);
    }

    public void OnSerialize()
    {
        SimulatorFiles.Write(SimulatorFiles.TaskFile, mPSimulateTasks.ConvertAll(static task => task.CurrentProperty));
        SimulatorFiles.Write(SimulatorFiles.ConfigFile, CurrentConfig);
    }

    /// <summary>Reads configuration and tasks. What has no file, or a damaged one, stays as it is.</summary>
    public void OnDeserialize()
    {
        CurrentConfig = SimulatorFiles.ReadConfig() ?? CurrentConfig;
        if (SimulatorFiles.ReadTasks() is not { } settings)
            return;
        mPSimulateTasks.Clear();
        mPSimulateTasks.AddRange(settings.Select(static property => new PuzzleSimulateTask { CurrentProperty = property }));
    }

    protected override void OnEnable() => Log.Sink += OnLog;

    protected override void OnDisable()
    {
        Log.Sink -= OnLog;
        TaskRunnigListener.Clear();
        TaskTerminatedListener.Clear();
        PlayFinished.Clear();
    }

    protected override void OnFirstFrame()
    {
        if (launch is null)
            StartEvent();
    }

    protected override void OnFrame() => PlayingTask?.Run();

    protected override void OnQuit() => StopSimulator();

    private IEnumerator<Wait> Launch()
    {
        if (!ToolContent.IsLoaded)
            yield return Wait.For(ToolContent.Load());
        if (!ToolContent.IsLoaded)
            yield break;

        PuzzleConfiguration.Load();
        Run.Set<PuzzleServices>(new SimulatorServices(this));
        StartRunningTask();
    }

    private void StartRunningTask()
    {
        if (GetRunningTask() is not { } task)
        {
            Log.Error("현재 실행 가능한 시뮬레이션 테스크가 존재하지 않습니다!");
            CurrentState = SimulatorState.Idle;
            return;
        }

        task.OnStageStart();
        CurrentState = SimulatorState.Running;
        TaskRunnigListener.Raise(task);
        Log.Info($"{mRunningTaskNum}번 시뮬레이션 테스크가 실행 되었습니다!");
    }

    private void OnLog(LogEntry entry)
    {
        HasFailed |= entry.Level == LogLevel.Error;
        if (entry.Level != LogLevel.Info)
            GetRunningTask()?.NoteTrouble(entry);
        var kind = entry.Level switch
        {
            LogLevel.Error => SimulatorDebugLogType.Error,
            LogLevel.Warning => SimulatorDebugLogType.Warning,
            _ => SimulatorDebugLogType.Log,
        };
        UIEvent.Invoke<DebugLogEvent>(new SimulatorLogEventData(kind, entry.Text));
    }
}
