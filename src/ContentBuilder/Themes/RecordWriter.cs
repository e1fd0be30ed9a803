using System.Globalization;
using System.Numerics;

namespace Brambello.ContentBuilder.Themes;

/// <summary>Writes records as the table that the game reads them from: a column for each field, the index first.</summary>
internal static class RecordWriter
{
    public static string Write<T>(IEnumerable<T> records)
    {
        var fields = typeof(T).GetFields().OrderBy(static field => field.Name != "index").ToList();
        var rows = records.Select(record => fields.Select(field => Cell(field.GetValue(record))));
        return string.Concat(rows.Prepend(fields.Select(static field => field.Name)).Select(static cells => string.Join(',', cells) + "\n"));
    }

    private static string Cell(object? value) => value switch
    {
        Vector2 pair => $"\"({Cell(pair.X)},{Cell(pair.Y)})\"",
        Vector3 place => $"\"({Cell(place.X)},{Cell(place.Y)},{Cell(place.Z)})\"",
        Array items => $"\"{{{string.Join(',', items.Cast<object>().Select(Cell))}}}\"",
        float number => number.ToString("0.###", CultureInfo.InvariantCulture),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };
}
