namespace Brambello.Game.Core.Time;

/// <summary>When the next day, week and month begin.</summary>
public sealed partial class TimeManager
{
    /// <summary>Whether the server's midnight is watched: in the lobby and in stages.</summary>
    public bool FollowsServerDays { get; set; }

    /// <summary>Runs in every frame in which the server's midnight is watched, once the day's end is up to date.</summary>
    public Action? ServerDayChecked { get; set; }

    /// <summary>Unix time of the next midnight by the server's clock.</summary>
    public long ServerTimeDayExpireLong { get; set; }

    /// <summary>Unix time of the next midnight by the device's clock.</summary>
    public long DayExprieLong { get; set; }

    /// <summary>Tomorrow as a number like 20240131.</summary>
    public int DayExpire { get; set; }

    /// <summary>Next Monday as such a number.</summary>
    public int WeekExpire { get; set; }

    /// <summary>The first day of next month as such a number.</summary>
    public int MonthExpire { get; set; }

    /// <summary>Whether a stored end of a day is not that of today.</summary>
    public bool IsDayExpireOverLocalTime(long time) => Calendar.IsPast(time, DayExprieLong);

    /// <inheritdoc cref="IsDayExpireOverLocalTime"/>
    public bool IsDayExpireOverServerTime(long lastTime) => Calendar.IsPast(lastTime, ServerTimeDayExpireLong);

    /// <summary>The same for a day that was stored as <see cref="DayExpire"/>.</summary>
    public bool IsDayExpireOver(int day) => Calendar.IsPast(day, DayExpire, GetNextDayIntTime(LatestLocalTime));

    /// <summary>The first midnight of the player's time zone after a unix time.</summary>
    public long GetNextDayTimeUnixTimestampLong(long time) => GetNextDayTimeUnixTimestamp(GetLocalTimeFromUnix(time));

    /// <summary>The midnight that ends a day of the player's time zone, in unix time.</summary>
    public long GetNextDayTimeUnixTimestamp(DateTime now) => Calendar.ToUnix(Calendar.NextDay(now) - mBaseUtcOffset);

    public int GetNextDayIntTime(DateTime now) => Calendar.DayKey(Calendar.NextDay(now));

    public int GetNextWeekIntTime(DateTime now) => Calendar.DayKey(Calendar.NextWeek(now));

    public int GetNextMonthIntTime(DateTime now) => Calendar.DayKey(Calendar.NextMonth(now));

    public void SetServerTimeDayExpireTime() =>
        ServerTimeDayExpireLong = GetNextDayTimeUnixTimestampLong(GetRealServerTimeLongNotCheckLoggedIn);

    private void SetExpireTimes()
    {
        var now = GetLocalTime;
        DayExprieLong = GetNextDayTimeUnixTimestamp(now);
        DayExpire = GetNextDayIntTime(now);
        WeekExpire = GetNextWeekIntTime(now);
        MonthExpire = GetNextMonthIntTime(now);
    }

    private void CheckLocalDay()
    {
        if (!IsOver(DayExprieLong, GetCurrentServerTimeLong))
            return;
        SetExpireTimes();
        InvokeTimeEvent<EventLocalTimeDayChange>(null);
    }

    private void CheckServerDay()
    {
        long now = GetRealServerTimeLongNotCheckLoggedIn;
        if (now > 0 && IsOver(ServerTimeDayExpireLong, now))
        {
            SetServerTimeDayExpireTime();
            InvokeTimeEvent<EventServerTimeDayChange>(null);
        }

        ServerDayChecked?.Invoke();
    }

    /// <summary>Whether this midnight has come, or lies far ahead because the clock was set back.</summary>
    private static bool IsOver(long midnight, long now) => midnight <= now || Calendar.IsAhead(midnight, now);
}
