using System.Collections.Concurrent;
using System.Diagnostics;
using Brambello.ContentBuilder.Playing;

namespace Brambello.Bench;

/// <summary>The first thirty stages as the content builder measures them: what one play costs, and what more cores bring.</summary>
internal static class SimulatorBench
{
    private const int FirstRow = 10001, Stages = 30, Plays = 300;

    public static void Run(int threads)
    {
        Batch[] batches = [.. Enumerable.Range(FirstRow, Stages).SelectMany(static row => Batch.Cut(row, hasOwnLimit: true, Plays))];
        int plays = batches.Sum(static batch => batch.Plays);
        // The runtime compiles in tiers on a thread of its own, which would count as processor time.
        Play(batches, threads);

        var used = Environment.CpuUsage.TotalTime;
        var paused = GC.GetTotalPauseDuration();
        long allocated = GC.GetTotalAllocatedBytes();
        double alone = plays / Play(batches, threads: 1);
        double milliseconds = (Environment.CpuUsage.TotalTime - used).TotalMilliseconds / plays;
        double megabytes = (GC.GetTotalAllocatedBytes() - allocated) / 1e6 / plays;
        Console.WriteLine($"{"one play, processor time",-50} {milliseconds,9:0.0} ms {megabytes,9:0.0} MB");
        // A collection stops all threads, so this share bounds what more cores can bring.
        Console.WriteLine($"{"of that in garbage collections",-50} {(GC.GetTotalPauseDuration() - paused).TotalMilliseconds / plays,9:0.00} ms");

        double together = plays / Play(batches, threads);
        Console.WriteLine($"{"plays a second on one thread",-50} {alone,9:0}");
        Console.WriteLine($"{$"plays a second on {threads} threads",-50} {together,9:0}, {together / alone / threads:0.00} times their number");
    }

    /// <summary>Returns the seconds that it took.</summary>
    private static double Play(Batch[] batches, int threads)
    {
        string packed = ContentFiles.FindFolder();
        long start = Stopwatch.GetTimestamp();
        Parallel.ForEach(Partitioner.Create(batches, EnumerablePartitionerOptions.NoBuffering), new() { MaxDegreeOfParallelism = threads }, batch =>
        {
            if (batch.Play(packed).Fault is { } fault)
                throw new InvalidOperationException(fault);
        });
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }
}
