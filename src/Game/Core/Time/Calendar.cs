namespace Brambello.Game.Core.Time;

/// <summary>Unix seconds, and days as numbers like 20240131.</summary>
public static class Calendar
{
    /// <summary>Seconds by which a clock may be set back without a day's gifts being had twice.</summary>
    public const long Leeway = 2 * TimeSpan.SecondsPerDay;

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

    /// <summary>Whether a time lies so far ahead that only a wrong clock can have stored it.</summary>
    /// <param name="latest">The latest time that is stored now; 0 while that isn't known, and then nothing lies ahead.</param>
    public static bool IsAhead(long stored, long latest) => latest != 0 && stored > latest + Leeway;

    /// <summary>Whether a stored time is over. One that a wrong clock has stored is, too, or it would hold things up until that year.</summary>
    /// <param name="present">The time that is stored now.</param>
    public static bool IsPast(long stored, long present) => stored < present || IsAhead(stored, present);

    /// <summary>The same for days as numbers, which can't be added to.</summary>
    /// <param name="latest">The last day that a right clock may have stored.</param>
    public static bool IsPast(int stored, int present, int latest) => stored < present || stored > latest;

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
