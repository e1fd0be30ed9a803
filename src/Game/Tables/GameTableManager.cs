using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;

namespace Brambello.Game.Tables;

/// <summary>
/// All the game's data: every loaded table by the type of its records, and the questions that the game asks of them.
/// Tables and lists that it hands out are its own, to be read only.
/// </summary>
public sealed partial class GameTableManager : Singleton<GameTableManager>
{
    /// <summary>
    /// Records are boxed here, whatever their type: else the runtime would compile the same thousand methods anew
    /// for each of the seventy types while the tables load.
    /// </summary>
    private readonly Dictionary<Type, Dictionary<int, object>> mTableMap = [];

    /// <summary>Does nothing; the game's start calls it with the other managers.</summary>
    public void Initialize() { }

    /// <summary>Loads an archive table. Returns false when there is no such file.</summary>
    public bool AddTable<T>(string fileName) => AddTable(typeof(T), fileName);

    private bool AddTable(Type type, string fileName)
    {
        if (Open(fileName) is not { } text)
            return false;
        SetTableMap(type, CSVReader.Read(type, fileName, text));
        return true;
    }

    /// <summary>Loads a table that is built into the game. Returns false when there is none.</summary>
    public bool AddTableFromResources<T>(string fileName)
    {
        if (Run.Of<TextAssets>().BuiltIn(ResourceUtils.GetTableDataPath(fileName)) is not { } bytes)
            return false;

        using var text = new StreamReader(new MemoryStream(bytes));
        if (CSVReader.ReadFromResource(typeof(T), fileName, text.ReadToEnd()) is not { } rows)
            return false;
        SetTableMap(typeof(T), rows);
        return true;
    }

    /// <summary>Loads a big archive table over several frames, one for each step.</summary>
    public IEnumerable AddTableSync<T>(string fileName) => Open(fileName) is { } text
        ? CSVReader.ReadSync(typeof(T), fileName, text, rows => SetTableMap(typeof(T), rows))
        : Array.Empty<object>();

    private static StreamReader? Open(string fileName) =>
        FileUtils.CreateStreamReader(ResourceUtils.GetTableDataPath(fileName), Encoding.UTF8, bundle: true);

    /// <summary>A second file of the same records adds only its new keys.</summary>
    private void SetTableMap(Type type, Dictionary<int, object> rows)
    {
        if (mTableMap.TryAdd(type, rows))
            return;
        foreach (var (key, record) in rows)
            mTableMap[type].TryAdd(key, record);
    }

    /// <summary>The whole table, null when it isn't loaded.</summary>
    public TableRows<T>? FindTable<T>() => mTableMap.TryGetValue(typeof(T), out var rows) ? new(rows) : null;

    /// <summary>The boxed records of a table, none when it isn't loaded.</summary>
    private IEnumerable<object> Rows<T>() => mTableMap.TryGetValue(typeof(T), out var rows) ? rows.Values : [];

    private IEnumerable<object> Rows<T>(Func<T, long> order) => Rows<T>().OrderBy(row => order((T)row));

    public int GetTableCount<T>() => mTableMap.TryGetValue(typeof(T), out var rows) ? rows.Count : 0;

    public bool FindData<T>(int index, [MaybeNullWhen(false)] out T record)
    {
        if (mTableMap.TryGetValue(typeof(T), out var rows) && rows.TryGetValue(index, out object? row))
        {
            record = (T)row;
            return true;
        }

        record = default;
        return false;
    }

    public T? FindNullableData<T>(int index) where T : struct => FindData<T>(index, out var record) ? record : null;

    public bool ContainsKey<T>(int index) =>
        index != 0 && mTableMap.TryGetValue(typeof(T), out var rows) && rows.ContainsKey(index);

    // These never create the manager.

    public static bool GetData<T>(int index, [MaybeNullWhen(false)] out T record)
    {
        record = default;
        return IsInstance() && Instance.FindData(index, out record);
    }

    public static T? GetNullableData<T>(int index) where T : struct => IsInstance() ? Instance.FindNullableData<T>(index) : null;

    public static bool IsContainsData<T>(int index) => IsInstance() && Instance.ContainsKey<T>(index);

    public static bool IsContainsTable<T>() => IsInstance() && Instance.mTableMap.ContainsKey(typeof(T));

    public static void ClearTextTable<T>()
    {
        if (IsInstance())
            Instance.mTableMap.GetValueOrDefault(typeof(T))?.Clear();
    }

    private static List<T>? NullIfEmpty<T>(IEnumerable<T> rows) => rows.ToList() is { Count: > 0 } list ? list : null;
}
