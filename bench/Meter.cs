using System.Diagnostics;

namespace Brambello.Bench;

/// <summary>Repeats a piece of work and prints its median time, the best one, and what it allocates.</summary>
internal static class Meter
{
    public static void Measure(string name, Action work, int times = 500)
    {
        for (int i = 0; i < times / 5 + 1; i++)
            work();
        double[] took = new double[times];
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < times; i++)
        {
            long start = Stopwatch.GetTimestamp();
            work();
            took[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        allocated = (GC.GetAllocatedBytesForCurrentThread() - allocated) / times;
        Array.Sort(took);
        Console.WriteLine($"{name,-50} {took[times / 2],9:0.000} ms {took[0],9:0.000} ms {allocated,9:N0} bytes");
    }
}
