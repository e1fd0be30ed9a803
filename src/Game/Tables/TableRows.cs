using System.Collections;

namespace Brambello.Game.Tables;

/// <summary>A whole table, its records in the file's order. It is empty once the tables are loaded again.</summary>
public sealed class TableRows<T>(Dictionary<int, object> rows) : IReadOnlyCollection<T>
{
    public int Count => rows.Count;

    public IEnumerator<T> GetEnumerator() => rows.Values.Cast<T>().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
