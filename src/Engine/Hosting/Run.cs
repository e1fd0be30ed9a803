using System.Runtime.CompilerServices;

namespace Brambello.Engine.Hosting;

/// <summary>
/// One life of the game, from start to end. It owns everything that classes would keep in static fields, one object a type,
/// so that tests can play several runs. Such a class often offers its object as <c>static Log Instance =&gt; Run.Of&lt;Log&gt;();</c>.
/// </summary>
public sealed class Run : IDisposable
{
    private static class Slot<T>
    {
        public static readonly int Index = Interlocked.Increment(ref slots) - 1;
    }

    private static int slots;

    [ThreadStatic]
    private static Run? current;

    private object?[] values = new object?[64];

    /// <summary>Whether the present thread plays a run.</summary>
    public static bool IsPlaying => current is not null;

    /// <summary>Makes this the run that the present thread plays.</summary>
    public Run Enter()
    {
        current = this;
        return this;
    }

    public void Dispose()
    {
        if (current == this)
            current = null;
        values = [];
    }

    /// <summary>The run's object of this type, made when first asked for.</summary>
    public static T Of<T>() where T : class, new()
    {
        object?[]? values = current?.values;
        int i = Slot<T>.Index;
        return values is not null && (uint)i < (uint)values.Length && values[i] is { } value ? Unsafe.As<T>(value) : Make<T>(i);
    }

    /// <summary>What was put in with <see cref="Set"/>, or null.</summary>
    public static T? Get<T>() where T : class
    {
        object?[]? values = current?.values;
        int i = Slot<T>.Index;
        return values is not null && i < values.Length ? Unsafe.As<T>(values[i]) : null;
    }

    public static bool Has<T>() => current?.values is { } v && Slot<T>.Index < v.Length && v[Slot<T>.Index] is not null;

    /// <summary>Puts in an object that was made elsewhere, or takes it out with null.</summary>
    public static void Set<T>(T? value) where T : class => Store(Slot<T>.Index, value);

    private static T Make<T>(int i) where T : class, new()
    {
        if (current is null)
            throw new InvalidOperationException($"{typeof(T).Name}: this thread plays no run.");

        var value = new T();
        Store(i, value);
        return value;
    }

    private static void Store(int i, object? value)
    {
        var run = current ?? throw new InvalidOperationException("This thread plays no run.");
        if (i >= run.values.Length)
            Array.Resize(ref run.values, Math.Max(i + 1, run.values.Length * 2));
        run.values[i] = value;
    }
}
