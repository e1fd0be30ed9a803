using Brambello.Game.Core.Time;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;

namespace Brambello.Game.State;

/// <summary>The pass of a month, counted by the server's clock: without it there are no medals.</summary>
public sealed class PlayPass(CachingManager store)
{
    /// <summary>Year and month, like 202401.</summary>
    public int Season => Pass.season;

    public long Medals => store.Items.GetItemCount(GameTableManager.Instance.ContentsConf?.playpassTicket ?? 0);

    /// <summary>The paid track was bought for this season.</summary>
    public bool HasPaidTrack => store.Items.IsHaveItem(GameTableManager.Instance.ContentsConf?.attendanceId ?? 0);

    private PlayPassCache Pass => store.GameCache.userCache.playPass;

    private static DateTime Now => TimeManager.Instance.GetZoneTimeUnixTimestampInServer;

    private static int Month => MonthOf(Now);

    /// <summary>The same as <see cref="Season"/>. The game doesn't use it yet.</summary>
    public int GetPlayPassSeasonTime() => Season;

    /// <summary>The stored season is the present month; false while the server's time is not known.</summary>
    public bool IsPlayPassSeason() => TimeManager.Instance.IsResponseServerTime && Season == Month;

    /// <summary>The rows whose reward was claimed on a track.</summary>
    public List<int> GetPlayPassList(bool isFree) => isFree ? Pass.free : Pass.paid;

    public bool IsPlayPassReceive(int index, bool isFree) => GetPlayPassList(isFree).Contains(index);

    public int GetPlayPassReceiveCount(bool isFree) => GetPlayPassList(isFree).Count;

    public void AddPlayPassFree(int index) => Pass.free.AddIfNotContains(index);

    public void AddPlayPassPaid(int index) => Pass.paid.AddIfNotContains(index);

    public void AddPlayPassTicketItem(int count)
    {
        if (PlayPassSeasonRefrsh())
            store.Items.AddItem(GameTableManager.Instance.ContentsConf?.playpassTicket ?? 0, count);
    }

    /// <summary>Begins the month's season if need be; false while the server's time is not known.</summary>
    public bool PlayPassSeasonRefrsh()
    {
        if (!TimeManager.Instance.IsResponseServerTime)
            return false;
        SetPlayPassSeason();
        return true;
    }

    /// <summary>Takes away what belonged to the season before. A clock that went back into the last month takes nothing.</summary>
    public void SetPlayPassSeason()
    {
        if (!TimeManager.Instance.IsResponseServerTime || GameTableManager.Instance.ContentsConf is not { } conf
            || !Calendar.IsPast(Pass.season, Month, latest: MonthOf(Calendar.NextMonth(Now))))
            return;

        foreach (int item in (int[])[conf.playpassTicket, conf.attendanceId])
            store.Items.AddItem(item, -store.Items.GetItemCount(item));
        Pass.free.Clear();
        Pass.paid.Clear();
        Pass.season = Month;
        store.DirtyCaching();
    }

    private static int MonthOf(DateTime time) => Calendar.DayKey(time) / 100;
}
