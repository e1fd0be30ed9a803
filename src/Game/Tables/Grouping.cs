using System.Runtime.InteropServices;

namespace Brambello.Game.Tables;

/// <summary>Rebuilds the lists that are made of tables, which load more than once.</summary>
internal static class Grouping
{
    /// <summary>The key's list, made when it is first asked for.</summary>
    public static List<T> Listed<TKey, T>(this Dictionary<TKey, List<T>> groups, TKey key) where TKey : notnull =>
        CollectionsMarshal.GetValueRefOrAddDefault(groups, key, out _) ??= [];

    /// <summary>Replaces the groups by these rows, each group in the rows' order.</summary>
    public static void Regroup<TKey, T>(this Dictionary<TKey, List<T>> groups, IEnumerable<T> rows, Func<T, TKey> key) where TKey : notnull
    {
        groups.Clear();
        foreach (var row in rows) groups.Listed(key(row)).Add(row);
    }

    public static void Refill<T>(this List<T> list, IEnumerable<T> rows)
    {
        list.Clear();
        list.AddRange(rows);
    }
}
