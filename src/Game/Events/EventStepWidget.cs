using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events;

/// <summary>One step of a gauge: its reward, and its part of the bar.</summary>
public class EventStepWidget : EventPrize
{
    /// <summary>A button for each <see cref="RewardStage"/>.</summary>
    public Node[] mStateButtons = [];

    public Animator? mStateAni;
    public Label? mProgressCount;
    public Slider? mProgressBar;

    private Action? mRewardCallBack;

    public RewardStage mState { get; private set; }

    /// <summary>Shows a gauge in a row of widgets. Each bar begins where the step before it ends.</summary>
    public static void Fill<T>(IEnumerable<EventStepWidget> widgets, IEnumerable<T> steps, long value, List<long> claimed, Func<T, long> key, Action<T> claim)
        where T : IEventStep
    {
        int start = 0;
        foreach (var (widget, row) in widgets.Zip(steps))
        {
            var step = row.Step;
            widget.Show(step.RewardId, step.RewardCount);
            widget.mProgressCount.SetNumber(step.RequireCount);
            widget.mProgressBar.SetValue(value >= step.RequireCount ? 1 : Math.Max(0, value - start) / (float)Math.Max(1, step.RequireCount - start));
            widget.SetState(EventSteps.StateOf(row, value, claimed, key));
            widget.mRewardCallBack = () => claim(row);
            start = step.RequireCount;
        }
    }

    [Operation]
    public void OnClick()
    {
        if (mState == RewardStage.RECIVE)
            mRewardCallBack?.Invoke();
    }

    private void SetState(RewardStage state)
    {
        mState = state;
        mStateButtons.ShowGroupArrayObject((int)state);
        mStateAni.SetBoolEvent("Disable", state != RewardStage.RECIVE);
    }
}
