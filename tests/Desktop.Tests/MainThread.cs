using System.Collections.Concurrent;

namespace Brambello.Desktop.Tests;

/// <summary>Does work for the tests on the thread the program started on, one piece after the other.</summary>
internal static class MainThread
{
    private static readonly BlockingCollection<Action> work = [];

    public static void ServeUntil(Task end)
    {
        end.ContinueWith(_ => work.CompleteAdding());
        foreach (var piece in work.GetConsumingEnumerable())
            piece();
    }

    /// <summary>Waits for the work; an error in it comes out here.</summary>
    public static void Run(Action piece)
    {
        var task = new Task(piece);
        work.Add(task.RunSynchronously);
        task.GetAwaiter().GetResult();
    }
}
