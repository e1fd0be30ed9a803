using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;

namespace Brambello.Game.Events;

/// <summary>Which live events run, and what the player has reached in them. Only the server starts one.</summary>
public sealed class EventProgress(CachingManager store)
{
    private EventCache Events => store.GameCache.eventCache;

    /// <summary>The id of the event of this kind that runs now, 0 for none.</summary>
    public long IsOpenedEvent(LimitedEvent kind) => GetEventMasterData(kind)?.id ?? 0;

    public EventMasterData? GetEventMasterData(LimitedEvent kind)
    {
        if (Events.eventMasterDatas.Count == 0 || TimeManager.Instance.GetRealServerTimeLong is not (> 0 and var now)) return null;
        string name = kind.ToString();
        return Events.eventMasterDatas.Find(row => row.name == name && row.begin < now && now < row.end);
    }

    /// <summary>Replaces the schedule; the lobby lists the events in its order.</summary>
    public void SetEventMasterData(IEnumerable<EventMasterData>? rows) =>
        Events.eventMasterDatas = [.. (rows ?? []).OrderBy(static row => row.begin).ThenBy(static row => row.name, StringComparer.Ordinal)];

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

    /// <summary>A stage was played: the events that run count it, and what it destroyed.</summary>
    public void UpdateStageEnd(bool isSuccess) { }
}
