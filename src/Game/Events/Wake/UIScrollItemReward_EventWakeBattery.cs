/*
 * Shows one special mission's battery by its state and reports a click with the mission's id. The
 * popup also reads mState after Show to learn whether all batteries are complete.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.Events.Wake;

/// <summary>The battery of one special mission.</summary>
public sealed class UIScrollItemReward_EventWakeBattery : Component
{
    public Node? mLock, mComplete, mRedDot, mRewardFx, mCompleteFx;

    private Action<short>? mReciveCallBack;
    private short mIndex;

    /// <summary>
    /// Progress until Show has run, since that is the enum's first value.
    /// </summary>
    public QuestState mState { get; private set; }

    public void Show(SpecialMissionEventData mission, Action<short> claim)
    {
        mIndex = mission.mSpecialMission.id;
        mState = mission.State;
        mReciveCallBack = claim;
        mLock.SetActiveSelf(mState == QuestState.Progress);
        mRedDot.SetActiveSelf(mState == QuestState.Reward);
        mRewardFx.SetActiveSelf(mState == QuestState.Reward);
        mComplete.SetActiveSelf(mState == QuestState.Complete);
        mCompleteFx.SetActiveSelf(mState == QuestState.Complete);
    }

    [Operation]
    public void OnClick()
    {
        // The callback is kept in every state, so this test is what stops a claim for a battery
        // that is uncharged or already used.
        if (mState == QuestState.Reward)
            mReciveCallBack?.Invoke(mIndex);
    }
}
