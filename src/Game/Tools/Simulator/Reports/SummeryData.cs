/*
 * Builds a single CSV row of totals, averages and the success rate from a task's statistics. It
 * keeps only the task and reads the figures when Columns is called, so the row shows the state at
 * writing time, unlike RawData, which fixes its values on creation.
 */
namespace Brambello.Game.Tools.Simulator.Reports;

/// <summary>The one row that sums up the stage at which a task stands. Its play time is in minutes.</summary>
public sealed class SummeryData(PuzzleSimulateTask task) : ICsvRecord
{
    public (string Name, object? Value)[] Columns()
    {
        var counted = task.CurrentAnalytics;

        // The time is divided before the cast, so an elapsed time of 120 becomes 2.
        return
        [
            ("stageIndex", task.LastSelectedStage),
            ("stageAllocationTurns", task.AllocatedLimit),
            ("totalPlayTime", (float)(counted.mTotalElapsedTime / 60)),
            ("totalPlayCount", counted.mTotalStageLoopCount),
            ("successPercent", counted.GetSuccPercent()),
            ("successTotalUsedTurns", counted.GetSuccTotalUsedTurns()),
            ("successAvgUsedTurns", counted.GetSuccAvgUsedTurns()),
            ("successTotalScore", counted.GetSuccTotalScore()),
            ("successBaseScore", counted.mTotalSuccBaseScore),
            ("successBonusScore", counted.mTotalSuccBonusScore),
            ("successAvgTotalScore", counted.GetSuccAvgTotalScore()),
            ("successAvgBaseScore", counted.GetSuccAvgBaseScore()),
            ("successAvgBonusScore", counted.GetSuccAvgBonusScore()),
            ("failedAvgScore", counted.GetFailedAvgScore()),
        ];
    }
}
