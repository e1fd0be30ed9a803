namespace Brambello.Game.Core.Pools;

/// <summary>Two lists of reusable objects: the free ones, and those in use. It neither makes nor destroys any.</summary>
public sealed class PoolList<T> : IDisposable where T : class
{
    private readonly List<T> usePool = [], availablePool = [];

    public void Add(T obj) => availablePool.AddIfNotContains(obj);

    /// <summary>Hands out the object that has been free the longest, null when there is none.</summary>
    public T? Use()
    {
        if (availablePool is not [var first, ..])
            return null;

        availablePool.RemoveAt(0);
        usePool.AddIfNotContains(first);
        return first;
    }

    public void Collect(T item)
    {
        usePool.Remove(item);
        availablePool.AddIfNotContains(item);
    }

    public bool IsUsed(T item) => usePool.Contains(item);

    public int GetAvailableCount() => availablePool.Count;

    public int GetUsedCount() => usePool.Count;

    public T? GetAvailableObject(int index) => availablePool.IsInOfRange(index) ? availablePool[index] : null;

    public T? GetUsedObject(int index) => usePool.IsInOfRange(index) ? usePool[index] : null;

    public void Clear()
    {
        usePool.Clear();
        availablePool.Clear();
    }

    public void Dispose() => Clear();
}
