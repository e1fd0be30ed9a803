using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Time;

/// <summary>
/// Code that plays over many frames. It belongs to a component and ends with it; its <c>finally</c> blocks run however it ends.
/// </summary>
public sealed class Routine
{
    private readonly Routines all;
    private readonly Component owner;
    private readonly Stack<IEnumerator<Wait>> bodies = new(2);
    private Wait wait;
    private bool waiting, running, stopped, awaited;
    private long begunFrame;
    private double due;

    internal Routine(Routines all, Component owner, IEnumerator<Wait> body)
    {
        (this.all, this.owner) = (all, owner);
        bodies.Push(body);
    }

    public bool Ended { get; private set; }

    internal Component Owner => owner;
    internal Wait.Kind? WaitsFor => waiting && !Ended ? wait.What : null;

    /// <summary>Ends it without another step. Code that stops its own routine runs on to its next wait.</summary>
    public void Stop()
    {
        if (Ended)
            return;

        stopped = true;
        if (!running)
            End();
    }

    /// <summary>Goes on if what it waits for has come.</summary>
    internal void Step()
    {
        if (Ended || running)
            return;

        if (owner.Destroyed)
            End();
        else if (wait.What != Wait.Kind.Condition || begunFrame < all.Clock.FrameNumber)
            Run();
    }

    /// <summary>Goes on although the wait itself can't tell that it is over.</summary>
    internal void Release()
    {
        waiting = false;
        Step();
    }

    /// <summary>Plays up to the next thing to wait for; a body that ends or fails gives back to its caller at once.</summary>
    internal void Run()
    {
        running = true;
        while (!stopped && bodies.TryPeek(out var body))
        {
            bool more = false;
            try
            {
                if (waiting && !Over())
                    break;

                waiting = false;
                all.Moved = true;
                more = body.MoveNext();
                if (more)
                    Begin(body.Current);
            }
            catch (Exception e)
            {
                more = waiting = false;
                Log.Exception(e);
            }

            if (!more)
                Leave(bodies.Pop());
        }

        running = false;
        if (stopped || bodies.Count == 0)
            End();
    }

    /// <summary>Real seconds until it can go on.</summary>
    internal double DueIn => wait.What switch
    {
        Wait.Kind.GameTime => all.Clock.Until(due),
        Wait.Kind.RealTime => all.Clock.UntilReal(due),
        Wait.Kind.Condition or Wait.Kind.Routine or Wait.Kind.Motion => double.PositiveInfinity,
        _ => 0,
    };

    private void Begin(Wait next)
    {
        if (next.What == Wait.Kind.Nested)
        {
            bodies.Push((IEnumerator<Wait>)next.On!);
            return;
        }

        wait = next;
        waiting = true;
        begunFrame = all.Clock.FrameNumber;
        due = next.Seconds + (next.What == Wait.Kind.RealTime ? all.Clock.RealNow : all.Clock.Now);
        if (next.What == Wait.Kind.Routine)
            ((Routine)next.On!).awaited = true;
    }

    private bool Over() => wait.What switch
    {
        Wait.Kind.Frame => begunFrame < all.Clock.FrameNumber,
        Wait.Kind.GameTime => begunFrame < all.Clock.FrameNumber && all.Clock.Now >= due - Clock.Epsilon,
        Wait.Kind.RealTime => begunFrame < all.Clock.FrameNumber && all.Clock.RealNow >= due - Clock.Epsilon,
        Wait.Kind.Condition => ((Func<bool>)wait.On!)(),
        Wait.Kind.Routine => ((Routine)wait.On!).Ended,
        Wait.Kind.Motion => !((Tweens.Motion)wait.On!).Active,
        _ => false,
    };

    private void End()
    {
        Ended = true;
        while (bodies.TryPop(out var body))
            Leave(body);
        all.Left(this, awaited);
    }

    private static void Leave(IEnumerator<Wait> body)
    {
        try
        {
            body.Dispose();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}
