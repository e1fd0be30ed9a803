using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Capsule;

/// <summary>
/// A machine with six capsules a day, some earned by daily missions and the rest by ads. Its lists: the day's end; three counters; the capsules taken.
/// </summary>
public sealed class CapsuleEvent() : LiveEvent(LimitedEvent.CAPSULE, 1, 3, 0)
{
    public const int Counters = 1, Taken = 2;

    /// <summary>Positions among the counters.</summary>
    public const int MissionsClaimed = 0, MissionOpenings = 1, AdOpenings = 2;

    /// <summary>The types of an opening.</summary>
    public const short ByMission = 0, ByAd = 1;

    /// <summary>A capsule's key is the sum of this and its number.</summary>
    public const int KeyBase = 1000;

    public static List<EventCapsuleTable> Capsules => GameTableManager.Instance.FindTable<EventCapsuleTable>()?.ToList() ?? [];

    public override bool Daily => true;

    public static bool IsTaken(EventApiData? record, int key) => record.GetEventFirstArryValueList(Taken).Contains(key);

    /// <summary>Daily missions were claimed; they count while the event runs.</summary>
    public static void CountMissions(int count) => CachingManager.Instance.Events.RunningRecord(LimitedEvent.CAPSULE).Raise(Counters, MissionsClaimed, count);

    public override void NewDay(EventApiData record, EventMasterData row)
    {
        record.SetEventFirstArryValueList(Counters, 0);
        record.ClearEventFirstArryValueList(Taken);
    }

    public override bool Badge(EventApiData record, EventMasterData row) => new CapsuleDay(record).CanOpenByMission;

    public override void Open() => EventWindows.CreateEventUI<UIEventCapsulePopup>(LimitedEvent.CAPSULE);
}
