/*
 * Draws a prize with the button and animation of its state, and hands taps to the action given
 * with the latest Show.
 */
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Bingo;

/// <summary>The prize of a line, or of the full card.</summary>
public sealed class UIEventBingoPopup_Reward : EventPrize
{
    /// <summary>A button for each <see cref="RewardStage"/>.</summary>
    public Node[] mStateButtons = [];

    public Animator? mStateAni;

    private Action? tapped;

    public RewardStage mState { get; private set; }

    public void Show(EventBingoRewardTable row, RewardStage state, Action onTap)
    {
        mState = state;
        tapped = onTap;
        Show(row.rewardId, row.rewardCount);
        // The state's number picks the button, so the array must keep the order of the enum's
        // values.
        mStateButtons.ShowGroupArrayObject((int)state);
        // Only a prize that can be claimed now has the flag off; unfinished and received ones both
        // set it.
        mStateAni.SetBoolEvent("Disable", state != RewardStage.RECIVE);
    }

    [Operation]
    public void OnClick() => tapped?.Invoke();
}
