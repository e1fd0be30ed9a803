using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Daily.Attendance;

/// <summary>A day of the calendar.</summary>
public sealed class UIAttendanceReward : Component
{
    private const int DayText = 1010001, ReceivedSound = 200;
    private const float ReceiveTime = 1;
    private const string Directing = "directing";

    public Label? mLabelDay, mLabelCount;
    public Node? mParentTr;

    /// <summary>The animator of the tick.</summary>
    public Animator? mCheckAni;

    /// <summary>Shines while the reward is still ahead.</summary>
    public Node? mItemShowFx;

    private UIStandardItem? mStandardItem;
    private int mRewardId, mCount;

    public void SetDay(int day) => mLabelDay.SetText(UIUtils.StringFormat(DayText, day));

    public void SetReward(int rewardId, int count)
    {
        (mRewardId, mCount) = (rewardId, count);
        (mStandardItem ??= UIUtils.CreateItem(mParentTr))?.SetItem(rewardId);
        mLabelCount.SetText($"x{count}");
    }

    /// <param name="isCheckDirect">The reward was paid just now: the tick is stamped, and then the popup shows it.</param>
    public void SetCheck(bool isCheck, bool isCheckDirect)
    {
        mItemShowFx.SetActiveSelf(!isCheck);
        mCheckAni?.Node.Active = isCheck;
        if (!isCheck)
            return;

        mCheckAni.SetBoolEvent(Directing, isCheckDirect);
        if (isCheckDirect)
            Receive(new() { itemId = mRewardId, quantity = mCount });
    }

    /// <summary>The wait outlives the window: a player who leaves it early still sees what he got.</summary>
    private void Receive(RewardItem reward)
    {
        SoundManager.Instance.PlaySound(ReceivedSound);
        UIUtils.SetClickLock(isLock: true);
        UIUtils.DelayUnScaledTime(ReceiveTime, () =>
        {
            UIUtils.SetClickLock(isLock: false);
            mCheckAni.SetBoolEvent(Directing, value: false);
            RewardPopups.ShowRewardPopup([reward]);
        });
    }
}
