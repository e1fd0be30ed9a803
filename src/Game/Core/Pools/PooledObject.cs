using System.Diagnostics.CodeAnalysis;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Core.Pools;

/// <summary>Knows the pool that an object came from.</summary>
public sealed class PooledObject : Component
{
    /// <summary>Null once the pool has dropped the object.</summary>
    public ObjectPoolBase? pool { get; internal set; }
}

/// <summary>Returns its object to the pool after a time.</summary>
public sealed class AutoKillPooled : Component
{
    private double begun;

    public float time = 2;

    /// <summary>Whether its time is running.</summary>
    public bool onUpdate = true;

    protected override double DueIn => onUpdate ? SceneWorld.Clock.Until(begun + time) : double.PositiveInfinity;

    /// <summary>Starts the time again, with this length.</summary>
    public void Restart(float seconds)
    {
        (time, begun) = (seconds, SceneWorld.Clock.Now);
        Enabled = true;
    }

    protected override void OnEnable() => begun = SceneWorld.Clock.Now;

    protected override void OnFrame()
    {
        if (!onUpdate)
            begun += SceneWorld.Clock.Delta;
        else if (SceneWorld.Clock.Now >= begun + time - Engine.Time.Clock.Epsilon)
            Node.ReturnOrDestroy();
    }
}

public static class PuzzlePoolExtension
{
    public static bool IsPoolObject([NotNullWhen(true)] this Node? node) => node.Alive()?.Get<PooledObject>()?.pool is not null;

    /// <summary>Returns the object to the pool that it came from, or destroys it.</summary>
    public static void ReturnOrDestroy(this Node? node)
    {
        if (node.Gone())
            return;

        if (node.Get<PooledObject>()?.pool is { Destroyed: false } pool)
            pool.ReturnObject(node);
        else
            node.Destroy();
    }
}
