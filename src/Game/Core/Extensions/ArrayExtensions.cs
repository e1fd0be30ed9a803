using System.Diagnostics.CodeAnalysis;

namespace Brambello.Game.Core.Extensions;

/// <summary>Queries on lists, arrays, maps and stacks that may be null.</summary>
public static class ArrayExtensions
{
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IReadOnlyCollection<T>? items) => items is not { Count: > 0 };

    public static bool IsAny<T>([NotNullWhen(true)] this IReadOnlyCollection<T>? items) => items is { Count: > 0 };

    public static bool IsInOfRange<T>([NotNullWhen(true)] this IReadOnlyList<T>? items, int index) =>
        items is not null && (uint)index < (uint)items.Count;

    /// <summary>Whether the array has at least this many elements.</summary>
    public static bool IsInOfCount<T>([NotNullWhen(true)] this T[]? items, int count) => items is not null && items.Length >= count;

    public static int GetIndexOf<T>(this T[]? items, T target) => items is null ? -1 : Array.IndexOf(items, target);

    /// <summary>The elements for a log line: "{a,b}".</summary>
    public static string ToStringShowInner<T>(this T[]? items) =>
        items.IsNullOrEmpty() ? "It is null or empty" : $"{{{string.Join(',', items)}}}";

    /// <summary>Returns a random element, or the default when there is none.</summary>
    public static T? GetRandomItem<T>(this IReadOnlyList<T>? items) =>
        items.IsNullOrEmpty() ? default : items[Engine.Hosting.RandomSource.Instance.Next(0, items.Count)];
}
