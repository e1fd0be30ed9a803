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
    private const string Folder = "tables/";

    private readonly Dictionary<Type, IDictionary> mTableMap = [];

    /// <summary>The code in the names of the text files. The language service sets it.</summary>
    public string LanguageCode { get; set; } = "en";

    private static TimeProvider Clock => Run.Get<TimeProvider>() ?? TimeProvider.System;

    /// <summary>Does nothing; the game's start calls it with the other managers.</summary>
    public void Initialize() { }

    /// <summary>Loads an archive table. False when there is no such file.</summary>
    public bool AddTable<T>(string fileName) where T : new()
    {
        if (Open(fileName) is not { } text) return false;
        Register(CSVReader.Read<T>(fileName, text));
        return true;
    }

    /// <summary>Loads a table that is built into the game. False when there is none.</summary>
    public bool AddTableFromResources<T>(string fileName) where T : new()
    {
        if (Run.Of<TextAssets>().BuiltIn(Folder + fileName) is not { } bytes) return false;
        using var text = new StreamReader(new MemoryStream(bytes));
        if (CSVReader.ReadFromResource<T>(fileName, text.ReadToEnd()) is not { } table) return false;
        Register(table);
        return true;
    }

    /// <summary>Loads a big archive table over several frames, one for each step.</summary>
    public IEnumerable AddTableSync<T>(string fileName) where T : new() =>
        Open(fileName) is { } text ? CSVReader.ReadSync<T>(fileName, text, SetTableMap) : Array.Empty<object>();

    public void SetTableMap<T>(string path, Dictionary<int, T>? table)
    {
        if (table is not null) Register(table);
    }

    private static StreamReader? Open(string fileName) => FileUtils.CreateStreamReader(Folder + fileName, Encoding.UTF8, bundle: true);

    /// <summary>A second file of the same records adds only its new keys.</summary>
    private void Register<T>(Dictionary<int, T> table)
    {
        if (FindTable<T>() is not { } known) mTableMap.Add(typeof(T), table);
        else foreach (var (key, record) in table) known.TryAdd(key, record);
    }

    /// <summary>The whole table in its file's order, null when it isn't loaded.</summary>
    public Dictionary<int, T>? FindTable<T>() => mTableMap.TryGetValue(typeof(T), out var table) ? (Dictionary<int, T>)table : null;

    private IEnumerable<T> Rows<T>() => FindTable<T>()?.Values ?? Enumerable.Empty<T>();

    public int GetTableCount<T>() => FindTable<T>()?.Count ?? 0;

    public bool FindData<T>(int index, [MaybeNullWhen(false)] out T record)
    {
        record = default;
        return FindTable<T>()?.TryGetValue(index, out record) ?? false;
    }

    public T? FindNullableData<T>(int index) where T : struct => FindData<T>(index, out var record) ? record : null;

    public bool ContainsKey<T>(int index) => index != 0 && (FindTable<T>()?.ContainsKey(index) ?? false);

    // These never create the manager.

    public static bool GetData<T>(int index, [MaybeNullWhen(false)] out T record)
    {
        record = default;
        return IsInstance() && Instance.FindData(index, out record);
    }

    public static T? GetNullableData<T>(int index) where T : struct => IsInstance() ? Instance.FindNullableData<T>(index) : null;

    public static bool IsContainsData<T>(int index) => IsInstance() && Instance.ContainsKey<T>(index);

    public static bool IsContainsTable<T>() => IsInstance() && Instance.FindTable<T>() is not null;

    public static void ClearTextTable<T>()
    {
        if (IsInstance()) Instance.FindTable<T>()?.Clear();
    }
}
