using System.Diagnostics;

namespace Brambello.Desktop;

/// <summary>Gives the processor back until the next frame is due.</summary>
public sealed class FramePacer
{
    public const int UsualRate = 60;

    // Short enough to notice a tap that is over before the frame is.
    private static readonly TimeSpan nap = TimeSpan.FromMilliseconds(4);

    private readonly Stopwatch watch = Stopwatch.StartNew();
    private TimeSpan due, last;

    /// <summary>Frames a second.</summary>
    public int Rate { get; set; } = UsualRate;

    // A little less than a frame lasts: so a display that waits for its own rhythm is the one that sets it.
    private TimeSpan Interval => TimeSpan.FromSeconds(0.98 / Rate);

    /// <summary>Sleeps a part of the time that is left; false when the frame is due.</summary>
    public bool Nap()
    {
        var rest = due - watch.Elapsed;
        if (rest.TotalMilliseconds < 1) return false;
        Thread.Sleep((int)(rest < nap ? rest : nap).TotalMilliseconds);
        return true;
    }

    /// <summary>Begins a frame and tells how many seconds passed since the last one began.</summary>
    public double Begin()
    {
        var now = watch.Elapsed;
        due = (due > now - Interval ? due : now) + Interval;
        double passed = (now - last).TotalSeconds;
        last = now;
        return passed;
    }
}
