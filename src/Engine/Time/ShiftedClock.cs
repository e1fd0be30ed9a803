namespace Brambello.Engine.Time;

/// <summary>Another clock's time, which can be put forward. Any thread may read it.</summary>
public sealed class ShiftedClock(TimeProvider source) : TimeProvider
{
    private long shiftTicks;

    public override TimeZoneInfo LocalTimeZone => source.LocalTimeZone;

    public override long TimestampFrequency => source.TimestampFrequency;

    private TimeSpan Shift => TimeSpan.FromTicks(Interlocked.Read(ref shiftTicks));

    /// <summary>The time passes as for a device that slept: both the date and the seconds since its start move on.</summary>
    public void Jump(TimeSpan time) => Interlocked.Add(ref shiftTicks, time.Ticks);

    public override DateTimeOffset GetUtcNow() => source.GetUtcNow() + Shift;

    public override long GetTimestamp() => source.GetTimestamp() + (long)(Shift.TotalSeconds * TimestampFrequency);
}
