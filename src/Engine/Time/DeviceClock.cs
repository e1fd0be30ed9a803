using Brambello.Engine.Hosting;

namespace Brambello.Engine.Time;

/// <summary>The date and time of the machine. A host or test that plays at another time puts a <see cref="TimeProvider"/> into the run.</summary>
public static class DeviceClock
{
    private static TimeProvider Instance => Run.Get<TimeProvider>() ?? TimeProvider.System;

    /// <summary>The same clock as an object, for a server on this machine: when it jumps, it does so for both.</summary>
    public static ShiftedClock Shared
    {
        get
        {
            if (Instance is not ShiftedClock)
                Run.Set<TimeProvider>(new ShiftedClock(Instance));
            return (ShiftedClock)Instance;
        }
    }

    public static DateTime UtcNow => Instance.GetUtcNow().UtcDateTime;

    public static DateTime LocalNow => Instance.GetLocalNow().DateTime;

    /// <summary>
    /// Seconds since some moment. They go by also while the game rests, and whatever date the machine is set to.
    /// While the machine sleeps they stand still on most systems, and only the date moves on.
    /// </summary>
    public static double Elapsed => Instance.GetElapsedTime(0).TotalSeconds;

    public static TimeZoneInfo Zone => Instance.LocalTimeZone;
}
