using System.Collections.Concurrent;
using System.Reflection;

namespace Brambello.Engine.Scenes;

/// <summary>The repeated steps that a component's class overrides. Only these are called.</summary>
[Flags]
internal enum StepKinds : byte
{
    None = 0,
    Frame = 1,
    Physics = 2,
    Late = 4,
    Animate = 8,
    BeforePaint = 16,
}

internal static class StepKindsOf
{
    private static readonly ConcurrentDictionary<Type, StepKinds> known = new();

    public static StepKinds Type(Type type) => known.GetOrAdd(type, static t =>
        (Has(t, nameof(Component.OnFrame)) ? StepKinds.Frame : 0)
        | (Has(t, nameof(Component.OnPhysics)) ? StepKinds.Physics : 0)
        | (Has(t, nameof(Component.OnLateFrame)) ? StepKinds.Late : 0)
        | (Has(t, nameof(Component.OnAnimate)) ? StepKinds.Animate : 0)
        | (Has(t, nameof(Component.OnBeforePaint)) ? StepKinds.BeforePaint : 0));

    private static bool Has(Type type, string step) =>
        type.GetMethod(step, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [])!.DeclaringType != typeof(Component);
}
