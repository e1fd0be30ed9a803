using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.Daily.Quests;
using Brambello.Game.State;
using Brambello.Game.State.Records;

namespace Brambello.Game.Events.Bomb;

/// <summary>Rockets set off in won stages feed a prize machine. Its lists: the rockets not spent yet; the openings made.</summary>
public sealed class BombEvent() : LiveEvent(LimitedEvent.BOMB, 1, 1)
{
    public const int GachaGroup = 1000, MostOpenings = 20;

    private const int Collected = 0, Opened = 1, Rocket = 5140;

    public static long CollectedOf(EventApiData record) => record.GetEventValue(Collected, 0);

    public static long OpeningsOf(EventApiData record) => record.GetEventValue(Opened, 0);

    /// <summary>Each opening costs more than the one before.</summary>
    public static long NextCost(EventApiData record, EventMasterData row) => row.param1 * (OpeningsOf(record) + 1);

    /// <summary>Overwrites the rockets held and the openings made, while the event runs. The game doesn't use it yet.</summary>
    public static void SetBombEventReward(long eventId, long count, long buy)
    {
        var record = CachingManager.Instance.Events.RunningRecord(eventId);
        record.SetEventDataValue(Collected, 0, count);
        record.SetEventDataValue(Opened, 0, buy);
    }

    /// <summary>Books an opening that the popup has checked and drawn.</summary>
    public static void OnEventBombMessage(EventBombMsg msg)
    {
        var events = CachingManager.Instance.Events;
        if (events.Record(msg.eventId) is not { } record)
            return;

        record.Raise(Collected, 0, -msg.useCnt);
        record.Raise(Opened, 0, 1);
        events.Pay(msg.eventId, msg.table.itemId, msg.table.count);
        events.Keep(record);
        AttributionManager.Instance.SendEvent("mushroom_game", once: false);
    }

    public override bool Badge(EventApiData record, EventMasterData row) => OpeningsOf(record) < MostOpenings && CollectedOf(record) >= NextCost(record, row);

    public override void StageEnd(EventApiData record, bool won)
    {
        if (won)
            record.Raise(Collected, 0, QuestManager.Instance.GetBlockData(Rocket));
    }

    public override void Open() => EventWindows.CreateEventUI<UIEventBombPopup>(LimitedEvent.BOMB);
}
