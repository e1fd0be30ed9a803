using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Tools.Simulator.Panels;

/// <summary>The home of the simulator: the task list, the configuration and the start. It leads to the other panels and back.</summary>
public sealed class PuzzleSimulatorMainUI : Component
{
    private static readonly Choices<LogForamtType> mdisplayedLogForamtTypes = new(("종합기록", LogForamtType.Summery), ("세부기록 ", LogForamtType.Raw));

    private PuzzleSimulator host = null!;
    private PuzzleSimulateTask? selectedSimulateTask;
    private int mCurrentTaskNum;

    public Node MainUI = null!;
    public PuzzleSimulatorStatisticsUI statisticsUI = null!;
    public PuzzleSimulatorSettingUI SettingUI = null!;
    public PuzzleSimulatorLogUI LogUI = null!;
    public UIListView mItemScroll = null!;
    public TextInput LimitTurnInputText = null!, RegeonInputText = null!, LogSavePathInputText = null!;
    public ChoiceList mLogForamt = null!;

    private List<PuzzleSimulateTask> Tasks => host.mPSimulateTasks;

    public void Initialize()
    {
        mItemScroll.OnUpdateItem = OnScrollUpdateItem;
        mItemScroll.Init(850, 70, Tasks.Count, forceItemSize: true);
        ShowConfig(new());
    }

    public void Open()
    {
        MainUI.Active = true;
        SettingUI.Node.Active = false;
        statisticsUI.Node.Active = false;
    }

    public void Close()
    {
        MainUI.Active = false;
        SettingUI.Node.Active = false;
    }

    [Operation]
    public void OnClickAddTask() => OpenSttingUIT();

    public void OpenSttingUIT()
    {
        SettingUI.Node.Active = true;
        MainUI.Active = false;
    }

    public void OnSelectTaskCallBack(PuzzleSimulateTask task) => SettingUI.Node.Active = true;

    /// <summary>Called when the settings panel has closed.</summary>
    public void OnFixCallBack()
    {
        SaveTask();
        Open();
        ShowTasks();
    }

    /// <summary>Makes what the inputs say the host's configuration.</summary>
    [Operation]
    public void TakeConfig()
    {
        var config = host.CurrentConfig;
        config.mLogSavePath = LogSavePathInputText.Value is { Length: > 0 } folder ? folder : SimulatorFiles.UsualLogFolder;
        config.mLogFormatType = mdisplayedLogForamtTypes.Chosen(mLogForamt);
        config.mDefaultLimitCount = Math.Max(1, LimitTurnInputText.Number());
        config.mRegenLimitCount = Math.Max(1, RegeonInputText.Number());
    }

    [Operation]
    public void SaveTask() => host.OnSerialize();

    [Operation]
    public void LoadTask()
    {
        host.OnDeserialize();
        ShowConfig(host.CurrentConfig);
        ShowTasks();
    }

    [Operation]
    public void OnClickStart()
    {
        if (Tasks.Count == 0)
            return;

        TakeConfig();
        mCurrentTaskNum = 0;
        OnSelectedSimulateTask(Tasks[0]);
        host.StartEvent();
        Close();
        statisticsUI.Node.Active = true;
    }

    protected override void OnCreate()
    {
        host = PuzzleSimulator.Instance;
        Close();
        statisticsUI.Node.Active = false;
        LogUI.Node.Active = false;
    }

    protected override void OnEnable()
    {
        host.TaskRunnigListener.Add(OnPSimulateTaskRunning);
        host.TaskTerminatedListener.Add(OnPSimulateTaskTerminated);
    }

    protected override void OnDisable()
    {
        host.TaskRunnigListener.Remove(OnPSimulateTaskRunning);
        host.TaskTerminatedListener.Remove(OnPSimulateTaskTerminated);
    }

    private void ShowConfig(PuzzleSimulatorConfig config)
    {
        mdisplayedLogForamtTypes.Fill(mLogForamt, config.mLogFormatType);
        LogSavePathInputText.Value = config.mLogSavePath is { Length: > 0 } folder ? folder : SimulatorFiles.UsualLogFolder;
        LimitTurnInputText.Show(config.mDefaultLimitCount);
        RegeonInputText.Show(config.mRegenLimitCount);
    }

    private void ShowTasks() => mItemScroll.SetItemCount(Tasks.Count, refresh: true);

    private void OnScrollUpdateItem(int index, Node row)
    {
        if (Tasks.IsInOfRange(index))
            row.Get<PuzzleSimulatorTaskScrollItem>()?.SetData(index, Tasks[index], OnModifyTask, OnRemoveTask);
    }

    private void OnModifyTask(PuzzleSimulateTask task)
    {
        OpenSttingUIT();
        SettingUI.SetModifyTask(task);
    }

    private void OnRemoveTask(PuzzleSimulateTask task)
    {
        Tasks.Remove(task);
        ShowTasks();
    }

    private void OnSelectedSimulateTask(PuzzleSimulateTask task)
    {
        selectedSimulateTask = task;
        statisticsUI.UpdateRunningTask(++mCurrentTaskNum, task);
    }

    private void OnPSimulateTaskRunning(PuzzleSimulateTask task)
    {
        if (task != selectedSimulateTask)
            OnSelectedSimulateTask(task);
    }

    private void OnPSimulateTaskTerminated(PuzzleSimulator simulator) => Open();
}
