using System.Collections;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Tables;

/// <summary>
/// Reads table texts: a header of field names, then a row for each record, whose first column is its key.
/// A table keeps its rows' order; of two rows with one key the later one stands, in the earlier one's place.
/// </summary>
internal static class CSVReader
{
    /// <summary>So many records a frame are read of the big tables.</summary>
    private const int RecordsPerFrame = 52;

    public static Dictionary<int, object> Read(Type type, string file, TextReader text)
    {
        var table = new Dictionary<int, object>();
        foreach (var (key, record) in Records(type, file, text)) table[key] = record;
        return table;
    }

    /// <summary>Reads over several frames, one for each step, and hands over the table at the end.</summary>
    public static IEnumerable ReadSync(Type type, string file, TextReader text, Action<Dictionary<int, object>> finishCallBack)
    {
        var table = new Dictionary<int, object>();
        int read = 0;
        foreach (var (key, record) in Records(type, file, text))
        {
            table[key] = record;
            if (++read % RecordsPerFrame == 0) yield return null;
        }
        finishCallBack(table);
    }

    /// <summary>
    /// Reads a text that is built into the game. Its header must spell the names exactly, its rows may be longer
    /// than the header, and a row without a key ends it.
    /// </summary>
    public static Dictionary<int, object>? ReadFromResource(Type type, string file, string text)
    {
        if (text.AsSpan().IndexOfAny('\r', '\n') < 0) return null;
        var table = new Dictionary<int, object>();
        foreach (var (key, record) in Records(type, file, new StringReader(text), builtIn: true))
        {
            if (key == 0)
            {
                Log.Error("Invalid TableIndex(0)!!! : " + Path.ChangeExtension(file, null));
                break;
            }
            table[key] = record;
        }
        return table;
    }

    private static IEnumerable<(int Key, object Record)> Records(Type type, string file, TextReader text, bool builtIn = false)
    {
        using (text)
        {
            if (text.ReadLine() is not { } header) yield break;
            var reader = new RecordReader(type, file, header, builtIn);
            while (text.ReadLine() is { } line)
                if (reader.Read(line, out int key) is { } record) yield return (key, record);
        }
    }
}
