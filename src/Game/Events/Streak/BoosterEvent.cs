using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Streak;

/// <summary>Each stage won in a row raises a step, and the next stage begins with that step's specials. The step is the record's <c>last</c>.</summary>
public sealed class BoosterEvent() : LiveEvent(LimitedEvent.BOOSTER)
{
    private static EventProgress Events => CachingManager.Instance.Events;

    private static EventApiData? Running => Events.RunningRecord(LimitedEvent.BOOSTER);

    /// <summary>Sets the step of the running event, at most to the highest.</summary>
    public static void SetBoosterEventData(int step)
    {
        if (Running is not { } record)
            return;
        record.last = Math.Min(step, GameTableManager.Instance.ContentsConf?.eBoosterMax ?? 0);
        Events.SetEventData(record);
    }

    public static void AddBoosterEventStepData() => SetBoosterEventData((Running?.last ?? 0) + 1);

    /// <summary>The stages of the weekly challenge begin without specials, and after the last normal stage there are no others.</summary>
    public override bool IsActive(EventApiData? record)
    {
        CachingManager.Instance.Stages.GetBestStageInfo(out var next, out _);
        return next == StageModeType.Normal;
    }

    public override void StageEnd(EventApiData record, bool won)
    {
        if (won)
            AddBoosterEventStepData();
        else
            SetBoosterEventData(0);
    }

    public override void Open() => EventWindows.CreateEventUI<UIEventBoosterPopup>(LimitedEvent.BOOSTER);
}
