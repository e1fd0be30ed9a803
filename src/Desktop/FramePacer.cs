using System.Diagnostics;

namespace Brambello.Desktop;

/// <summary>Gives the processor back until the next frame is due.</summary>
public sealed class FramePacer
{
    public const int Rate = 60;

    // A little less than a frame lasts: so a display that waits for its own rhythm is the one that sets it.
    private static readonly TimeSpan interval = TimeSpan.FromSeconds(0.98 / Rate);

    private readonly Stopwatch watch = Stopwatch.StartNew();
    private TimeSpan due, last;

    /// <summary>Waits for the next frame and tells how many seconds passed since the last one.</summary>
    public double Next()
    {
        if (due - watch.Elapsed is { TotalMilliseconds: >= 1 } rest) Thread.Sleep((int)rest.TotalMilliseconds);
        var now = watch.Elapsed;
        due = (due > now - interval ? due : now) + interval;
        double passed = (now - last).TotalSeconds;
        last = now;
        return passed;
    }
}
