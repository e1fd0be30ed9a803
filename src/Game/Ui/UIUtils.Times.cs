using System.Globalization;
using Brambello.Game.Tables;
using Calendar = Brambello.Game.Core.Time.Calendar;

namespace Brambello.Game.Ui;

/// <summary>Which units a clock shows: seconds; with minutes; with hours; with days.</summary>
public enum TimeStringType { LongTimePattern1, LongTimePattern2, LongTimePattern3, LongTimePattern4 }

public static partial class UIUtils
{
    private const int Minute = 60, Hour = 3600, Day = 86400;

    private const int DaysLeft = 1001000, HoursLeft = 1001001, MinutesLeft = 1001002, MomentLeft = 1001003;

    /// <summary>What is added to the id of a remaining time's text for the same text on two lines.</summary>
    private const int OnTwoLines = 35;

    private const int JustNow = 1008013, MinutesAgo = 1008014, HoursAgo = 1008015, DaysAgo = 1008016;

    /// <summary>The remaining time in its largest unit.</summary>
    public static string GetRemainTime(long second, bool oneLine) =>
        InLargestUnit(second, DaysLeft, HoursLeft, MinutesLeft, MomentLeft, oneLine ? 0 : OnTwoLines);

    /// <summary>How long ago something happened.</summary>
    public static string GetLastTime(long second) => InLargestUnit(second, DaysAgo, HoursAgo, MinutesAgo, JustNow, shift: 0);

    /// <summary>The remaining time of a challenge: days, or hours and minutes. What has begun counts whole.</summary>
    public static string GetRemainTimeChallenge(long second)
    {
        if (second > Day)
            return StringFormat(DaysLeft, (second + Day - 1) / Day);
        if (second <= Minute)
            return GameTableManager.GetText(MomentLeft);
        long minutes = (second + Minute - 1) / Minute;
        return $"{minutes / 60:d2}:{minutes % 60:d2}";
    }

    /// <summary>A clock with hours only when there are any.</summary>
    public static string GetTimeStringAuto(long time) =>
        GetTimeString(time, time < Hour ? TimeStringType.LongTimePattern2 : TimeStringType.LongTimePattern3);

    /// <summary>The largest unit of a clock is not wrapped.</summary>
    public static string GetTimeString(long time, TimeStringType stringType) => stringType switch
    {
        TimeStringType.LongTimePattern1 => $"{time % 60:d2}",
        TimeStringType.LongTimePattern2 => $"{time / Minute:d2}:{time % 60:d2}",
        TimeStringType.LongTimePattern3 => $"{time / Hour:d2}:{time / Minute % 60:d2}:{time % 60:d2}",
        TimeStringType.LongTimePattern4 => $"{time / Day}D {time / Hour % 24:d2}:{time / Minute % 60:d2}:{time % 60:d2}",
        _ => "",
    };

    /// <summary>The game doesn't use it yet.</summary>
    public static int DateConvertIntMonthTime(DateTime time) => Calendar.DayKey(time) / 100;

    /// <summary>The game doesn't use it yet.</summary>
    public static int DateConvertIntTime(DateTime time) => Calendar.DayKey(time);

    /// <summary>The day that a number like 20240131 stands for; the first of all days when it stands for none.</summary>
    public static DateTime GetDateTimeFromIntDate(int date) =>
        DateTime.TryParseExact(date.ToString(CultureInfo.InvariantCulture), "yyyyMMdd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day)
            ? day
            : default;

    /// <summary>The game doesn't use it yet.</summary>
    public static DateTime GetUnixTime(long second) => Calendar.FromUnix(second);

    public static long GetUnixTimestamp(DateTime time) => Calendar.ToUnix(time);

    /// <summary>The game doesn't use it yet.</summary>
    public static long GetUnixTimestampMilliseconds(DateTime time) => (time.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerMillisecond;

    /// <summary>The day of the week from 1 to 7 for days that are counted on and on.</summary>
    public static short GetDayOfWeek(int day) => (short)((short)day % 7 is var rest and not 0 ? rest : 7);

    private static string InLargestUnit(long second, int days, int hours, int minutes, int moment, int shift) => second switch
    {
        > Day => StringFormat(days + shift, second / Day),
        > Hour => StringFormat(hours + shift, second / Hour),
        > Minute => StringFormat(minutes + shift, second / Minute),
        _ => GameTableManager.GetText(moment + shift),
    };
}
