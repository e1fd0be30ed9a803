/*
 * Collects the results of simulated plays and writes them as CSV under the configured log folder.
 * Initialize sets the task and empties the row list; from then on OnGameResult adds one row per
 * play, but only in the raw format. OnSerialize picks a free name, then writes either those rows
 * or a single summary row built from the task at that moment.
 */
using System.Globalization;
using Brambello.Engine.Hosting;
using Brambello.Engine.Time;

namespace Brambello.Game.Tools.Simulator.Reports;

/// <summary>Turns the plays of a stage into a statistics file.</summary>
public sealed class PuzzleSimulateSerialize
{
    private readonly List<RawData> mRawDatas = [];
    private PuzzleSimulateTask? mSimulateTask;

    private static PuzzleSimulatorConfig Config => PuzzleSimulator.Instance.CurrentConfig;

    public void Initialize(PuzzleSimulateTask task)
    {
        mSimulateTask = task;
        ClearRawData();
    }

    public void OnGameResult(int result)
    {
        // Before Initialize there is no task, so a result is dropped.
        if (mSimulateTask is { } task && Config.mLogFormatType == LogForamtType.Raw)
            mRawDatas.Add(new(task, result));
    }

    /// <summary>A stage without a finished play gets no file. A file that can't be written is named in the log.</summary>
    public void OnSerialize(PuzzleSimulateTask task)
    {
        if (task.CurrentAnalytics.mTotalStageLoopCount == 0)
            return;

        string file = FreeName(task.LastSelectedStage);
        try
        {
            Directory.CreateDirectory(Config.mLogSavePath);
            WriteFile(file, task);
            Log.Info($"Stage {task.LastSelectedStage}: {task.CurrentAnalytics.GetSuccPercent()} % won, see {Path.GetFullPath(file)}");
            // Reached only after the write succeeded. After a failure the rows stay in the list
            // until a later write or Initialize clears them.
            ClearRawData();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Error($"{file} can't be written: {e.Message}");
        }
    }

    public void ClearRawData() => mRawDatas.Clear();

    private static string FreeName(int stage)
    {
        // Semicolons part the time because Windows forbids colons in file names.
        string name = string.Create(CultureInfo.InvariantCulture,
            $"{Config.mLogSavePath}/{Config.mLogFormatType}({stage}) {DeviceClock.LocalNow:yyyy-MM-dd HH;mm;ss}");
        string file = name + ".csv";
        // A second file within the same second gets " (2)", the next " (3)", so no earlier report
        // is overwritten.
        for (int copy = 2; File.Exists(file); copy++)
            file = $"{name} ({copy}).csv";
        return file;
    }

    private void WriteFile(string file, PuzzleSimulateTask task)
    {
        using var writer = new CsvFileWriter(file);
        if (Config.mLogFormatType == LogForamtType.Raw)
            writer.Write(mRawDatas);
        else
            writer.Write(new SummeryData(task), onlyFieldNames: false, onlyValues: false);
    }
}
