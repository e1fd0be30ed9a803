using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Engine.Tweens;

/// <summary>
/// Tweens and calls on one time line. Nothing moves before <see cref="Motion.Play"/>. Its curve bends the times within and
/// keeps the whole length.
/// </summary>
public sealed class Sequence : Motion
{
    private readonly record struct Part(double At, Motion? Motion, Action? Call);

    /// <summary>The parts stand in the order in which they begin.</summary>
    private readonly List<Part> parts = [];

    private int begun;
    private (double Within, double Time) foreseen;

    /// <param name="owner">The sequence ends with it; without one it plays on whatever happens to what it moves.</param>
    public Sequence(Node? owner = null) : base(owner?.SceneWorld ?? SceneWorld.Current, owner)
    {
    }

    public Sequence Insert(double at, Motion motion)
    {
        motion.Join();
        return Insert(new Part(at, motion, Call: null), at + motion.Seconds);
    }

    public Sequence Insert(double at, Action call) => Insert(new Part(at, Motion: null, call), at);

    /// <summary>Adds it where the present end is.</summary>
    public Sequence Append(Motion motion) => Insert(Seconds, motion);

    public Sequence Append(Action call) => Insert(Seconds, call);

    public override void Kill(bool complete = false)
    {
        base.Kill(complete);
        foreach (var part in parts)
            part.Motion?.Kill();
    }

    internal override double NextEvent
    {
        get
        {
            double within = Seconds;
            for (int i = 0; i < parts.Count; i++)
            {
                if (i >= begun)
                    within = Math.Min(within, parts[i].At);
                else if (parts[i].Motion is { Active: true } motion)
                    within = Math.Min(within, parts[i].At + motion.NextEvent);
            }

            if (foreseen.Within != within)
                foreseen = (within, Unbend(within));
            return foreseen.Time;
        }
    }

    private protected override void Capture()
    {
    }

    private protected override void Apply(double time)
    {
        double within = time >= Seconds ? Seconds : Curve.At((float)(time / Seconds)) * Seconds;
        for (int i = 0; i < parts.Count && Active && within >= parts[i].At - Clock.Epsilon; i++)
        {
            var part = parts[i];
            if (i >= begun)
            {
                begun = i + 1;
                Tell(part.Call);
            }

            part.Motion?.Advance(within - part.At);
        }
    }

    private Sequence Insert(Part part, double end)
    {
        int i = parts.Count;
        while (i > begun && parts[i - 1].At > part.At)
            i--;
        parts.Insert(i, part);
        Seconds = Math.Max(Seconds, end);
        return this;
    }

    /// <summary>The time, never too late, at which the curve has come this far.</summary>
    private double Unbend(double within)
    {
        if (within >= Seconds || Curve == Curve.Linear)
            return within;

        double low = 0, high = Seconds;
        while (high - low > Clock.Epsilon)
        {
            double middle = (low + high) / 2;
            if (Curve.At((float)(middle / Seconds)) * Seconds < within - Clock.Epsilon)
                low = middle;
            else
                high = middle;
        }

        return low;
    }
}
