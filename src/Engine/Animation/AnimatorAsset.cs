using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Tweens;

namespace Brambello.Engine.Animation;

/// <summary>
/// What an <c>&lt;animator&gt;</c> file says: states with their clips, and the parameters that lead from one to another.
/// Any number of animators play from one.
/// </summary>
public sealed class AnimatorAsset
{
    public required string Name { get; init; }

    /// <summary>Runs on real time, as windows do.</summary>
    public bool Unscaled { get; init; }

    /// <summary>Seconds in which a new state takes over from the last one's pose.</summary>
    internal double Blend { get; init; }

    /// <summary>The states. An animator begins in the first.</summary>
    public required IReadOnlyList<AnimatorState> States { get; init; }

    public required IReadOnlyList<Parameter> Parameters { get; init; }

    internal Channel[] Channels { get; init; } = [];
}

public enum ParameterKind { Trigger, Bool, Int, Float }

public readonly record struct Parameter(string Name, ParameterKind Kind);

public sealed class AnimatorState
{
    public required string Name { get; init; }
    public double Seconds { get; init; }
    public bool Loop { get; init; }

    /// <summary>The conditions for entering this state. Each is a parameter's index and the value that it must have.</summary>
    internal Condition[] On { get; init; } = [];

    /// <summary>The states it may be entered from; none means any.</summary>
    internal int[] From { get; set; } = [];

    /// <summary>The state that follows when its clip has played, or -1.</summary>
    internal int Then { get; set; } = -1;

    internal Track[] Tracks { get; init; } = [];

    /// <summary>The events are sorted by their times.</summary>
    internal ClipEvent[] Events { get; init; } = [];

    internal bool Moves(int channel)
    {
        foreach (var track in Tracks)
            if (track.Channel == channel)
                return true;
        return false;
    }
}

internal readonly record struct Condition(int Parameter, float Value);

/// <summary>An operation that a clip calls on a component of the animator's own object.</summary>
internal readonly record struct ClipEvent(double At, string Operation, string? Argument)
{
    public void Send(Node node)
    {
        try
        {
            for (int i = 0; i < node.Components.Count; i++)
                if (!node.Components[i].Destroyed && ComponentClass.Call(node.Components[i], Operation, Argument))
                    return;
            Log.Warning($"{node}: nothing here offers {Operation}, which a clip calls.");
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}

/// <summary>Values at even distances over a clip, for one channel.</summary>
internal sealed record Track(int Channel, Vector4[] Keys, Curve Curve)
{
    public Vector4 At(float part)
    {
        if (Keys.Length == 1)
            return Keys[0];

        float place = part * (Keys.Length - 1);
        int i = Math.Min((int)place, Keys.Length - 2);
        return Keys[i] + (Keys[i + 1] - Keys[i]) * Curve.At(place - i);
    }
}
