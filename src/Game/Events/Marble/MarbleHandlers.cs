using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;
using static Brambello.Game.Events.Marble.MarbleEvent;

namespace Brambello.Game.Events.Marble;

/// <summary>Books what the dice board's popup has thrown or claimed. The popup has checked that it is due.</summary>
public static class MarbleHandlers
{
    private static EventProgress Events => CachingManager.Instance.Events;

    /// <summary>Takes the piece to the end of its whole walk. Only that cell pays.</summary>
    public static void OnEventMarbleMessage(EventMarbleMsg msg)
    {
        if (msg.tableList.Count == 0 || Events.Record(msg.eventId) is not { } record)
            return;

        var cell = MarbleBoard.GetEventMarbleBoard(record, msg.tableList, msg.currentPos + msg.move);
        int diceWon = cell.cellType == MarbleBoardCellType.DICE ? cell.parameter : 0;
        record.SetEventDataValue(Counters, DiceLeft, Math.Max(0, record.GetEventValue(Counters, DiceLeft) - 1 + diceWon));
        record.SetEventDataValue(Counters, Cell, cell.index);
        record.Raise(Counters, DiceThrown, 1);
        Events.Pay(msg.eventId, cell.itemId, cell.count, analytics: false);
        Events.Keep(record);
        AttributionManager.Instance.SendEvent("marble_button", once: false);
    }

    public static void OnEventMarbleRewardMessage(EventMarbleRewardMsg msg)
    {
        if (Events.Record(msg.eventId) is not { } record)
            return;

        record.AddEventDataValue(Received, msg.table.requireCount);
        Events.Pay(msg.eventId, msg.table.rewardId, msg.table.rewardCount);
        Events.Keep(record);
        UIEvent.Invoke<EventGoodsChange>();
    }

    /// <summary>A ticket gives one die, whatever it shows.</summary>
    public static void OnEventMarbleAddMessage()
    {
        if (Events.GetEventMasterData(LimitedEvent.MARBLE) is not { } row || Events.Record(row.id) is not { } record)
            return;

        record.Raise(Counters, TicketsTaken, 1);
        record.Raise(Counters, DiceLeft, 1);
        Events.Keep(record);
    }
}
