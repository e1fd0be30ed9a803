/*
 * Draws the wake event's gauge steps and batteries and sends their claims. Refresh pairs widgets
 * with table rows by position and gives each a callback, ClaimStep or ClaimBattery. Those send a
 * message for WakeHandlers to book and then reload the popup.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.Lobby;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using static Brambello.Game.Events.Wake.WakeEvent;

namespace Brambello.Game.Events.Wake;

/// <summary>The sleeping bear, whose alarm clock rings when the gauge is full.</summary>
public sealed class UIEventWakePopup : UIEventBasePopup
{
    /// <summary>
    /// Text id for the shortcut button once all batteries are complete.
    /// </summary>
    private const int AllDone = 1019095;

    public UIScrollItemReward_EventWake[] mRewardItem = [];
    public UIScrollItemReward_EventWakeBattery[] mBatteryItem = [];
    public Node? mClockAni, mShorcutButton;

    /// <summary>
    /// Refresh reads the Received list, which is number 2, so the record needs three lists.
    /// </summary>
    protected override int NeededLists => 3;

    [Operation]
    public void OnPrizeList() => UIManager.Instance.OpenModalWindow<UIEventWakeRewardPopup>()?.ShowPrizes();

    [Operation]
    public void OnShortcut()
    {
        if (UIManager.Instance.FindUIWindow<UIWindowLobby>(active: true) is not null)
            OnClose();
    }

    public override void Close()
    {
        mEnableAni.SetPlayEvent("popup_off");
        base.Close();
    }

    protected override void Refresh()
    {
        var steps = Steps();
        int start = 0;
        // Zip ends with the shorter side, so a step without a widget isn't shown.
        foreach (var (item, step) in mRewardItem.Zip(steps))
        {
            item.Show(step, start, mEventData.last, mEventData.GetEventFirstArryValueList(Received).Contains(step.requireCount), () => ClaimStep(step));
            // Each step's bar starts where the step before it ended: after a step of 10, the step
            // of 20 fills from 10.
            start = step.requireCount;
        }

        // This takes the last row as the end of the gauge, so the steps must come in rising order.
        if (steps.Count > 0 && mEventData.last >= steps[^1].requireCount)
            mEnableAni.SetPlayEvent("alarm");

        foreach (var (battery, mission) in mBatteryItem.Zip(GetEventWakeSpecialMissionEventData()))
            battery.Show(mission, ClaimBattery);
        // A battery that was never shown still has the state Progress and keeps the button as it
        // is.
        if (!mBatteryItem.All(static battery => battery.mState == QuestState.Complete))
            return;
        mShorcutButton.SetButtonEnable(enable: false);
        mShorcutButton.FindChildComponent<Label>("lbl_text").SetText(GameTableManager.GetText(AllDone));
    }

    private void ClaimStep(EventWakeTable step)
    {
        if (mIsClose || Outdated())
            return;
        new EventWakeRewardMsg(EventId, step).Send();
        Reload();
    }

    private void ClaimBattery(short mission)
    {
        // The prize is drawn last, only when the popup is still open and current, and travels in
        // the message, so the handler pays this very prize.
        if (mIsClose || Outdated() || GameTableManager.Instance.GetRandomGacha(GachaGroup) is not { } prize)
            return;

        new EventWakeMsg(EventId, mission, prize).Send();
        // Off and on again, so that a clock that is already showing is activated afresh.
        mClockAni.SetActiveSelf(false);
        mClockAni.SetActiveSelf(true);
        Reload();
    }

    [GallerySample]
    internal static void Sample() => OpenSample(gauge: 20);

    [GallerySample("awake")]
    internal static void AwakeSample() => OpenSample(gauge: 30);

    private static void OpenSample(int gauge) => EventSamples.Open<UIEventWakePopup>(LimitedEvent.WAKE, record =>
    {
        record.last = gauge;
        // Received holds what steps ask for, not their positions: this marks the step that asks
        // for 5.
        record.data[Received] = [5];
    });
}
