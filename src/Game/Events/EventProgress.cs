using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Events;

/// <summary>
/// Which live events run, and what the player has reached in them. Only the server starts one.
/// Each running row with a widget has a record, and no record is removed while its row runs.
/// </summary>
public sealed class EventProgress(CachingManager store)
{
    /// <summary>The server time from which the records are due to be checked again.</summary>
    private long nextCheck;

    /// <summary>A download or another account replaces the whole section, which then is due as well.</summary>
    private EventCache? checkedSection;

    private EventCache Events => store.GameCache.eventCache;

    private static TimeManager Clock => TimeManager.Instance;

    private static long Now => Clock.GetRealServerTimeLongNotCheckLoggedIn;

    /// <summary>The id of the event of this kind that runs now; 0 for none, and without a session.</summary>
    public long IsOpenedEvent(LimitedEvent kind) => Clock.HasLoginSession ? GetEventMasterData(kind)?.id ?? 0 : 0;

    public long IsOpenedEvent(long id) => Clock.HasLoginSession ? GetEventMasterData(id)?.id ?? 0 : 0;

    /// <summary>The first row of a kind that runs now, with or without a session.</summary>
    public EventMasterData? GetEventMasterData(LimitedEvent kind)
    {
        foreach (var row in Events.eventMasterDatas)
            if (Runs(row) && row.name.Equals(kind.ToString(), StringComparison.OrdinalIgnoreCase))
                return row;
        return null;
    }

    public EventMasterData? GetEventMasterData(long id) => Events.eventMasterDatas.Find(row => row.id == id && Runs(row));

    /// <summary>0 when the kind doesn't run, and without a session.</summary>
    public int GetEventFirstParam(LimitedEvent kind) => IsOpenedEvent(kind) > 0 ? GetEventMasterData(kind)!.param1 : 0;

    /// <summary>The events of one lobby column.</summary>
    public List<EventMasterData> GetSortEventMasterData(int widget) =>
        Clock.HasLoginSession ? Events.eventMasterDatas.FindAll(row => row.widget == widget && IsActiveEvent(row)) : [];

    public bool IsActiveEvent(EventMasterData row) => Runs(row) && LiveEvent.Of(row.name)?.IsActive(GetEventData(row.id)) != false;

    /// <summary>Whether the row's button has a badge.</summary>
    public bool IsShowEventAlarm(EventMasterData row) =>
        LiveEvent.Of(row.name) is { } rules && RunningRecord(rules.Kind) is { } record && rules.Badge(record, GetEventMasterData(rules.Kind)!);

    /// <summary>Replaces the schedule; the lobby lists the events in its order.</summary>
    public void SetEventMasterData(IEnumerable<EventMasterData>? rows)
    {
        Events.eventMasterDatas = [.. (rows ?? []).OrderBy(static row => row.begin).ThenBy(static row => row.name, StringComparer.Ordinal)];
        CheckSoon();
    }

    public void SetBannerData(IEnumerable<BannerData>? banners) => Events.bannerDatas = [.. banners ?? []];

    /// <summary>The banners that run now, the most important first.</summary>
    public List<BannerData> GetSortBannerData()
    {
        long now = TimeManager.Instance.GetRealServerTimeLong;
        return
        [
            .. Events.bannerDatas
                .Where(banner => banner.begin < now && now < banner.end)
                .OrderBy(static banner => banner.priority)
                .ThenBy(static banner => banner.begin)
                .ThenBy(static banner => banner.name, StringComparer.CurrentCulture),
        ];
    }

    public EventApiData? GetEventData(long id) => Events.events.GetValueOrDefault(id);

    /// <summary>The record that a message names, with or without a session. Where there is none, nothing is paid.</summary>
    public EventApiData? Record(long eventId) => GetEventData(eventId);

    /// <summary>The record of an event, but only while that runs and there is a session.</summary>
    public EventApiData? RunningRecord(long eventId) => IsOpenedEvent(eventId) > 0 ? GetEventData(eventId) : null;

    public EventApiData? RunningRecord(LimitedEvent kind) => RunningRecord(IsOpenedEvent(kind));

    public void Pay(long eventId, int item, long count, bool analytics = true)
    {
        store.Items.AddItem(item, count);
        store.Logs.AddCommonItemLogCache(LogSubType.EVENT_REWARD, item, (int)count, val1: eventId);
        if (analytics)
            LogManager.RewardItemLogSend(new() { itemId = item, quantity = (int)count }, "Event");
    }

