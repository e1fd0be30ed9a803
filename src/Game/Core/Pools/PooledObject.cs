using System.Diagnostics.CodeAnalysis;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Core.Pools;

/// <summary>Knows the pool that an object came from.</summary>
public sealed class PooledObject : Component
{
    /// <summary>Null when it has none any more.</summary>
    public ObjectPoolBase? pool { get; internal set; }
}

/// <summary>Gives its object back after a time.</summary>
public sealed class AutoKillPooled : Component
{
    private double begun;

    public float time = 2;

    /// <summary>Whether its time goes on.</summary>
    public bool onUpdate = true;

    protected override double DueIn => onUpdate ? SceneWorld.Clock.Until(begun + time) : double.PositiveInfinity;

    /// <summary>Starts the time anew.</summary>
    public void Restart(float seconds)
    {
        (time, begun) = (seconds, SceneWorld.Clock.Now);
        Enabled = true;
    }

    protected override void OnEnable() => begun = SceneWorld.Clock.Now;

    protected override void OnFrame()
    {
        if (!onUpdate) begun += SceneWorld.Clock.Delta;
        else if (SceneWorld.Clock.Now >= begun + time - Engine.Time.Clock.Epsilon) Node.ReturnOrDestroy();
    }
}

public static class PuzzlePoolExtension
{
    public static bool IsPoolObject([NotNullWhen(true)] this Node? node) => node.Alive()?.Get<PooledObject>()?.pool is not null;

    /// <summary>To the pool that it came from, else it is destroyed.</summary>
    public static void ReturnOrDestroy(this Node? node)
    {
        if (node.Gone()) return;
        if (node.Get<PooledObject>()?.pool is { Destroyed: false } pool) pool.ReturnObject(node);
        else node.Destroy();
    }
}
