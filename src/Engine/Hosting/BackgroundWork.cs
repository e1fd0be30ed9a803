namespace Brambello.Engine.Hosting;

/// <summary>The work that the game runs on other threads at the moment.</summary>
public sealed class BackgroundWork
{
    private readonly List<Task> tasks = [];
    private bool isStepped;

    public static BackgroundWork Instance => Run.Of<BackgroundWork>();

    /// <summary>
    /// Waits until all of it is done, so that a played script doesn't depend on how fast a machine reads files.
    /// From the first call on, work counts as done only after such a call: never in the frame that began it, however quick it was.
    /// </summary>
    public void Finish()
    {
        isStepped = true;
        foreach (var task in tasks)
            ((IAsyncResult)task).AsyncWaitHandle.WaitOne();
        tasks.Clear();
    }

    internal void Add(Task task)
    {
        tasks.RemoveAll(IsDone);
        tasks.Add(task);
    }

    internal bool IsDone(Task task) => task.IsCompleted && !(isStepped && tasks.Contains(task));
}
