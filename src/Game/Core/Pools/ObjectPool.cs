using Brambello.Engine.Scenes;

namespace Brambello.Game.Core.Pools;

/// <summary>A pool of objects of one kind. The free ones are hidden below it.</summary>
public class ObjectPoolBase : Component
{
    private readonly Stack<Node> mPoolStack = new();
    private Func<Node, Node?>? mPoolTemplate;

    /// <summary>How many objects it makes in advance.</summary>
    public int mInitialSize { get; private set; }

    /// <summary>How many free objects it keeps at most.</summary>
    public int mLimitSize { get; private set; } = 5;

    /// <param name="template">Makes one more object below the given one, or returns null when it can't.</param>
    public bool Initialize(int poolSize, Func<Node, Node?>? template)
    {
        mInitialSize = poolSize;
        mPoolTemplate = template;
        if (template is null)
            return false;
        if (poolSize <= 0)
            return true;

        mLimitSize = poolSize;
        AddObject(poolSize);
        return true;
    }

    public Node? CreateInstance()
    {
        if (mPoolTemplate?.Invoke(Node) is not { } made)
            return null;

        made.GetOrAdd<PooledObject>().pool = this;
        made.ResetPlace();
        return made;
    }

    /// <summary>Returns the object that came back last, or a new one; null when none can be made.</summary>
    public Node? GetObject()
    {
        while (mPoolStack.TryPop(out var kept))
        {
            if (kept.Destroyed)
                continue;
            kept.Active = true;
            return kept;
        }

        return CreateInstance();
    }

    /// <summary>Returns an object to the pool that made it. Without a pool, or when that is full, the object is destroyed.</summary>
    public void ReturnObject(Node obj)
    {
        var owner = obj.Get<PooledObject>();
        if (owner?.pool is not { } home)
        {
            obj.Destroy();
            return;
        }

        if (home != this)
        {
            home.ReturnObject(obj);
            return;
        }

        if (mPoolStack.Contains(obj))
            return;

        if (mPoolStack.Count >= mLimitSize)
        {
            owner.pool = null;
            obj.Destroy();
            return;
        }

        obj.SetParent(Node, keepWorldPlace: false);
        obj.ResetPlace();
        obj.Active = false;
        mPoolStack.Push(obj);
    }

    public void RemoveObject(Node obj)
    {
        if (!mPoolStack.Contains(obj))
            return;

        var others = mPoolStack.Where(kept => kept != obj).Reverse().ToArray();
        mPoolStack.Clear();
        foreach (var other in others)
            mPoolStack.Push(other);
    }

    public void AddObject(int count)
    {
        for (int i = 0; i < count && CreateInstance() is { } made; i++)
        {
            made.Active = false;
            mPoolStack.Push(made);
        }
    }

    /// <summary>Takes back all objects that are in use and still lie below the pool.</summary>
    public void Reset()
    {
        foreach (var child in Node.Children)
            if (child.Active)
                ReturnObject(child);
    }

    public void Clear(bool removeTemplate)
    {
        foreach (var child in Node.Children)
            Drop(child);
        foreach (var kept in mPoolStack)
            Drop(kept);
        mPoolStack.Clear();
        if (removeTemplate)
            mPoolTemplate = null;
    }

    public int GetPoolCount() => mPoolStack.Count;

    public bool InvalidPoolTemplate() => mPoolTemplate is null;

    private static void Drop(Node obj)
    {
        if (obj.Get<PooledObject>() is { } owner)
            owner.pool = null;
        obj.Destroy();
    }
}

public sealed class ObjectPool : ObjectPoolBase;
