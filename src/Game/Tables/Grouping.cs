using System.Runtime.InteropServices;

namespace Brambello.Game.Tables;

/// <summary>Rebuilds the lists that are made of tables, which load more than once. Rows come boxed, as the registry keeps them.</summary>
internal static class Grouping
{
    /// <summary>The key's list, made when it is first asked for.</summary>
    public static List<T> Listed<TKey, T>(this Dictionary<TKey, List<T>> groups, TKey key) where TKey : notnull =>
        CollectionsMarshal.GetValueRefOrAddDefault(groups, key, out _) ??= [];

    /// <summary>Replaces the groups by these rows, each group in the rows' order. A row without a key belongs to none.</summary>
    public static void Regroup<T>(this Dictionary<int, List<T>> groups, IEnumerable<object> rows, Func<T, int?> key)
    {
        groups.Clear();
        foreach (T row in rows)
            if (key(row) is { } group)
                groups.Listed(group).Add(row);
    }

    public static void Refill<T>(this List<T> list, IEnumerable<object> rows)
    {
        list.Clear();
        foreach (T row in rows)
            list.Add(row);
    }
}
