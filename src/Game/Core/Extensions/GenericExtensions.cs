using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Core.Extensions;

/// <summary>Changes lists and maps that may be null, and whose elements may be null or destroyed. The game doesn't use most of it yet.</summary>
public static class GenericExtensions
{
    private sealed class Statics
    {
        public readonly RandomSource rng = new(RandomSource.Instance.Seed);
    }

    /// <summary>
    /// The random generator of <see cref="ShuffleRandom"/> alone, so that shuffling doesn't change the numbers that the run's own one gives.
    /// </summary>
    private static RandomSource rng => Run.Of<Statics>().rng;

    /// <summary>Returns a random element, but not the first one equal to <paramref name="excluded"/>.</summary>
    public static T? GetRandomWithoutItem<T>(this List<T>? list, T excluded)
    {
        int index = list.IsNullOrEmpty() ? -1 : list.IndexOf(excluded);
        if (index < 0)
            return list.GetRandomItem();

        var others = new List<T>(list!);
        others.RemoveAt(index);
        return others.GetRandomItem();
    }

    public static void ShuffleRandom<T>(this IList<T> list)
    {
        for (int n = list.Count; n > 1;)
        {
            int k = rng.Next(0, n--);
            (list[k], list[n]) = (list[n], list[k]);
        }
    }

    public static bool AddIfNotContains<T>([NotNullWhen(true)] this List<T>? list, T? item) =>
        list is not null && Exists(item) && !list.Contains(item) && list.AddNotNull(item);

    public static bool AddNotNull<T>([NotNullWhen(true)] this List<T>? list, T? item)
    {
        if (list is null || !Exists(item))
            return false;
        list.Add(item);
        return true;
    }

    public static void AddRangeIfNotNull<T>(this List<T>? list, IEnumerable<T?>? items)
    {
        if (list is null || items is null)
            return;
        foreach (var item in items)
            list.AddNotNull(item);
    }

    public static void AddRangeNotContains<T>(this List<T>? list, List<T>? items)
    {
        if (list is null || items is null)
            return;
        foreach (var item in items)
            list.AddIfNotContains(item);
    }

    /// <summary>Overwrites a range of the list. If the range doesn't fit, it changes nothing and returns false.</summary>
    public static bool SetRangeItem<T>([NotNullWhen(true)] this List<T>? list, int position, T[]? items)
    {
        int start = Math.Max(0, position);
        if (list is null || items is null || list.Count - start < items.Length)
            return false;

        for (int i = 0; i < items.Length; i++)
            list[start + i] = items[i];
        return true;
    }

    /// <summary>Adds the pair unless the map has the key.</summary>
    public static void AddNotContains<TKey, TValue>(this Dictionary<TKey, TValue>? map, TKey key, TValue value) where TKey : notnull =>
        map?.TryAdd(key, value);

    /// <summary>Adds the pair or replaces the key's value.</summary>
    public static void AddValueOrKey<TKey, TValue>(this Dictionary<TKey, TValue>? map, TKey key, TValue value) where TKey : notnull
    {
        if (map is not null)
            map[key] = value;
    }

    /// <summary>As <see cref="AddValueOrKey"/>, but a list that is replaced is emptied first, also for others who hold it.</summary>
    public static void AddOrOverride<TKey, TValue>(this Dictionary<TKey, TValue> map, TKey key, TValue value) where TKey : notnull
    {
        if (map.TryGetValue(key, out var old) && old is IList { IsFixedSize: false } list)
            list.Clear();
        map[key] = value;
    }

    public static void ClearIfNotEmpty<T>(this ICollection<T>? items)
    {
        if (items is { Count: > 0 })
            items.Clear();
    }

    public static void RemoveIfContains<T>(this List<T>? list, T item) => list?.Remove(item);

    public static void RemoveIfContainsKey<TKey, TValue>(this Dictionary<TKey, TValue>? map, TKey key) where TKey : notnull => map?.Remove(key);

    /// <summary>Takes out one equal element for each of the others.</summary>
    public static void RemoveRange<T>(this List<T>? list, List<T>? others)
    {
        if (list is null || others is null)
            return;
        foreach (var item in others)
            list.Remove(item);
    }

    public static TKey[] ToKeyArray<TKey, TValue>(this Dictionary<TKey, TValue> map) where TKey : notnull => [.. map.Keys];

    public static TValue[] ToValArray<TKey, TValue>(this Dictionary<TKey, TValue> map) where TKey : notnull => [.. map.Values];

    /// <summary>The elements' texts in a row, null for an empty list. Call it by the class name: a list has a ToString of its own.</summary>
    public static string? ToString<T>(List<T>? list) => list.IsNullOrEmpty() ? null : string.Concat(list);

    private static bool Exists<T>([NotNullWhen(true)] T? item) => item switch
    {
        null => false,
        Node node => !node.Destroyed,
        Component component => !component.Destroyed,
        _ => true,
    };
}

/// <summary>The game doesn't use it yet.</summary>
public static class StringBuilderExtensions
{
    /// <summary>Adds the elements' texts in a row. Call it by the class name: a builder has an Append for any object.</summary>
    public static void Append<T>(StringBuilder builder, List<T>? list)
    {
        if (list is not null)
            builder.AppendJoin(null, list);
    }
}
