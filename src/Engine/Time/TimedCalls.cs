using System.Runtime.InteropServices;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Engine.Time;

/// <summary>
/// Calls that come after some game time. Unlike routines they go on while their owner's object is hidden, and only die with it.
/// </summary>
public sealed class TimedCalls
{
    private record struct Call(Component Owner, string? Name, Action Action, double Due, double Every, long BegunFrame, bool Over = false);

    private readonly Clock clock;
    private readonly List<Call> all = new(capacity: 64);

    internal TimedCalls(Clock clock) => this.clock = clock;

    /// <summary>Calls once, after these seconds of game time and never before the next frame.</summary>
    public void After(Component owner, double seconds, Action action, string? name = null) => Add(owner, seconds, every: 0, action, name);

    /// <summary>Calls after the first span and then again and again, at most once a frame.</summary>
    public void Every(Component owner, double first, double seconds, Action action, string? name = null) =>
        Add(owner, first, Math.Max(seconds, Clock.Epsilon), action, name);

    /// <summary>The same for an operation that the owner offers by name. The game doesn't use it yet.</summary>
    public void After(Component owner, double seconds, string operation) =>
        After(owner, seconds, () => ComponentClass.Call(owner, operation), operation);

    /// <inheritdoc cref="After(Component, double, string)"/>
    public void Every(Component owner, double first, double seconds, string operation) =>
        Every(owner, first, seconds, () => ComponentClass.Call(owner, operation), operation);

    /// <summary>Drops the owner's calls of this name, or all of them.</summary>
    public void Cancel(Component owner, string? name = null)
    {
        foreach (ref var call in CollectionsMarshal.AsSpan(all))
            if (call.Owner == owner && (name is null || call.Name == name))
                call.Over = true;
    }

    /// <summary>Whether a call of this name, or any, is still to come. The game doesn't use it yet.</summary>
    public bool Waiting(Component owner, string? name = null)
    {
        foreach (var call in all)
            if (!call.Over && call.Owner == owner && (name is null || call.Name == name))
                return true;
        return false;
    }

    internal void Step()
    {
        for (int i = 0, count = all.Count; i < count; i++)
        {
            ref var call = ref CollectionsMarshal.AsSpan(all)[i];
            call.Over |= call.Owner.Destroyed;
            if (!call.Over && call.BegunFrame < clock.FrameNumber && clock.Now >= call.Due - Clock.Epsilon)
                Raise(ref call);
        }

        all.RemoveAll(static c => c.Over);
    }

    internal double DueIn()
    {
        double due = double.PositiveInfinity;
        foreach (var call in all)
            due = Math.Min(due, clock.Until(call.Due));
        return due;
    }

    private void Add(Component owner, double seconds, double every, Action action, string? name)
    {
        if (!owner.Destroyed)
            all.Add(new(owner, name, action, clock.Now + seconds, every, clock.FrameNumber));
    }

    /// <summary>The action runs last, as it may add calls and so move the list.</summary>
    private void Raise(ref Call call)
    {
        if (call.Every == 0)
            call.Over = true;
        else
            call.Due += call.Every * (1 + Math.Floor((clock.Now + Clock.Epsilon - call.Due) / call.Every));
        try
        {
            call.Action();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}
