using Brambello.Engine.Scenes;
using Brambello.Game.Events;
using Brambello.Game.Events.Bingo;
using Brambello.Game.Events.Bomb;
using Brambello.Game.Events.Capsule;
using Brambello.Game.Events.Florist;
using Brambello.Game.Events.Fortune;
using Brambello.Game.Events.MagicPot;
using Brambello.Game.Events.Marble;
using Brambello.Game.Events.NightShift;
using Brambello.Game.Events.Race;
using Brambello.Game.Events.Roulette;
using Brambello.Game.Events.Tickets;
using Brambello.Game.Events.Treasure;
using Brambello.Game.Events.Waffle;
using Brambello.Game.State;
using Brambello.Game.State.Records;

namespace Brambello.Game.Tests.Economy;

/// <summary>Opens each running event, and presses its buttons until it has nothing more to give.</summary>
public sealed class EventRound(Player player)
{
    private const int MostPresses = 60, PotAds = 3;

    private static EventProgress Events => CachingManager.Instance.Events;

    /// <summary>What each kind has paid, in gold.</summary>
    public SortedDictionary<LimitedEvent, double> Paid { get; } = [];

    private Hand Hand => player.Hand;

    public void Visit()
    {
        foreach (var rules in LiveEvent.All.Where(static rules => Events.IsOpenedEvent(rules.Kind) > 0))
        {
            double before = player.Ledger.Worth(Source.Events);
            rules.Open();
            var popup = Hand.Await<UIEventBasePopup>();
            var record = Events.GetEventData(Events.IsOpenedEvent(rules.Kind))!;
            for (int presses = 0; NextButton(popup, record) is { } press; presses++)
            {
                Assert.True(presses < MostPresses, $"{rules.Kind} offers something without end.");
                player.Claim<UIEventBasePopup>(Source.Events, press);
            }

            Hand.BackToLobby();
            Paid[rules.Kind] = Paid.GetValueOrDefault(rules.Kind) + player.Ledger.Worth(Source.Events) - before;
        }
    }

    private static T? Find<T>(Component popup, Func<T, bool> isReady) where T : Component => popup.Node.GetAllBelow<T>().FirstOrDefault(isReady);

    private static Action? Offer(bool isOffered, Action press) => isOffered ? press : null;

    private Action? NextButton(UIEventBasePopup popup, EventApiData record)
    {
        if (Find<EventStepWidget>(popup, static step => step.mState == RewardStage.RECIVE) is { } milestone)
            return milestone.OnClick;

        return popup switch
        {
            UIEventRoulettePopup wheel => Offer(wheel.mSpinButtonOn!.Node.Active, wheel.OnSpin) ?? Ticket(wheel),
            UIEventMarblePopup dice => Offer(MarbleEvent.MarbleRemainDiceCount(record), dice.OnPlayClick) ?? Ticket(dice),
            UIEventBombPopup machine => Offer(machine.mStateButtons[1].Active, machine.OnReceiveItem),
            UIEventBingoPopup => Find<UIEventBingoPopup_Reward>(popup, static line => line.mState == RewardStage.RECIVE) is { } line ? line.OnClick : null,
            UIEventRunPopup => Find<UIEvnetRunGoalInfo>(popup, static goal => goal.State == RewardStage.RECIVE) is { } goal ? goal.OnClickAction : null,
            UIEventNightShiftPopup => Find<NightShiftCard>(popup, static card => card.mStateButton[1].Active) is { } card ? card.OnClickReward : null,
            UIEventWafflePopup => Find<UIEventWaffle_BlockReward>(popup, static box => box.mStateButton[1].Active) is { } box ? box.OnRewardClick : null,
            UIEventTreasurePopup island => Chest(island, record),
            UIEventFloristPopup stall => Flowers(stall, record),
            UIEventFortunePopup cookies => Ad(cookies.mState == FortuneState.Cookie, cookies.OnAdView),
            UIEventCapsulePopup capsules =>
                Offer(new CapsuleDay(record).CanOpenByMission, capsules.OnGachaButton) ?? Ad(new CapsuleDay(record).AdsLeft > 0, capsules.OnAdView),
            UIEventMagicpotPopup pot => Offer(MagicPotEvent.CanClaimBlocks(record), pot.OnClickGetByBreakBlockCount)
                ?? Ad(MagicPotEvent.Count(record, MagicPotEvent.AdClaims) < PotAds, pot.OnClickGetByAd)
                ?? Offer(pot.mBoosterGachaBadge!.Active, pot.OnClickBoosterGacha),
            _ => null,
        };
    }

    private Action? Ad(bool isOffered, Action press) => Offer(isOffered && player.Habits.WatchesAds, () => player.WatchAd(press));

    private Action? Ticket(TicketGamePopup issuer) => Offer(issuer.Tickets.HasBadge, () =>
    {
        issuer.OnTickets();
        Hand.Await<EventTicketPopup>().mTickets.First(static ticket => ticket.mState == RewardStage.RECIVE).OnTake();
    });

    private static Action? Chest(UIEventTreasurePopup island, EventApiData record)
    {
        var chest = TreasureEvent.Boxes.FirstOrDefault(box => TreasureEvent.StateOf(record, box) == BoxState.COMPLETE);
        return Offer(chest.index != 0, () => island.StartGacha(chest.index));
    }

    private static Action? Flowers(UIEventFloristPopup stall, EventApiData record)
    {
        var dearest = FloristEvent.Goods.FindLast(goods => goods.itemId != Goods.Heart && FloristEvent.CanBuy(record, goods));
        return Offer(dearest.index != 0, () => stall.OnReceiveItem(dearest.index));
    }
}
