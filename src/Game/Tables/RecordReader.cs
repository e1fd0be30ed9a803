using System.Globalization;
using System.Reflection;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Tables;

/// <summary>Turns the rows of one table text into records, and logs what is wrong with them.</summary>
internal sealed class RecordReader
{
    private readonly record struct Column(string Name, FieldInfo? Field, CellConverter? Convert);

    private readonly Type type;
    private readonly string file;
    private readonly bool builtIn;
    private readonly Column[] columns;
    private readonly List<Range> cells = [];
    private int line = 1;

    public RecordReader(Type type, string file, string header, bool builtIn)
    {
        this.type = type;
        this.file = file;
        this.builtIn = builtIn;
        CsvReadHelper.GetColumn(header, cells);
        var fields = type.GetFields();
        columns = cells.ConvertAll(cell => ColumnOf(header[cell], fields)).ToArray();
    }

    private Column ColumnOf(string name, FieldInfo[] fields)
    {
        var field = fields.FirstOrDefault(f => f.Name.Equals(name.Trim(), StringComparison.OrdinalIgnoreCase));
        if (field is null) return new(name, Field: null, Convert: null);
        var convert = CsvReadHelper.AddTypeAction(field.FieldType);
        if (convert is null) Log.Error($"정의되지 않은 타입입니다. {file}: {name}");
        return new(name, builtIn && field.Name != name ? null : field, convert);
    }

    /// <summary>The row's record; null if it can't be used.</summary>
    public object? Read(string text, out int key)
    {
        key = 0;
        line++;
        CsvReadHelper.GetColumn(text, cells);
        if (builtIn ? cells.Count < columns.Length : cells.Count != columns.Length)
        {
            if (text.Length > 0) Complain($"{cells.Count} cells for {columns.Length} columns, the row is skipped");
            return null;
        }
        object record = Activator.CreateInstance(type)!;
        for (int i = 0; i < columns.Length; i++)
        {
            if (columns[i] is not { Convert: { } convert } column) continue;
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
            if (bad) Complain($"{column.Name} can't be '{cell}'");
            if (value is not null) column.Field?.SetValue(record, value);
            if (i == 0) key = value as int? ?? KeyOf(value);
        }
        return record;
    }

    private static int KeyOf(object? value) =>
        int.TryParse(value?.ToString(), NumberStyles.Integer, CultureInfo.InvariantCulture, out int key) ? key : 0;

    private void Complain(string what) => Log.Warning($"{file}, row {line}: {what}");
}
