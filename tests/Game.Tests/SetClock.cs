namespace Brambello.Game.Tests;

/// <summary>A device's clock that stands still until the test sets it.</summary>
public sealed class SetClock : TimeProvider
{
    /// <summary>Where tests begin: Friday, 15 January 2027, 08:00. No event of that week changes a stage's score, reward or price.</summary>
    public const long Start = 1_800_000_000;

    private long slept;

    /// <summary>Unix seconds.</summary>
    public long Now { get; set; } = Start;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override long TimestampFrequency => 1;

    public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeSeconds(Now);

    public override long GetTimestamp() => Now - slept;

    /// <summary>The date moves on, and the seconds since the start don't.</summary>
    public void Sleep(long seconds)
    {
        Now += seconds;
        slept += seconds;
    }
}
