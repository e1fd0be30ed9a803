using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Tables;

/// <summary>A CSV file, cut into cells as the game cuts them. Backslashes stay as they are written.</summary>
internal sealed record Sheet(string[] Columns, IReadOnlyList<Sheet.Row> Rows)
{
    public sealed record Row(int Line, string[] Cells);

    /// <summary>Leaves out empty lines, and reports the rows that don't have a cell for each column.</summary>
    public static Sheet Read(string file, Problems problems)
    {
        string[] lines = File.ReadAllLines(file);
        string[] columns = lines.Length == 0 ? [] : Cut(lines[0], out _);
        var rows = new List<Row>();
        for (int i = 1; i < lines.Length; i++)
        {
            if (lines[i].Length == 0)
                continue;

            string[] cells = Cut(lines[i], out bool whole);
            if (!whole)
                problems.Add(file, i + 1, "a double quote stands inside of a cell, and the game drops what is before it; quote with “ and ”");
            if (cells.Length == columns.Length)
                rows.Add(new(i + 1, cells));
            else
                problems.Add(file, i + 1,
                    $"{cells.Length} cells for {columns.Length} columns; a cell with a comma stands in double quotes, and holds none itself");
        }

        return new(columns, rows);
    }

    private static string[] Cut(string line, out bool whole)
    {
        var cells = new List<Range>();
        CsvReadHelper.GetColumn(line, cells);
        whole = cells.Sum(cell => line[cell].Length) + cells.Count - 1 == line.Length;
        return [.. cells.Select(cell => line[cell].Trim('"'))];
    }
}
