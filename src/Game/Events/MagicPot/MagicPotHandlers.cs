using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;

namespace Brambello.Game.Events.MagicPot;

/// <summary>Books claims of reagent and draws. The popup has checked that they are due.</summary>
public static class MagicPotHandlers
{
    private static EventProgress Events => CachingManager.Instance.Events;

    public static void OnEventMagicPotAddMessage(EventMagicPotAddMsg msg)
    {
        if (Events.GetEventMasterData(LimitedEvent.MAGICPOT) is not { } row || Events.Record(row.id) is not { } record)
            return;

        bool isByAd = msg.type == MagicPotEvent.ByAd;
        record.Raise(MagicPotEvent.Reagent, 0, MagicPotEvent.Portion);
        record.SetEventDataValue(MagicPotEvent.Counters, isByAd ? MagicPotEvent.AdClaims : MagicPotEvent.BlockClaims, msg.no);
        Events.Keep(record);
        if (isByAd)
            AttributionManager.Instance.SendEvent("panda_fac_ad", once: false);
    }

    public static void OnEventMagicPotMessage(EventMagicPotMsg msg)
    {
        if (Events.Record(msg.eventId) is not { } record)
            return;

        record.Raise(MagicPotEvent.Reagent, 0, -msg.price);
        Events.Pay(msg.eventId, msg.reward.itemId, msg.reward.quantity);
        Events.Keep(record);
        AttributionManager.Instance.SendEvent(msg.type == MagicPotEvent.BOOSTER_GACHA_INDEX ? "panda_fac_item" : "panda_fac_dia", once: false);
    }
}
