using System.Globalization;
using Brambello.Game.Core;

namespace Brambello.Game.Tools.Simulator.Reports;

/// <summary>A record names its columns itself, since reflection promises no order of fields.</summary>
public interface ICsvRecord
{
    (string Name, object? Value)[] Columns();
}

/// <summary>Writes records as comma-separated values. The file is UTF-8 and has no byte-order mark; one that exists is emptied.</summary>
public sealed class CsvFileWriter(string path) : StreamWriter(path)
{
    /// <summary>Only the first record comes with the header.</summary>
    public void Write<T>(List<T> records) where T : ICsvRecord
    {
        for (int i = 0; i < records.Count; i++)
            Write(records[i], onlyFieldNames: false, onlyValues: i > 0);
    }

    public void Write<T>(T record, bool onlyFieldNames, bool onlyValues) where T : ICsvRecord
    {
        var columns = record.Columns();
        if (!onlyValues)
            WriteRow([.. columns.Select(static column => column.Name)]);
        if (!onlyFieldNames)
            WriteRow([.. columns.Select(static column => TextOf(column.Value))]);
    }

    public void WriteRow(CsvRow row)
    {
        row.LineText = string.Join(',', row.Select(static value => value.AsSpan().ContainsAny('"', ',') ? CSVBuilder.GetString(value) : value));
        WriteLine(row.LineText);
    }

    private static string TextOf(object? value) => value is Array items
        ? $"{{{string.Join(',', items.Cast<object>().Select(TextOf))}}}"
        : Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}
