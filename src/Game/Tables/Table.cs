using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Brambello.Game.Tables;

/// <summary>A table's records by their key, in the file's order.</summary>
public sealed class Table<T>(Dictionary<int, object> rows) : IEnumerable<T>
{
    public int Count => rows.Count;

    public bool ContainsKey(int index) => rows.ContainsKey(index);

    public bool TryGetValue(int index, [MaybeNullWhen(false)] out T record)
    {
        bool found = rows.TryGetValue(index, out object? row);
        record = found ? (T)row! : default;
        return found;
    }

    public IEnumerator<T> GetEnumerator() => rows.Values.Cast<T>().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
