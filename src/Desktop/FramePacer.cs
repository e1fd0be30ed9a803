using System.Diagnostics;

namespace Brambello.Desktop;

/// <summary>Gives the processor back until the next frame is due.</summary>
public sealed class FramePacer
{
    public const int UsualRate = 60;

    private readonly Stopwatch watch = Stopwatch.StartNew();
    private TimeSpan due, last;

    /// <summary>Frames a second.</summary>
    public int Rate { get; set; } = UsualRate;

    // A little less than a frame lasts: so a display that waits for its own rhythm is the one that sets it.
    private TimeSpan Interval => TimeSpan.FromSeconds(0.98 / Rate);

    /// <summary>Sleeps until the next frame is due, and returns how many seconds passed since the last one began.</summary>
    public double Wait()
    {
        var rest = due - watch.Elapsed;
        if (rest > TimeSpan.Zero)
            Thread.Sleep(rest);
        var now = watch.Elapsed;
        due = (due > now - Interval ? due : now) + Interval;
        double passed = (now - last).TotalSeconds;
        last = now;
        return passed;
    }
}
