using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Engine.Tweens;

public enum Repeat { Once, Loop, PingPong }

/// <summary>
/// A tween that sits on an object of a template. It moves while it is enabled and switches itself off at its end.
/// Runs on real time unless set otherwise. Public fields are what a template can set.
/// </summary>
public abstract class TweenComponent : Component
{
    public float duration = 1;

    /// <summary>Seconds before it leaves its start.</summary>
    public float delay;

    public Curve curve = Curve.Linear;
    public Repeat repeat;
    public bool gameTime;

    /// <summary>The seconds from its start that it had reached at the time <see cref="since"/>.</summary>
    private double position;

    private double since;
    private bool backwards;

    /// <summary>Raised at every end.</summary>
    public EventList<TweenComponent> Finished { get; } = new();

    /// <summary>Called at the next end alone.</summary>
    public Action? FinishedOnce { get; set; }

    protected internal override double DueIn =>
        repeat != Repeat.Once ? double.PositiveInfinity : Real(since + (backwards ? position : duration - position));

    private double Now => gameTime ? SceneWorld.Clock.Now : SceneWorld.Clock.RealNow;
    private double Position => position + Math.Max(0, Now - since) * (backwards ? -1 : 1);

    /// <summary>Goes on towards its end from wherever it is. The game doesn't use it yet.</summary>
    public void PlayForwards() => Play(back: false);

    /// <summary>Goes back towards its start from wherever it is. The game doesn't use it yet.</summary>
    public void PlayBackwards() => Play(back: true);

    /// <summary>Plays the whole way, either from the start or from the end.</summary>
    public void Restart(bool fromEnd = false)
    {
        Put(fromEnd ? duration : 0);
        Play(fromEnd);
    }

    /// <summary>The game doesn't use it yet.</summary>
    public void ResetToStart() => Put(0);

    public void JumpToEnd() => Put(duration);

    /// <summary>Shows it at a part of the way, the curve already applied.</summary>
    protected abstract void Step(float factor);

    protected internal override void OnEnable()
    {
        SetOff();
        if (Now >= since)
            Show(position);
    }

    protected internal override void OnDisable() => position = Position;

    protected internal override void OnFrame()
    {
        if (Now < since)
            return;

        double at = Position;
        bool over = repeat == Repeat.Once && (backwards ? at <= Clock.Epsilon : at >= duration - Clock.Epsilon);
        if (!over)
        {
            Show(at);
            return;
        }

        Enabled = false;
        Put(backwards ? 0 : duration);
        var once = FinishedOnce;
        FinishedOnce = null;
        try
        {
            once?.Invoke();
        }
        finally
        {
            Finished.Raise(this);
        }
    }

    private void Play(bool back)
    {
        if (Running)
            position = Position;
        backwards = back;
        SetOff();
        Enabled = true;
    }

    private void SetOff() => since = Now + (position == 0 && !backwards ? delay : 0);

    private void Put(double seconds)
    {
        (position, since) = (seconds, Now);
        Show(seconds);
    }

    private void Show(double seconds)
    {
        double part = duration > 0 ? seconds / duration : 1;
        if (repeat == Repeat.PingPong)
            part = 1 - Math.Abs(part - 2 * Math.Floor(part / 2) - 1);
        else if (repeat == Repeat.Loop && part is < 0 or > 1)
            part -= Math.Floor(part);
        Step(curve.At((float)part));
    }

    private double Real(double time) => gameTime ? SceneWorld.Clock.Until(time) : SceneWorld.Clock.UntilReal(time);
}

/// <summary>A tween component with a value to start from and one to reach.</summary>
public abstract class TweenComponent<TSelf, T> : TweenComponent where TSelf : TweenComponent<TSelf, T>, new() where T : struct
{
    public T from, to;

    /// <summary>The present value of what it moves.</summary>
    public abstract T value { get; set; }

    /// <summary>Moves an object's value from what it is now; without a duration it is there at once.</summary>
    public static TSelf Begin(Node node, float duration, T to)
    {
        var tween = node.Get<TSelf>() ?? (TSelf)node.Add(new TSelf { Enabled = false });
        tween.from = tween.value;
        tween.to = to;
        tween.duration = duration;
        tween.delay = 0;
        tween.repeat = Repeat.Once;
        if (duration > 0)
        {
            tween.Restart();
        }
        else
        {
            tween.JumpToEnd();
            tween.Enabled = false;
        }

        return tween;
    }

    /// <summary>The game doesn't use it yet.</summary>
    public void SetStartToCurrentValue() => from = value;

    /// <summary>The game doesn't use it yet.</summary>
    public void SetEndToCurrentValue() => to = value;

    /// <summary>The game doesn't use it yet.</summary>
    public void SetCurrentValueToStart() => value = from;

    /// <summary>The game doesn't use it yet.</summary>
    public void SetCurrentValueToEnd() => value = to;
}
