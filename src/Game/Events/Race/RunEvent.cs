using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Events.Race;

/// <summary>A ladder of stage numbers, each with a reward. Its lists: the stage that the badge counts from; the goals claimed.</summary>
public sealed class RunEvent() : LiveEvent(LimitedEvent.RUN, 1, 1)
{
    private const int Start = 0, Claimed = 1;

    public static List<EventRunTable> Goals() => GameTableManager.Instance.FindTable<EventRunTable>()?.OrderBy(static goal => goal.step).ToList() ?? [];

    public static bool IsClaimed(EventApiData? record, EventRunTable goal) => record.GetEventFirstArryValueList(Claimed).Contains(goal.index);

    /// <summary>Notes a goal as claimed; false when it was already, or when the event doesn't run.</summary>
    public static bool SetRunEventReward(long eventId, int goalIndex)
    {
        if (CachingManager.Instance.Events.RunningRecord(eventId) is not { } record)
            return false;
        if (record.GetEventFirstArryValueList(Claimed).Contains(goalIndex))
            return false;
        record.AddEventDataValue(Claimed, goalIndex);
        return true;
    }

    /// <summary>Pays a goal, unless it was paid before.</summary>
    public static bool OnEventRunMessage(EventRunMsg msg)
    {
        var events = CachingManager.Instance.Events;
        if (events.Record(msg.eventId) is not { } record || !SetRunEventReward(msg.eventId, msg.table.index))
            return false;

        events.Pay(msg.eventId, msg.table.rewardId, msg.table.rewardCount);
        events.Keep(record);
        UIEvent.Invoke<EventGoodsChange>();
        AttributionManager.Instance.SendEvent($"runrun_stage{msg.table.stage}", once: false);
        return true;
    }

    public override bool IsActive(EventApiData? record) => Goals().Exists(goal => !IsClaimed(record, goal));

    public override bool Badge(EventApiData record, EventMasterData row)
    {
        int start = GameTableManager.ConvertStageNum((int)record.GetEventValue(Start, 0));
        int next = CachingManager.Instance.Stages.GetBestStageNormalNum();
        return Goals().Exists(goal => !IsClaimed(record, goal) && start + goal.stage < next);
    }

    public override void Open() => EventWindows.CreateEventUI<UIEventRunPopup>(LimitedEvent.RUN);
}
