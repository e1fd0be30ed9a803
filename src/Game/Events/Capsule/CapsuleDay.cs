using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Capsule;

/// <summary>The state of the capsule machine today, as a record's counters have it.</summary>
public readonly struct CapsuleDay(EventApiData? record)
{
    private const int mMaxTotalGachaCount = 6, LastStep = 2;

    /// <summary>The steps count from 0.</summary>
    public int Step => Math.Min(Count(CapsuleEvent.MissionOpenings), LastStep);

    public int Goal => Goals.ElementAtOrDefault(Step);

    /// <summary>Missions beyond an earlier goal are shown, since they count for the next.</summary>
    public int ShownMissions => Step == LastStep ? Math.Min(Missions, Goal) : Missions;

    public bool CanOpenByMission => Goal > 0 && Count(CapsuleEvent.MissionOpenings) < Goals.Length && Missions >= Goal;

    public int AdsLeft => Math.Max(0, mMaxTotalGachaCount - Goals.Length - Count(CapsuleEvent.AdOpenings));

    public bool IsSoldOut => Count(CapsuleEvent.MissionOpenings) + Count(CapsuleEvent.AdOpenings) >= mMaxTotalGachaCount;

    private static int[] Goals => GameTableManager.Instance.ContentsConf?.eCapsuleRequire ?? [];

    private int Missions => Count(CapsuleEvent.MissionsClaimed);

    private int Count(int counter) => (int)record.GetEventValue(CapsuleEvent.Counters, counter);
}
