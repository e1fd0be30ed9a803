/*
 * Shows a task's number and a short summary of its settings, and hands the same task to the
 * callbacks from SetData when a button is clicked. Before SetData has run, the clicks do nothing
 * and the summary is empty.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Tools.Simulator.Panels;

/// <summary>One row of the task list.</summary>
public sealed class PuzzleSimulatorTaskScrollItem : Component
{
    private PuzzleSimulateTask? mData;
    private Action<PuzzleSimulateTask>? mModifyCallBack, mRemoveCallBack;

    public Label mTaskDesc = null!, mTaskNumber = null!;

    public void SetData(int index, PuzzleSimulateTask task, Action<PuzzleSimulateTask> modify, Action<PuzzleSimulateTask> remove)
    {
        mData = task;
        mModifyCallBack = modify;
        mRemoveCallBack = remove;
        // The index counts from 0 and the label from 1.
        mTaskNumber.Text = $"{index + 1}";
        mTaskDesc.Text = GetTaskDesc();
    }

    public string GetTaskDesc()
    {
        if (mData?.CurrentProperty is not { } settings)
            return "";

        // This needs at least one stage, since the first entry is read whatever the step type.
        int[] stages = settings.mStageStepRange;
        // For the stages 10001 and 10005, Assignment gives "(1/2)" and Sequence "(10001-10005)".
        string selection = settings.mStageStepType switch
        {
            StageStepType.Assignment => $"(1/{stages.Length})",
            StageStepType.Sequence => $"({stages[0]}-{stages.ElementAtOrDefault(1)})",
            _ => "",
        };
        return $"{stages[0]}번 스테이지{selection} 반복({settings.GetStageLoopCount()}))";
    }

    [Operation]
    public void OnClickModify()
    {
        if (mData is not null)
            mModifyCallBack?.Invoke(mData);
    }

    [Operation]
    public void OnClickRemove()
    {
        if (mData is not null)
            mRemoveCallBack?.Invoke(mData);
    }
}
