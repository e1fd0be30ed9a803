namespace Brambello.Game.Core.Time;

/// <summary>Unix seconds, and days as numbers like 20240131.</summary>
public static class Calendar
{
    /// <summary>Whether a clock can show this unix time. Dates are reckoned from it, and that throws for a wild number.</summary>
    public static bool IsTime(long seconds) => seconds is >= 0 and <= uint.MaxValue;

    /// <summary>The same for the seconds that a time zone is ahead of UTC.</summary>
    public static bool IsZoneGap(long seconds) => seconds is > -TimeSpan.SecondsPerDay and < TimeSpan.SecondsPerDay;

    /// <summary>
    /// Whole seconds that a time zone is ahead of UTC at a time, with its summer time; null for a zone that this machine doesn't know.
    /// Game and server both reckon by it, so that their days begin together.
    /// </summary>
    public static long? ZoneGap(string zone, DateTimeOffset at) =>
        TimeZoneInfo.TryFindSystemTimeZoneById(zone, out var known) ? (long)known.GetUtcOffset(at).TotalSeconds : null;

    public static long ToUnix(DateTime time) => (time.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond;

    public static DateTime FromUnix(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    public static int DayKey(DateTime time) => time.Year * 10000 + time.Month * 100 + time.Day;

    public static DateTime NextDay(DateTime now) => now.Date.AddDays(1);

    /// <summary>The first Monday after today.</summary>
    public static DateTime NextWeek(DateTime now)
    {
        var tomorrow = NextDay(now);
        return tomorrow.AddDays((8 - (int)tomorrow.DayOfWeek) % 7);
    }

    public static DateTime NextMonth(DateTime now) => new DateTime(now.Year, now.Month, 1).AddMonths(1);
}
