using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Wake;

/// <summary>
/// A gauge of steps, and batteries that special missions charge. Its lists: the day's end; the missions whose prize was drawn today;
/// the steps received. The record's <c>last</c> is the gauge. Nothing raises it and there are no special missions, so no week holds this event.
/// </summary>
public sealed class WakeEvent() : LiveEvent(LimitedEvent.WAKE, 1, 0, 0)
{
    public const int Drawn = 1, Received = 2;
    public const int GachaGroup = 1001;

    public override bool Daily => true;

    public static List<EventWakeTable> Steps() => EventSteps.Of<EventWakeTable>();

    public static List<SpecialMissionEventData> GetEventWakeSpecialMissionEventData() => [];

    public override void NewDay(EventApiData record, EventMasterData row) => record.ClearEventFirstArryValueList(Drawn);

    public override bool Badge(EventApiData record, EventMasterData row) =>
        GetEventWakeSpecialMissionEventData().Exists(static mission => mission.State == QuestState.Reward)
        || EventSteps.AnyOpen(Steps(), record.last, record.GetEventFirstArryValueList(Received), static step => step.requireCount);

    public override void Open() => EventWindows.CreateEventUI<UIEventWakePopup>(LimitedEvent.WAKE);
}
