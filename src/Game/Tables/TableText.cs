using System.Reflection;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Tables;

/// <summary>Reads tables without the registry, and so without a run: the server does.</summary>
public static class TableText
{
    public static Dictionary<int, T> Rows<T>(string name, string text) =>
        CSVReader.Read(typeof(T), name, new StringReader(text)).ToDictionary(static row => row.Key, static row => (T)row.Value);

    /// <summary>Turns rows of keywords and values into one object with a field for each keyword.</summary>
    public static T Configuration<T>(string name, string text) where T : new() => Configuration<T>(name, Rows<ConfigurationData>(name, text).Values);

    internal static T Configuration<T>(string name, IEnumerable<ConfigurationData> rows) where T : new()
    {
        var conf = new T();
        foreach (var row in rows)
        {
            if (row.value is null || row.keyword is null)
            {
                Log.Warning($"{name}, key {row.index}: no keyword or no value");
                continue;
            }

            var field = typeof(T).GetField(row.keyword, BindingFlags.IgnoreCase | BindingFlags.Public | BindingFlags.Instance);
            if (field is null)
            {
                Log.Warning($"{name}, key {row.index}: there is no setting {row.keyword}");
                continue;
            }

            string text = field.FieldType.IsArray ? $"{{{string.Join(',', row.value)}}}" : row.value[0];
            if (!CsvReadHelper.AddJsonNode(field, text, conf))
                Log.Warning($"{name}, key {row.index}: {row.keyword} can't be '{text}'");
        }

        return conf;
    }
}
