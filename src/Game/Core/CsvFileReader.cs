namespace Brambello.Game.Core;

/// <summary>The fields of one line, which the reader overwrites with each line.</summary>
public sealed class CsvRow : List<string>
{
    public string? LineText { get; set; }
}

/// <summary>Reads fields line by line. A field in quotes may hold commas, and two quotes for one, but no line end. The game doesn't use it yet.</summary>
public sealed class CsvFileReader : StreamReader
{
    public CsvFileReader(Stream stream) : base(stream)
    {
    }

    public CsvFileReader(string path) : base(path)
    {
    }

    /// <summary>Returns false at the end and at an empty line, which leave the fields as they were.</summary>
    public bool ReadRow(CsvRow row)
    {
        row.LineText = ReadLine();
        if (row.LineText is not { Length: > 0 } line)
            return false;

        int count = 0;
        for (int at = 0; at < line.Length; at++)
        {
            string field = line[at] == '"' ? ReadQuoted(line, ref at) : line[at..EndOfField(line, at)];
            if (count < row.Count)
                row[count] = field;
            else
                row.Add(field);
            count++;
            at = EndOfField(line, at);
        }

        row.RemoveRange(count, row.Count - count);
        return true;
    }

    private static string ReadQuoted(string line, ref int at)
    {
        int start = ++at;
        for (; at < line.Length; at++)
        {
            if (line[at] != '"')
                continue;
            if (at + 1 == line.Length || line[at + 1] != '"')
                break;
            at++;
        }

        return line[start..at].Replace("\"\"", "\"");
    }

    private static int EndOfField(string line, int at) => line.IndexOf(',', at) is var comma && comma < 0 ? line.Length : comma;
}
