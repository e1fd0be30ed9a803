using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Tools.Simulator.Panels;

/// <summary>Shows the latest lines of the log, in one list for each kind.</summary>
public sealed class PuzzleSimulatorLogUI : Component
{
    private static readonly Choices<SimulatorDebugLogType> mdisplayLogViewType = new(
        ("정상로그", SimulatorDebugLogType.Log), ("경고", SimulatorDebugLogType.Warning), ("에러", SimulatorDebugLogType.Error),
        ("모든경고", SimulatorDebugLogType.ALL_Warning), ("모든로그", SimulatorDebugLogType.ALL));

    private readonly List<string>[] dLogList = [[], [], [], [], []];
    private SimulatorDebugLogType ePrevType = SimulatorDebugLogType.ALL_Warning;

    /// <summary>One view for each kind, in the order of <see cref="SimulatorDebugLogType"/>.</summary>
    public UIListView[] mItemScroll = [];

    public ChoiceList currentViewType = null!;
    public int LimitLogCount = 100;

    public IReadOnlyList<string> Lines(SimulatorDebugLogType kind) => dLogList[(int)kind];

    [Operation]
    public void OnChangeLog()
    {
        ePrevType = mdisplayLogViewType.Chosen(currentViewType);
        for (int i = 0; i < mItemScroll.Length; i++)
            mItemScroll[i].Node.Active = i == (int)ePrevType;
        ShowLines();
    }

    protected override void OnFirstFrame()
    {
        foreach (var view in mItemScroll)
        {
            view.OnUpdateItem = OnScrollUpdateItem;
            view.Init(1500, 40, itemCount: 0, forceItemSize: true);
        }

        mdisplayLogViewType.Fill(currentViewType, ePrevType);
    }

    protected override void OnEnable() => this.ListenWhileEnabled<DebugLogEvent>(OnAddDebugLog);

    private void OnAddDebugLog(IEvent? data)
    {
        if (data is not SimulatorLogEventData(var kind and <= SimulatorDebugLogType.Error, var line))
            return;

        AddLog(kind, line);
        AddLog(SimulatorDebugLogType.ALL, line);
        if (kind != SimulatorDebugLogType.Log)
            AddLog(SimulatorDebugLogType.ALL_Warning, line);
        ShowLines();
    }

    private void AddLog(SimulatorDebugLogType kind, string line)
    {
        var lines = dLogList[(int)kind];
        if (lines.Count >= LimitLogCount)
            lines.RemoveAt(0);
        lines.Add(line);
    }

    private void ShowLines() => mItemScroll[(int)ePrevType].SetItemCount(Lines(ePrevType).Count, refresh: true);

    private void OnScrollUpdateItem(int index, Node row)
    {
        if (index < Lines(ePrevType).Count)
            row.Get<PuzzleSimulatorLogScrollItem>()?.SetData(Lines(ePrevType)[index]);
    }
}

/// <summary>One row of the log. Of a text with several lines it shows the first.</summary>
public sealed class PuzzleSimulatorLogScrollItem : Component
{
    public Label mLogDesc = null!;

    public void SetData(string line)
    {
        if (line.Length > 0)
            mLogDesc.Text = line.Split('\n')[0];
    }
}
