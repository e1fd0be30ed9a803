using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Engine.Tweens;

/// <summary>Something that runs over game time from start to end: a tween, or a sequence of them. It ends silently with its object.</summary>
public abstract class Motion
{
    private readonly SceneWorld world;
    private readonly Node? owner;
    private Action? onStart, onUpdate, onEnd;
    private double begun, reached;
    private bool active = true, playing, listed, joined, started, busy;

    private protected Motion(SceneWorld world, Node? owner)
    {
        (this.world, this.owner) = (world, owner);
        Id = world.NextId();
    }

    /// <summary>A whole number of its own, for <see cref="TweenList.Kill"/>.</summary>
    public int Id { get; }

    /// <summary>Whether it has neither ended nor been killed. It may be paused.</summary>
    public bool Active => active && owner is not { Destroyed: true };

    /// <summary>Whether it is active and not paused.</summary>
    public bool Playing => playing && Active;

    /// <summary>How long it lasts in all.</summary>
    public double Seconds { get; private protected set; }

    public Curve Curve { get; set; } = Curve.Linear;

    private Clock Clock => world.Clock;

    public void Play()
    {
        if (!Active || Playing)
            return;

        playing = true;
        begun = Clock.Now - reached;
        if (!listed)
            world.Tweens.Add(this);
        listed = true;
    }

    /// <summary>Stands still until it is played again. The game doesn't use it yet.</summary>
    public void Pause()
    {
        if (!Playing)
            return;
        playing = false;
        reached = Clock.Now - begun;
    }

    /// <summary>Ends it: where it stands and without any callback, or else at its end with all callbacks that are left.</summary>
    public virtual void Kill(bool complete = false)
    {
        if (complete)
            Advance(double.PositiveInfinity);
        active = playing = false;
    }

    internal bool Moves(Node node) => Active && owner?.IsBelow(node) == true;

    internal void AddStart(Action action) => onStart += action;

    internal void AddUpdate(Action action) => onUpdate += action;

    internal void AddEnd(Action action) => onEnd += action;

    internal void Step()
    {
        if (Playing)
            Advance(Clock.Now - begun);
    }

    /// <summary>Makes it a part of a sequence, which moves it from now on.</summary>
    internal void Join()
    {
        if (listed)
            world.Tweens.Remove(this);
        listed = true;
        joined = true;
        playing = false;
    }

    /// <summary>Puts it where it is this long after its start, and tells what happened on the way.</summary>
    internal void Advance(double time)
    {
        if (!Active || busy)
            return;

        busy = true;
        if (!started)
        {
            started = true;
            if (joined)
                Capture();
            Tell(onStart);
        }

        bool over = time >= Seconds - Clock.Epsilon;
        try
        {
            if (Active)
                Apply(over ? Seconds : time);
        }
        catch (Exception e)
        {
            active = false;
            Log.Exception(e);
        }

        if (Active)
            Tell(onUpdate);
        busy = false;
        if (!over || !Active)
            return;
        active = playing = false;
        Tell(onEnd);
    }

    /// <summary>Real seconds until it starts, ends or tells something.</summary>
    internal double DueIn() => !Playing ? double.PositiveInfinity : started && onUpdate is null ? Clock.Until(begun + NextEvent) : 0;

    /// <summary>The time after its start at which it next does more than move, such as to tell a listener.</summary>
    internal virtual double NextEvent => Seconds;

    /// <summary>Takes the present value as its start.</summary>
    private protected abstract void Capture();

    private protected abstract void Apply(double time);

    private protected static void Tell(Action? action)
    {
        try
        {
            action?.Invoke();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}

public static class MotionCallbacks
{
    public static T OnStart<T>(this T motion, Action action) where T : Motion
    {
        motion.AddStart(action);
        return motion;
    }

    /// <summary>Called in every frame in which it moves. The game doesn't use it yet.</summary>
    public static T OnUpdate<T>(this T motion, Action action) where T : Motion
    {
        motion.AddUpdate(action);
        return motion;
    }

    /// <summary>Called when it has come to its end, never when it was killed before.</summary>
    public static T OnEnd<T>(this T motion, Action action) where T : Motion
    {
        motion.AddEnd(action);
        return motion;
    }
}
