using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;

namespace Brambello.Game.Tools.Simulator.Panels;

/// <summary>Shows the last play that has ended. Phase and skills belong to the one under way.</summary>
public sealed class PuzzleSimulatorCurrentPlayStatistics : Component
{
    private PuzzleSimulateTask? selectedSimulateTask;

    public Label Current_PlayCount_Value = null!, Current_PlayResult_Value = null!, Current_PlayRegenCount_Value = null!, Current_UseSkillCount_Value = null!;
    public Label Current_PlayTurn_Value = null!, Current_PlayMoveTurn_Value = null!, Current_PlayBombTurn_Value = null!;
    public Label Current_PlayScore_Value = null!, Current_PlayBonusScore_Value = null!, Current_PlayTime_Value = null!;

    public void SetRuningTaskInfo(PuzzleSimulateTask task) => selectedSimulateTask = task;

    public void Show()
    {
        if (selectedSimulateTask is not { } task)
            return;

        var last = task.CurrentAnalytics;
        int used = last.GetCurrentUsedTurns(), baseScore = last.GetBaseScore(last.mCurrentStageResult), score = baseScore + last.CurrentSuccBonusScore;
        int phase = task.CurrentScroller?.CurrentPhaseNum ?? 1, phases = task.CurrentScroller?.GetPhaseTotalCount() ?? 1;
        Current_PlayCount_Value.Text = $"{Math.Max(last.mTotalStageLoopCount - 1, 0)} (페이즈:{phase}/{phases})";
        Current_PlayResult_Value.Text = last switch
        {
            { mCurrentStageResult: StageResult.Won } => "성공",
            { mCurrentStageLimitedRegen: > 0 } => $"실패 (연속리젠:{last.mCurrentStageLimitedRegen}/{PuzzleSimulator.Instance.CurrentConfig.mRegenLimitCount})",
            _ => "실패",
        };
        Current_PlayRegenCount_Value.Text = $"{last.CurrentRegenCount}";
        Current_UseSkillCount_Value.Text = $"{last.CurrentUsedSkillCount}";
        Current_PlayTurn_Value.Text = $"{used}/{task.AllocatedLimit} [턴수: 사용턴/할당턴]";
        Current_PlayMoveTurn_Value.Text = $"{last.CurrentPerformMove}/{used} [턴수: 이동턴/사용턴]";
        Current_PlayBombTurn_Value.Text = $"{last.CurrentPerformBomb}/{used} [턴수: 폭탄턴/사용턴]";
        Current_PlayScore_Value.Text = $"{baseScore}/{score} [점수: 기본/합계]";
        Current_PlayBonusScore_Value.Text = $"{last.CurrentSuccBonusScore}/{score} [점수: 보너스/합계]";
        Current_PlayTime_Value.Text = FormattableString.Invariant($"{last.CurrentElapsedTime:F2} [시간단위: 초]");
    }
}
