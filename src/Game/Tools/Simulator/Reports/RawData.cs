/*
 * Takes a snapshot of one finished play as named CSV columns. The task's statistics are read once,
 * during construction, and Columns hands out that stored array, so rows can wait in a list while
 * the task plays on. A row must therefore be created after its play is counted and before the next
 * one changes the current values.
 */
using Brambello.Game.Tables;

namespace Brambello.Game.Tools.Simulator.Reports;

/// <summary>The row of one play, taken from a task whose statistics have just counted it.</summary>
public sealed class RawData(PuzzleSimulateTask task, int result) : ICsvRecord
{
    /// <summary>
    /// Read here and not in Columns, since the task's counters move on with the next play and would
    /// give all waiting rows the same late values.
    /// </summary>
    private readonly (string, object?)[] columns = Read(task, task.CurrentAnalytics, result);

    public (string Name, object? Value)[] Columns() => columns;

    private static (string, object?)[] Read(PuzzleSimulateTask task, PuzzleSimulateAnalytics counted, int result)
    {
        // A task without a scroller reports phase 1. Some columns add two rules: with 3 matches of
        // rule 4 and 2 of rule 5, stripedMatched is 5.
        return
        [
            ("stage", task.LastSelectedStage),
            ("playNumber", counted.mTotalStageLoopCount),
            ("success", result),
            ("phase", task.CurrentScroller?.CurrentPhaseNum ?? 1),
            ("limitedRegen", counted.mCurrentStageLimitedRegen),
            ("allocationTurns", task.AllocatedLimit),
            ("usedTurns", counted.GetCurrentUsedTurns()),
            ("usedSkills", counted.CurrentUsedSkillCount),
            ("baseScore", counted.GetBaseScore(result)),
            ("bonusScore", counted.CurrentSuccBonusScore),
            ("threeMatched", Matches(0)),
            ("squareMatched", Matches(7)),
            ("stripedMatched", Matches(4) + Matches(5)),
            ("TShapeMatched", Matches(3) + Matches(8)),
            ("rainbowMatched", Matches(1) + Matches(2)),
            ("blueColorCount", Drawn(BlockColor.Blue)),
            ("GreenColorCount", Drawn(BlockColor.Green)),
            ("OrangeColorCount", Drawn(BlockColor.Orange)),
            ("PurpleColorCount", Drawn(BlockColor.Purple)),
            ("RedColorCount", Drawn(BlockColor.Red)),
            ("YellowColorCount", Drawn(BlockColor.Yellow)),
            ("BrownColorCount", Drawn(BlockColor.Brown)),
            ("WhiteColorCount", Drawn(BlockColor.White)),
            ("BlackColorCount", Drawn(BlockColor.Black)),
        ];

        // A rule is a row of the match table, and a plain match meets none.
        int Matches(int rule) => counted.CurrentMatchedCounts.GetValueOrDefault(rule);

        // A colour that was not drawn has no entry and counts as 0, so its column is still
        // written.
        int Drawn(BlockColor color) => counted.CurrentRandomColorCounts.GetValueOrDefault(color);
    }
}
