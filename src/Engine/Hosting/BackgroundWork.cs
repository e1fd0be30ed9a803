namespace Brambello.Engine.Hosting;

/// <summary>What the game has other threads do at the moment.</summary>
public sealed class BackgroundWork
{
    private readonly List<Task> tasks = [];

    public static BackgroundWork Instance => Run.Of<BackgroundWork>();

    /// <summary>Waits until all of it is done, so that a played script doesn't depend on how fast a machine reads files.</summary>
    public void Finish()
    {
        foreach (var task in tasks) ((IAsyncResult)task).AsyncWaitHandle.WaitOne();
        tasks.Clear();
    }

    internal void Add(Task task)
    {
        tasks.RemoveAll(static task => task.IsCompleted);
        tasks.Add(task);
    }
}
