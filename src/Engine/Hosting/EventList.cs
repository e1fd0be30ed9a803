namespace Brambello.Engine.Hosting;

/// <summary>
/// Listeners in the order they came. While the event is raised, one that leaves is not called any more and one that joins
/// waits for the next time. An error in one is logged and does not keep the others from being called.
/// </summary>
public sealed class EventList<T>
{
    private readonly List<Action<T>?> listeners = [];
    private int raising;
    private bool holes;

    public void Add(Action<T> listener) => listeners.Add(listener);

    public void Remove(Action<T> listener)
    {
        int i = listeners.LastIndexOf(listener);
        if (i < 0)
            return;

        if (raising > 0)
            (listeners[i], holes) = (null, true);
        else
            listeners.RemoveAt(i);
    }

    public void Clear()
    {
        if (raising == 0)
            listeners.Clear();
        else
            for (int i = 0; i < listeners.Count; i++)
                (listeners[i], holes) = (null, true);
    }

    public void Raise(T value)
    {
        int count = listeners.Count;
        raising++;
        for (int i = 0; i < count; i++)
        {
            if (listeners[i] is not { } listener)
                continue;

            try
            {
                listener(value);
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }

        if (--raising > 0 || !holes)
            return;
        holes = false;
        listeners.RemoveAll(static l => l is null);
    }
}
