namespace Brambello.Game.Tests;

/// <summary>A device's clock that stands still until the test sets it.</summary>
public sealed class SetClock : TimeProvider
{
    /// <summary>Unix seconds.</summary>
    public long Now { get; set; }

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override long TimestampFrequency => 1;

    public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeSeconds(Now);

    public override long GetTimestamp() => Now;
}
