using System.Globalization;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Tables;

/// <summary>Turns the rows of one table text into records, and logs what is wrong with them.</summary>
internal sealed class RecordReader
{
    private readonly Type type;
    private readonly string file;
    private readonly bool builtIn;
    private readonly FieldTypeActionData[] columns;
    private readonly List<Range> cells = [];
    private int line = 1;

    public RecordReader(Type type, string file, string header, bool builtIn)
    {
        this.type = type;
        this.file = file;
        this.builtIn = builtIn;
        CsvReadHelper.GetColumn(header, cells);
        columns = CsvReadHelper.GetFieldTypeList(type, cells.ConvertAll(cell => header[cell]), file);
    }

    /// <summary>The row's record; null if it can't be used.</summary>
    public object? Read(string text, out int key)
    {
        key = 0;
        line++;
        CsvReadHelper.GetColumn(text, cells);
        if (builtIn ? cells.Count < columns.Length : cells.Count != columns.Length)
        {
            if (text.Length > 0)
                Complain($"{cells.Count} cells for {columns.Length} columns, the row is skipped");
            return null;
        }

        object record = Activator.CreateInstance(type)!;
        for (int i = 0; i < columns.Length; i++)
        {
            if (columns[i] is not { Field: { } field, Convert: { } convert } column)
                continue;

            var cell = CsvReadHelper.Clean(text.AsSpan(cells[i]));
            object? value;
            bool bad;
            try
            {
                value = convert(cell, out bad);
            }
            catch (FormatException e)
            {
                Complain($"{column.Name} '{cell}': {e.Message}, the row is skipped");
                return null;
            }

            if (bad)
                Complain(cell.IsWhiteSpace() ? $"{column.Name} is empty" : $"{column.Name} can't be '{cell}'");
            if (value is not null && (!builtIn || field.Name == column.Name))
                field.SetValue(record, value);
            if (i == 0)
                key = value as int? ?? KeyOf(value);
        }

        return record;
    }

    private static int KeyOf(object? value)
    {
        string? text = value is Enum member ? member.ToString("D") : value?.ToString();
        return int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int key) ? key : 0;
    }

    private void Complain(string what) => Log.Warning($"{file}, row {line}: {what}");
}
