using System.Numerics;
using Brambello.Engine.Touch;

namespace Brambello.Engine.Scripting;

/// <summary>A place to touch: an object by name or path, or else a point of the design, counted from its top left corner.</summary>
public readonly record struct Spot(string? Name, Vector2 Point = default)
{
    public override string ToString() => Name ?? $"{Point.X},{Point.Y}";
}

/// <summary>One line of a script.</summary>
public abstract record Step
{
    public int Line { get; init; }

    public sealed record Wait(double Seconds) : Step;

    /// <summary>Waits until an object is shown, or until it no longer is.</summary>
    public sealed record Until(string Name, bool Shown, double Limit) : Step;

    public sealed record Tap(Spot At) : Step;

    public sealed record Drag(Spot From, Spot To) : Step;

    public sealed record Press(Key Key, Key Held = Key.None) : Step;

    public sealed record Type(string Text) : Step;

    /// <summary>Turns the wheel away from the player, or towards them when negative: over a place, else where the mouse is.</summary>
    public sealed record Wheel(float Steps, Spot? At) : Step;

    public sealed record Shot(string File) : Step;

    public sealed record Say(string Text) : Step;

    public sealed record Command(ScriptCommand Kind, string Argument) : Step;
}