    /// <summary>Ends a handler: the record and what was paid for it are written together.</summary>
    public void Keep(EventApiData record)
    {
        SetEventData(record);
        store.DirtyCaching();
        UIEvent.Invoke<UIWriteCacingEvent>();
    }

    /// <summary>Stamps a changed record and runs its daily reset. One whose id is not stored is ignored.</summary>
    public void SetEventData(EventApiData? record)
    {
        if (record is null || !Events.events.ContainsKey(record.eventId))
            return;

        record.time = Now;
        Events.events[record.eventId] = record;
        CheckDailyEventExpire(record);
    }

    /// <summary>Replaces all records, unless there are no new ones. The first of an id wins. The game doesn't use it yet.</summary>
    public void SetEventAllData(IReadOnlyList<EventApiData?> records)
    {
        if (records.Count == 0)
            return;

        Events.events.Clear();
        foreach (var record in records.OfType<EventApiData>())
            Events.events.TryAdd(record.eventId, record);
        CheckSoon();
    }

    public void RemoveEventData(long id) => Events.events.Remove(id);

    /// <summary>Has the records checked in the next frame of the lobby or of a stage.</summary>
    public void CheckSoon() => nextCheck = 0;

    /// <summary>Runs every frame, after the clock has looked at the day.</summary>
    public void CheckWhenDue()
    {
        if (Clock.GetRealServerTimeLong == 0 || (Now < nextCheck && checkedSection == Events))
            return;

        store.Days.ExprieServerTimeDataRefresh();
        UIEvent.Invoke<AllEventWidgetBadge>();
        UIEvent.Invoke<EventLimitedBtn>();
    }

    /// <summary>Makes, fills up and resets the records of the events that run. It may run any number of times.</summary>
    public void CheckEventData()
    {
        if (Clock.GetRealServerTimeLong == 0)
            return;

        foreach (var row in Events.eventMasterDatas)
            if (row.widget != 0 && Runs(row))
                CheckEventData(row);

        long now = Now;
        checkedSection = Events;
        nextCheck = Events.eventMasterDatas.SelectMany(static row => (long[])[row.begin + 1, row.end]).Where(time => time > now).Append(long.MaxValue).Min();
    }

    /// <summary>Makes, fills up or resets the record of one row.</summary>
    public EventApiData CheckEventData(EventMasterData row)
    {
        var record = GetEventData(row.id) ?? AddEventData(new() { eventId = row.id, name = row.name });
        if (record.data.Count == 0 && LiveEvent.Of(row.name) is { } rules)
        {
            rules.FillUp(record);
            if (rules.Daily)
                record.SetEventDataValue(0, 0, Clock.ServerTimeDayExpireLong);
            rules.Begin(record, row);
        }

        CheckDailyEventExpire(record);
        return record;
    }

    /// <summary>Fills up the record of a running event, and resets it when its day is over.</summary>
    public void CheckDailyEventExpire(EventApiData? record)
    {
        if (record is null || GetEventMasterData(record.eventId) is not { widget: not 0 } row || LiveEvent.Of(row.name) is not { } rules)
            return;

        rules.FillUp(record);
        if (rules.Daily && Clock.IsDayExpireOverServerTime(record.GetEventValue(0, 0)))
        {
            record.time = Now;
            record.SetEventDataValue(0, 0, Clock.ServerTimeDayExpireLong);
            rules.NewDay(record, row);
        }

        rules.Mend(record);
    }

    /// <summary>A stage was played: the events that run count it, and what it destroyed.</summary>
    public void UpdateStageEnd(bool isSuccess)
    {
        foreach (var rules in LiveEvent.All)
            if (RunningRecord(rules.Kind) is { } record)
                rules.StageEnd(record, isSuccess);
    }

    private static bool Runs(EventMasterData row) => row.begin < Now && Now < row.end;

    /// <summary>The new record takes the place of those that earlier events of its kind have left.</summary>
    private EventApiData AddEventData(EventApiData record)
    {
        foreach (var (id, old) in Events.events)
            if (old.name == record.name && GetEventMasterData(id) is null)
                RemoveEventData(id);
        return Events.events[record.eventId] = record;
    }
}
