using Brambello.Engine.Hosting;

namespace Brambello.LocalServer.Requests;

/// <summary>Warns of what peers do wrong. After the first hundred only each thousandth is logged, or one hostile peer could fill the disk.</summary>
internal sealed class Complaints
{
    private long count;

    public void Add(string text)
    {
        long number = Interlocked.Increment(ref count);
        if (number <= 100 || number % 1000 == 0)
            Log.Warning($"{text} (number {number})");
    }
}
