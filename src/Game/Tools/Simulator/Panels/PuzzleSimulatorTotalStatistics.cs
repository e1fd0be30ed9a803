/*
 * Turns the sums in a task's analytics into label texts. SetRuningTaskInfo only stores the task,
 * and Show reads its analytics anew on each call, so the labels change only when Show runs with a
 * task set. The turn labels share one layout through Turns: a part over a whole, then the least,
 * the most and the average.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using static System.FormattableString;

namespace Brambello.Game.Tools.Simulator.Panels;

/// <summary>Shows what all plays of the present stage add up to.</summary>
public sealed class PuzzleSimulatorTotalStatistics : Component
{
    private PuzzleSimulateTask? selectedSimulateTask;

    public Label Total_PlayCount_Value = null!, Total_PlayResult_Value = null!;
    public Label Total_PlayTurn_Value = null!, Total_PlaySuccessTurn_Value = null!, Total_PlayMoveTurn_Value = null!, Total_PlayBombTurn_Value = null!;
    public Label Total_PlaySuccessScore_Value = null!, Total_PlayFailScore_Value = null!, Total_PlayRegenCount_Value = null!, Total_PlayTime_Value = null!;

    public void SetRuningTaskInfo(PuzzleSimulateTask task) => selectedSimulateTask = task;

    public void Show()
    {
        if (selectedSimulateTask is not { } task)
            return;

        var sum = task.CurrentAnalytics;
        // Counting at least one play keeps the integer divisions below from dividing by zero
        // before the first play is counted.
        int plays = Math.Max(sum.mTotalStageLoopCount, 1), used = sum.GetTotalUsedTurns(), percent = sum.GetSuccPercent();
        // The cast comes before the multiplication, so the product is worked out as a long and
        // cannot overflow an int. 1000 plays with a limit of 30 allocate 30000 turns.
        long allocated = (long)plays * task.AllocatedLimit;
        Total_PlayCount_Value.Text = $"{sum.mTotalStageLoopCount}/{task.CurrentProperty.GetStageLoopCount()}";
        // The failed share is what the success share leaves of 100, so the two add up despite
        // rounding.
        Total_PlayResult_Value.Text = $"성공:{sum.mTotalSuccCount} ({percent}%)  실패:{sum.mTotalFailedCount} ({100 - percent}%)";
        // The average is a whole number with its fraction dropped: 70 turns in 3 plays give 23.
        Total_PlayTurn_Value.Text = Turns(used, allocated, sum.mMinPerformTurn, sum.mMaxPerformTurn, used / plays, "사용턴/할당턴");
        // Turns of won plays are set against the turns allocated to all plays, lost ones included.
        Total_PlaySuccessTurn_Value.Text =
            Turns(sum.mTotalSuccUsedTurns, allocated, sum.mMinSuccUsedTurns, sum.mMaxSuccUsedTurns, sum.GetSuccAvgUsedTurns(), "성공턴/할당턴");
        // Moves, and bombs below, are measured against the turns used, not those allocated.
        Total_PlayMoveTurn_Value.Text =
            Turns(sum.mTotalPerformMove, used, sum.mMinPerformMove, sum.mMaxPerformMove, sum.mTotalPerformMove / plays, "이동턴/사용턴");
        Total_PlayBombTurn_Value.Text =
            Turns(sum.mTotalPerformBomb, used, sum.mMinPerformBomb, sum.mMaxPerformBomb, sum.mTotalPerformBomb / plays, "폭탄턴/사용턴");
        Total_PlaySuccessScore_Value.Text = $"{sum.GetSuccTotalScore()} (기본:{sum.mTotalSuccBaseScore} 보너스:{sum.mTotalSuccBonusScore} "
            + $"min:{sum.mMinSuccTotalScore} max:{sum.mMaxSuccTotalScore} avg:{sum.GetSuccAvgTotalScore()})";
        Total_PlayFailScore_Value.Text = $"{sum.mTotalFailedScore} (avg:{sum.GetFailedAvgScore()})";
        Total_PlayRegenCount_Value.Text = $"{sum.mTotalRegenCount} (min:{sum.mMinRegenCount} max:{sum.mMaxRegenCount})";

        // The hours go on counting, since a batch may pass a day.
        var time = TimeSpan.FromSeconds((long)sum.mTotalElapsedTime);
        double average = sum.mTotalElapsedTime / sum.mTotalStageLoopCount;
        // Invariant formatting keeps the decimal point the same under any system language. A total
        // of 90061 seconds reads 25:01:01.
        Total_PlayTime_Value.Text = Invariant(
            $"{(long)time.TotalHours:00}:{time:mm\\:ss} (min:{sum.mMinElapsedTime:F2} max:{sum.mMaxElapsedTime:F2} avg:{average:F3}) [시간단위: 시:분:초]");
    }

    private static string Turns(long part, long whole, int least, int most, long average, string meaning) =>
        $"{part}/{whole} (min:{least} max:{most} avg:{average}) [턴수: {meaning}]";
}
