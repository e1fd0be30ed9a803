using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.Events.Tickets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;
using static Brambello.Game.Events.Roulette.RouletteEvent;

namespace Brambello.Game.Events.Roulette;

/// <summary>The prize wheel. A prize is drawn and paid first; the wheel then turns to it.</summary>
public sealed class UIEventRoulettePopup : TicketGamePopup
{
    private const int SpinSound = 2007, TicketsPerDay = 3;
    private const float SlotDegrees = 36, RunUpDegrees = 4 * 360, SpinSeconds = 3;

    /// <summary>The slots, clockwise from the pointer.</summary>
    public UIScrollItemReward_EventRouletteBoard[] mBoardItem = [];

    public Animator? mSpinButtonOn, mCharacterAni;
    public Node? mSpinButtonOff, mSpinButtonEmpty, mChangeHeartBadge;
    public RotationTween mTweenRotation = null!;
    public Label? mTicketLabel;

    public override DailyTickets Tickets => TicketsOf(mEventData);

    protected override int NeededLists => 3;

    private static List<GachaTable> Prizes => GameTableManager.Instance.GetGachaGroup(GachaGroup)?.OrderBy(static prize => prize.index).ToList() ?? [];

    private long Left => Math.Max(0, mEventData.GetEventValue(Counters, SpinsLeft));

    private long Made => Math.Max(0, mEventData.GetEventValue(Counters, SpinsMade));

    [Operation]
    public void OnSpin()
    {
        if (IsBusy || Outdated() || Left == 0 || GameTableManager.Instance.GetRandomGacha(GachaGroup) is not { } prize)
            return;
        if (new EventRouletteMsg(EventId, (short)(Made + 1), prize).Send())
            Direct(StartSpin(prize));
    }

    protected override EventTicketPopup? OpenTicketPopup() => UIManager.Instance.OpenModalWindow<UIEventRouletteTicketPopup>();

    protected override IMessage TicketMessage(short number) => new EventRouletteAddMsg(number);

    protected override void Refresh()
    {
        foreach (var (slot, prize) in mBoardItem.Zip(Prizes))
            slot.Show(prize.itemId, prize.count);
        mCharacterAni.SetPlayEvent("idle01");
        mTicketLabel.SetNumber(Left);

        bool isOverForToday = Left == 0 && Tickets.Taken >= TicketsPerDay;
        mSpinButtonOn.SetActiveSelf(Left > 0);
        mSpinButtonOn.SetBoolEvent("Disable", value: false);
        mSpinButtonEmpty.SetActiveSelf(Left == 0 && !isOverForToday);
        mSpinButtonOff.SetActiveSelf(isOverForToday);
        mChangeHeartBadge.SetActiveSelf(!isOverForToday && ShowRouletteChangeHeartBadge(mEventData));

        var steps = Steps();
        mProgressLabel.SetText($"{Made}/{steps.LastOrDefault().requireCount}");
        ShowGauge(steps, Made, mEventData.GetEventFirstArryValueList(Received), step => new EventRouletteRewardMsg(EventId, (short)step.requireCount, step));
    }

    private IEnumerator<Wait> StartSpin(GachaTable prize)
    {
        mCharacterAni.SetPlayEvent("idle02");
        mSpinButtonOn.SetBoolEvent("Disable", value: true);
        SoundManager.Instance.PlaySound(SpinSound);
        mTweenRotation.from = 0;
        mTweenRotation.to = (prize.index - Prizes[0].index) * SlotDegrees - RunUpDegrees;
        mTweenRotation.duration = SpinSeconds;
        mTweenRotation.Restart();
        while (mTweenRotation.Enabled)
            yield return Wait.Frame;

        if (prize.itemId > 0)
            Reward(prize.itemId, prize.count);
        Reload();
    }

    [GallerySample]
    internal static void Sample() => EventSamples.Open<UIEventRoulettePopup>(LimitedEvent.ROULETTE, static record =>
    {
        record.data[Counters] = [7, 1, 2, 13];
        record.data[Received] = [5];
    });
}

/// <summary>One slot of the wheel.</summary>
public sealed class UIScrollItemReward_EventRouletteBoard : EventPrize;
