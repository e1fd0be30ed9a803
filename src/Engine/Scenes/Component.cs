using System.Diagnostics.CodeAnalysis;
using Brambello.Engine.Time;

namespace Brambello.Engine.Scenes;

/// <summary>
/// One behaviour of an object. Its steps run in this order: <c>OnCreate</c> once, <c>OnEnable</c> and <c>OnDisable</c> with every
/// change, <c>OnFirstFrame</c> once before the first <c>OnFrame</c>, <c>OnDestroy</c> at the end of the frame.
/// </summary>
public abstract class Component
{
    private bool enabled = true;
    private Action? whenDisabled, whenDestroyed;

    internal bool Created, Started;
    internal int Slot = -1, StepSlot;
    internal StepKinds Kinds;
    internal Node? Owner;
    internal int RoutineCount;

    /// <summary>A whole number that no other object or component of this run has.</summary>
    public int Id { get; internal set; }

    public Node Node => Owner ?? throw new InvalidOperationException($"{GetType().Name} is on no object yet.");
    public SceneWorld SceneWorld => Node.SceneWorld;
    public bool Destroyed { get; internal set; }

    /// <summary>Switched on, and on an object that is shown: its per-frame steps run.</summary>
    public bool Running => Slot >= 0;

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;

            enabled = value;
            if (Owner is { } node)
                node.SceneWorld.Steps.Changed(node, this);
        }
    }

    protected internal virtual void OnCreate() { }
    protected internal virtual void OnEnable() { }
    protected internal virtual void OnDisable() { }

    /// <summary>The object was hidden, whether or not this component was switched on.</summary>
    protected internal virtual void OnHidden() { }

    protected internal virtual void OnFirstFrame() { }
    protected internal virtual void OnFrame() { }
    protected internal virtual void OnPhysics() { }

    /// <summary>After tweens and routines, before the late step; also in the frame in which it was switched on.</summary>
    protected internal virtual void OnAnimate() { }

    protected internal virtual void OnLateFrame() { }

    /// <summary>The cameras have taken their places for this frame. It runs also in the frame in which it was switched on.</summary>
    protected internal virtual void OnBeforePaint() { }

    protected internal virtual void OnDestroy() { }

    /// <summary>The application was paused or goes on.</summary>
    protected internal virtual void OnPause(bool paused) { }

    protected internal virtual void OnQuit() { }

    /// <summary>Runs a step once, after the next <see cref="OnDisable"/>. It undoes what <see cref="OnEnable"/> has begun.</summary>
    public void WhenDisabled(Action step) => whenDisabled += step;

    /// <summary>Runs a step once, after <see cref="OnDestroy"/>. It undoes what <see cref="OnCreate"/> has begun.</summary>
    public void WhenDestroyed(Action step) => whenDestroyed += step;

    internal void RunDisable()
    {
        var ends = whenDisabled;
        whenDisabled = null;
        try
        {
            OnDisable();
        }
        finally
        {
            ends?.Invoke();
        }
    }

    internal void RunDestroy()
    {
        var ends = whenDisabled + whenDestroyed;
        whenDisabled = whenDestroyed = null;
        try
        {
            OnDestroy();
        }
        finally
        {
            ends?.Invoke();
        }
    }

    /// <summary>
    /// Real seconds until its repeated steps have something to do again: a run without a window may leave out the frames before.
    /// By default they need every frame.
    /// </summary>
    protected internal virtual double DueIn => 0;

    public T? Get<T>() where T : class => Node.Get<T>();

    /// <summary>
    /// Starts a routine, which runs at once up to its first wait. It ends when this component is destroyed or its object hidden;
    /// on a hidden object nothing starts.
    /// </summary>
    public Routine Start(IEnumerator<Wait> body) => SceneWorld.Routines.Start(this, body);

    public void Stop(Routine? routine) => routine?.Stop();

    /// <summary>Stops every routine of this component.</summary>
    public void StopAll() => SceneWorld.Routines.StopAll(this);

    /// <summary>Takes this component off its object; the object stays.</summary>
    public void Destroy()
    {
        if (Destroyed || Owner is null)
            return;
        Destroyed = true;
        Owner.SceneWorld.Steps.Bury(this);
    }
}

public static class Missing
{
    /// <summary>True for null and for what was destroyed.</summary>
    public static bool Gone([NotNullWhen(false)] this Node? node) => node is null || node.Destroyed;

    /// <summary>True for null and for what was destroyed.</summary>
    public static bool Gone([NotNullWhen(false)] this Component? component) => component is null || component.Destroyed;

    /// <summary>The object, or null when it was destroyed: for use with <c>?.</c></summary>
    public static Node? Alive(this Node? node) => node.Gone() ? null : node;

    /// <summary>The component, or null when it was destroyed: for use with <c>?.</c></summary>
    public static T? Alive<T>(this T? component) where T : Component => component.Gone() ? null : component;
}
