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
using Brambello.Game.Events.Treasure;
using Brambello.Game.Events.Waffle;
using Brambello.Game.Events.Wake;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Events;

/// <summary>One claim of each kind of event that pays, whatever the tables ask for it.</summary>
internal static class EventClaim
{
    private const int StageIdBase = 10000;

    private static EventWaffleGachaTable WaffleBox => GameTableManager.Instance.GetWaffleGachaTable()[0];

    /// <summary>Gives a new record just enough for one claim. The wheel and the cookie have one a day for free.</summary>
    public static void Earn(LimitedEvent kind, EventApiData record, EventMasterData row)
    {
        switch (kind)
        {
            case LimitedEvent.MARBLE: record.last = MarbleEvent.Steps()[0].requireCount; break;
            case LimitedEvent.WAKE: record.last = WakeEvent.Steps()[0].requireCount; break;
            case LimitedEvent.BOMB: BombEvent.SetBombEventReward(row.id, count: row.param1, buy: 0); break;
            case LimitedEvent.RUN: CachingManager.Instance.Stages.SetFinalStage((short)(StageIdBase + RunEvent.Goals()[0].stage)); break;
            case LimitedEvent.FLORIST: record.data[FloristEvent.Flowers] = [FloristEvent.Goods[0].price]; break;
            case LimitedEvent.WAFFLE: record.data[WaffleEvent.Waffles] = [WaffleBox.gachaPrice]; break;
            case LimitedEvent.MAGICPOT: record.data[MagicPotEvent.Reagent] = [MagicPotEvent.PriceOf(MagicPotEvent.GOLD_GACHA_INDEX)]; break;
            case LimitedEvent.TREASURE: record.data[TreasureEvent.Collected][0] = TreasureEvent.Boxes[0].require; break;
            case LimitedEvent.NIGHTSHIFT: record.data[NightShiftEvent.Collected][0] = NightShiftEvent.TodayOf(record)!.Value.require![0]; break;
            case LimitedEvent.CAPSULE: CapsuleEvent.CountMissions(new CapsuleDay(record).Goal); break;
            case LimitedEvent.BINGO: Array.ForEach(BingoEvent.RewardsOf(record)[0].questList!, BingoCard.SetBingoQuestComplete); break;
        }
    }

    public static void Tap(UIEventBasePopup popup)
    {
        switch (popup)
        {
            case UIEventRoulettePopup wheel: wheel.OnSpin(); break;
            case UIEventMarblePopup board: board.mGaugeItem[0].OnClick(); break;
            case UIEventWakePopup bear: bear.mRewardItem[0].OnClick(); break;
            case UIEventBombPopup machine: machine.OnReceiveItem(); break;
            case UIEventRunPopup track: track.mGoalPosList[0].GetBelow<UIEvnetRunGoalInfo>()!.OnClickAction(); break;
            case UIEventFloristPopup stall: stall.OnReceiveItem(FloristEvent.Goods[0].index); break;
            case UIEventWafflePopup kitchen: kitchen.OnClickGachaReward(WaffleBox); break;
            case UIEventMagicpotPopup pot: pot.OnClickGoldGacha(); break;
            case UIEventTreasurePopup island: island.StartGacha(TreasureEvent.Boxes[0].index); break;
            case UIEventNightShiftPopup shift: shift.OnClickQuestReward(0); break;
            case UIEventCapsulePopup capsules: capsules.OnGachaButton(); break;
            case UIEventBingoPopup card: card.mRewardItemParent[0].GetBelow<UIEventBingoPopup_Reward>()!.OnClick(); break;
            case UIEventFortunePopup cookie: cookie.OnAdView(); break;
        }
    }
}
