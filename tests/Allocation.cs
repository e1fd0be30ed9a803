namespace Brambello;

internal static class Allocation
{
    /// <summary>
    /// Bytes that some work allocates on this thread. A garbage collection, which any other test may cause, counts the rest of the
    /// thread's present block of memory as used: so only a try without one tells anything.
    /// </summary>
    public static long Of(Action work)
    {
        while (true)
        {
            int collections = GC.CollectionCount(0);
            long before = GC.GetAllocatedBytesForCurrentThread();
            work();
            long bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            if (GC.CollectionCount(0) == collections) return bytes;
        }
    }
}
