/*
 * Shows one gauge step as locked, open or received, and lets a click claim it only while it is
 * open. The popup calls Show again with each refresh, which replaces the callback.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events.Wake;

/// <summary>One step of the wake gauge.</summary>
public sealed class UIScrollItemReward_EventWake : EventPrize
{
    public Label? mProgressCount;
    public Node? mOnPanel, mOffPanel, mComplete;
    public Slider? mProgressBar;

    private Action? mReciveCallBack;

    /// <param name="start">What the step before this one asks for.</param>
    public void Show(EventWakeTable step, int start, int gauge, bool isReceived, Action claim)
    {
        bool isReached = gauge >= step.requireCount;
        // Without a callback OnClick does nothing, so this line alone decides what can be claimed.
        mReciveCallBack = isReached && !isReceived ? claim : null;
        Show(step.rewardId, step.rewardCount);
        mProgressCount.SetNumber(step.requireCount);
        // With start 10, goal 20 and gauge 15 the bar stands at 5 / 10 = 0.5; the cast keeps the
        // division from dropping the fraction.
        mProgressBar.SetValue(isReached ? 1 : (float)(gauge - start) / (step.requireCount - start));
        mComplete.SetActiveSelf(isReceived);
        mOnPanel.SetActiveSelf(!isReceived && isReached);
        mOffPanel.SetActiveSelf(!isReceived && !isReached);
    }

    [Operation]
    public void OnClick() => mReciveCallBack?.Invoke();
}
