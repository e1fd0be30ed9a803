/*
 * Shows today's capsule machine and takes an opening from the button to the reward. Both ways of
 * opening end in Draw, which picks a capsule not yet taken and sends the message that books it
 * before the animation starts. Drop then works from the drawn row alone, shows the reward and
 * reloads. What is shown and what is allowed both come from a CapsuleDay built anew from
 * mEventData.
 */
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Messages;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Events.Capsule;

/// <summary>The capsule machine. A capsule is drawn and paid first; the machine then drops it.</summary>
public sealed class UIEventCapsulePopup : UIEventBasePopup
{
    private const int DailyMissions = 1019069, AdsLeftText = 1019063;
    private const double DropSeconds = 2;

    public Animator? mCapsuleAni;
    /// <summary>
    /// The two run side by side: position i stands for key 1001 + i. Refresh goes by the number of
    /// capsules, so there must be at least as many shadows.
    /// </summary>
    public Node[] mCapsuleObj = [], mShadowObj = [];

    /// <summary>The first group is shown while an opening is possible, the second while it isn't.</summary>
    public Node[] mSkillGroup = [], mAdGroup = [];

    public Slider[] mSkillGauge = [];
    public Label[] mSkillGaugeLabel = [], mStepLabel = [], mStepNameLabel = [], mAdLabel = [];
    public Node? mSoldOut;

    protected override int NeededLists => 2;

    private CapsuleDay Today => new(mEventData);

    public override void SetEventData(EventMasterData master, EventApiData? data)
    {
        base.SetEventData(master, data);
        CloseWhenEnded();
    }

    [Operation]
    public void OnGachaButton()
    {
        if (CanAct() && Today.CanOpenByMission)
            Draw(CapsuleEvent.ByMission);
    }

    /// <summary>
    /// Nothing is drawn here; the capsule comes only from the callback, OnAdWatched.
    /// </summary>
    [Operation]
    public void OnAdView()
    {
        if (CanAct() && Today.AdsLeft > 0)
            AdManager.Instance.ShowRewardedAd(AdApiType.EVENT_CAPSULE, OnAdWatched);
    }

    [Operation]
    public void OnOpenRewardInfoPopup() => UIEventCapsuleRewardPopup.Open(mEventData);

    protected override void Refresh()
    {
        var today = Today;
        mSkillGroup.ShowGroupArrayObject(today.CanOpenByMission ? 0 : 1);
        mStepLabel.SetTexts(UIUtils.StringFormat(TextId.Step, today.Step + 1));
        mStepNameLabel.SetTexts(GameTableManager.GetText(DailyMissions));
        mSkillGauge.SetShares(today.ShownMissions, today.Goal);
        mSkillGaugeLabel.SetTexts($"{today.ShownMissions}/{today.Goal}");

        mAdGroup.ShowGroupArrayObject(today.AdsLeft > 0 ? 0 : 1);
        mAdLabel.SetTexts(UIUtils.StringFormat(AdsLeftText, today.AdsLeft));
        mSoldOut.SetActiveSelf(today.IsSoldOut);

        for (int i = 0; i < mCapsuleObj.Length; i++)
        {
            bool isInside = !CapsuleEvent.IsTaken(mEventData, CapsuleEvent.KeyBase + i + 1);
            mCapsuleObj[i].SetActiveSelf(isInside);
            mShadowObj[i].SetActiveSelf(isInside);
        }
    }

    /// <summary>
    /// The order matters: CloseWhenEnded can close the popup, and it is not reached while the popup
    /// is busy.
    /// </summary>
    private bool CanAct() => !IsBusy && !CloseWhenEnded() && !Outdated();

    /// <summary>The player has paid with the ad, so a day that ended meanwhile only refills the machine.</summary>
    private void OnAdWatched()
    {
        // CanAct is not asked again. The reload comes before the draw, which leaves out capsules
        // by the taken list in mEventData.
        Reload();
        Draw(CapsuleEvent.ByAd);
    }

    private void Draw(short type)
    {
        var capsule = CapsuleEvent.Capsules.FindAll(row => !CapsuleEvent.IsTaken(mEventData, row.index)).GetRandomItem();
        // A row without a reward ends the draw before the ad is deducted or a message is sent.
        if (capsule.rewardId == 0 || capsule.rewardCount == 0)
            return;

        if (type == CapsuleEvent.ByAd)
            AdManager.Instance.Deduction(AdApiType.EVENT_CAPSULE);
        new EventCapsuleMsg(EventId, type, (short)capsule.index, new() { itemId = capsule.rewardId, quantity = capsule.rewardCount }).Send();
        Direct(Drop(capsule));
    }

    private IEnumerator<Wait> Drop(EventCapsuleTable capsule)
    {
        // Key 1003 gives number 3, which is position 2 among the shadows and the animation
        // "open_3".
        int number = capsule.index - CapsuleEvent.KeyBase;
        mShadowObj.ElementAtOrDefault(number - 1).SetActiveSelf(false);
        mCapsuleAni.SetPlayEvent($"open_{number}");
        yield return DropSeconds;
        // The handler has paid this reward already, so an interrupted drop costs the player only
        // the display.
        Reward(capsule.rewardId, capsule.rewardCount, seconds: 0);
        Reload();
    }

    /// <summary>
    /// Four missions are claimed and nothing is opened yet.
    /// </summary>
    [GallerySample]
    internal static void Sample() =>
        EventSamples.Open<UIEventCapsulePopup>(LimitedEvent.CAPSULE, static record => record.data[CapsuleEvent.Counters] = [4, 0, 0]);
}
