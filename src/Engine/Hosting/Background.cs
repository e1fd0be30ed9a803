namespace Brambello.Engine.Hosting;

/// <summary>
/// Work on another thread. The game asks once a frame how far it is, and takes the result when it is done.
/// Dispose it at any time: work that goes on is given up.
/// </summary>
public sealed class Background<T> : IDisposable where T : class
{
    private readonly CancellationTokenSource cancellation = new();
    private readonly BackgroundWork all = BackgroundWork.Instance;
    private readonly Task<T> task;
    private volatile float progress;

    /// <param name="work">Gets a callback for its progress from 0 to 1, and a token that is cancelled when the work is given up.</param>
    public Background(Func<Action<float>, CancellationToken, Task<T>> work)
    {
        task = Task.Run(() => work(part => progress = part, cancellation.Token));
        all.Add(task);
    }

    public bool IsDone => all.IsDone(task);

    /// <summary>The progress runs from 0 to 1.</summary>
    public float Progress => IsDone ? 1 : progress;

    /// <summary>Null until it is done, and when it failed.</summary>
    public T? Result => task.IsCompletedSuccessfully ? task.Result : null;

    public Exception? Error => task.Exception?.InnerException;

    public void Dispose() => cancellation.Cancel();
}
