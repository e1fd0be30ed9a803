namespace Brambello.Engine.Time;

/// <summary>Another clock's time, which can be put forward or to another date. Any thread may read it.</summary>
public sealed class ShiftedClock(TimeProvider source) : TimeProvider
{
    private long shiftTicks, dateTicks;

    public override TimeZoneInfo LocalTimeZone => source.LocalTimeZone;

    public override long TimestampFrequency => source.TimestampFrequency;

    private TimeSpan Shift => TimeSpan.FromTicks(Interlocked.Read(ref shiftTicks));

    /// <summary>The time passes as for a device that was left on: both the date and the seconds since its start move on.</summary>
    public void Jump(TimeSpan time) => Interlocked.Add(ref shiftTicks, time.Ticks);

    /// <summary>From now on it is another day, as after the device's sleep or when its date is set. Unlike after a jump, no time has passed.</summary>
    public void SetDate(DateTimeOffset now) => Interlocked.Add(ref dateTicks, (now - GetUtcNow()).Ticks);

    public override DateTimeOffset GetUtcNow() => source.GetUtcNow() + Shift + TimeSpan.FromTicks(Interlocked.Read(ref dateTicks));

    public override long GetTimestamp() => source.GetTimestamp() + (long)(Shift.TotalSeconds * TimestampFrequency);
}
