using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;

namespace Brambello.Game.Tables;

/// <summary>
/// Reads table texts: a header of field names, then a row for each record, whose first column is its key.
/// A table keeps its rows' order; of two rows with one key the later one stands, in the earlier one's place.
/// </summary>
public static class CSVReader
{
    /// <summary>The records of a big table that are read in one frame.</summary>
    private const int RecordsPerFrame = 52;

    /// <summary>A line's end, and a comma outside double quotes.</summary>
    private const string LINE_SPLIT_RE = @"\r\n|\n\r|\n|\r", SPLIT_RE = """,(?=(?:[^"]*"[^"]*")*[^"]*$)""";

    public static Dictionary<int, object> Read(Type type, string file, TextReader text)
    {
        var table = new Dictionary<int, object>();
        foreach (var (key, record) in Records(type, file, text))
            table[key] = record;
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
            if (++read % RecordsPerFrame == 0)
                yield return null;
        }

        finishCallBack(table);
    }

    /// <summary>The records in the order of their rows, whatever their keys.</summary>
    /// <param name="text">Null when there is none.</param>
    public static List<T> ReadList<T>(string file, TextReader? text) =>
        text is null ? [] : [.. Records(typeof(T), file, text).Select(static row => (T)row.Record)];

    /// <summary>
    /// Reads a text that is built into the game. Its header must spell the names exactly, its rows may be longer
    /// than the header, and a row without a key ends it.
    /// </summary>
    public static Dictionary<int, object>? ReadFromResource(Type type, string file, string text)
    {
        if (text.AsSpan().IndexOfAny('\r', '\n') < 0)
            return null;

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

    /// <summary>Reads a built-in text for which there is no record type: each row maps the header's names to numbers, flags or texts.</summary>
    public static List<Dictionary<string, object>> Read(string file)
    {
        if (Run.Of<TextAssets>().BuiltIn(file) is not { } bytes)
            return [];

        using var text = new StreamReader(new MemoryStream(bytes));
        string[][] lines = [.. Regex.Split(text.ReadToEnd(), LINE_SPLIT_RE).Select(static line => Regex.Split(line, SPLIT_RE))];
        var rows = new List<Dictionary<string, object>>();
        foreach (string[] cells in lines.Skip(1).Where(static cells => cells[0] != ""))
        {
            var row = new Dictionary<string, object>();
            foreach (var (name, cell) in lines[0].Zip(cells))
                row[name] = Guess(cell.Trim('"').Replace("\\", ""));
            rows.Add(row);
        }

        return rows;
    }

    /// <summary>Returns the lines of a file on disk, null when it can't be read.</summary>
    public static string[]? ReadCSV(string file)
    {
        try
        {
            return Regex.Split(File.ReadAllText(file, Encoding.UTF8), LINE_SPLIT_RE);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error(e.Message + " : File not exist!!!");
            return null;
        }
    }

    /// <summary>Returns the cells of a line, in which a vertical bar is a character like any other.</summary>
    public static List<string> GetColumn(string line)
    {
        List<Range> cells = [];
        CsvReadHelper.GetColumn(line, cells, stopsAtBar: false);
        return cells.ConvertAll(cell => line[cell]);
    }

    public static float ToFloat(string? text) => float.TryParse(text, CultureInfo.InvariantCulture, out float number) ? number : 0;

    public static byte ToByte(string? text) => byte.TryParse(text, CultureInfo.InvariantCulture, out byte number) ? number : (byte)0;

    private static object Guess(string cell)
    {
        if (int.TryParse(cell, CultureInfo.InvariantCulture, out int whole))
            return whole;
        if (bool.TryParse(cell, out bool flag))
            return flag;
        if (float.TryParse(cell, NumberStyles.Float, CultureInfo.InvariantCulture, out float single) && float.IsFinite(single))
            return single;
        if (double.TryParse(cell, NumberStyles.Float, CultureInfo.InvariantCulture, out double large) && double.IsFinite(large))
            return large;
        return cell;
    }

    private static IEnumerable<(int Key, object Record)> Records(Type type, string file, TextReader text, bool builtIn = false)
    {
        using (text)
        {
            if (text.ReadLine() is not { } header)
                yield break;

            var reader = new RecordReader(type, file, header, builtIn);
            while (text.ReadLine() is { } line)
                if (reader.Read(line, out int key) is { } record)
                    yield return (key, record);
        }
    }
}
