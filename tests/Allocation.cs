namespace Brambello;

internal static class Allocation
{
    /// <summary>
    /// Bytes that some work allocates on this thread: the least of some tries. A garbage collection, which any other test may cause,
    /// counts the rest of the thread's present block of memory as used, so that a single try may show what nobody allocated.
    /// </summary>
    public static long Of(Action work)
    {
        long least = long.MaxValue;
        for (int i = 0; i < 10 && least > 0; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        return least;
    }
}
