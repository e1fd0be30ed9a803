using System.Globalization;
using System.Numerics;
using System.Reflection;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Tables;

/// <summary>Reads a cell into a field's value; null leaves the field as it is. What makes no sense reads as 0 and is flagged.</summary>
internal delegate object? CellConverter(ReadOnlySpan<char> cell, out bool bad);

/// <summary>The column that a cell of a table's header names.</summary>
/// <param name="Field">Null when the record has no such field.</param>
/// <param name="Convert">Null when no cell can be read into that field.</param>
internal readonly record struct FieldTypeActionData(string Name, FieldInfo? Field, CellConverter? Convert);

/// <summary>
/// How a line is cut into cells, and how the cells of each field type are written: 12, 0.5, Red, (1,2,3), {1,2}, {(1,2),(3,4)}, and
/// a colour as &lt;1,0.5,0,1&gt;.
/// </summary>
internal static class CsvReadHelper
{
    /// <summary>
    /// Cuts a line at its commas. A cell that holds commas itself stands in double quotes, of which only the first pair counts.
    /// In a line with quotes a vertical bar drops its cell so far and makes the rest of the line the last one.
    /// </summary>
    public static void GetColumn(ReadOnlySpan<char> line, List<Range> cells, bool stopsAtBar = true)
    {
        cells.Clear();
        bool barCounts = stopsAtBar && line.Contains('"'), quoted = false;
        int start = 0, quote = -1;
        for (int i = 0; i < line.Length; i++)
        {
            char c = line[i];
            if (c == '"')
            {
                quoted = quote < 0;
                if (quoted)
                    quote = i;
            }
            else if (c == '|' && barCounts)
            {
                start = i + 1;
                break;
            }
            else if (c == ',' && !quoted)
            {
                cells.Add((quote < 0 ? start : quote)..i);
                (start, quote) = (i + 1, -1);
            }
        }

        cells.Add(start..line.Length);
    }

    /// <summary>A cell without its quotes, with its line breaks.</summary>
    public static ReadOnlySpan<char> Clean(ReadOnlySpan<char> cell)
    {
        cell = cell.Trim('"');
        return cell.Contains('\\') ? cell.ToString().Replace("\\n", "\n").Replace("\\", "") : cell;
    }

    /// <summary>The fields that a header names, in its order and in any letter case.</summary>
    /// <param name="file">The table, for the log.</param>
    public static FieldTypeActionData[] GetFieldTypeList(Type targetType, List<string> headerList, string file)
    {
        var fields = targetType.GetFields();
        return [.. headerList.Select(name =>
        {
            var field = Array.Find(fields, field => field.Name.Equals(name.Trim(), StringComparison.OrdinalIgnoreCase));
            var convert = field is null ? null : AddTypeAction(field.FieldType);
            if (field is null)
                Log.Warning($"{file}, row 1: there is no column {name}");
            else if (convert is null)
                Log.Error($"정의되지 않은 타입입니다. {file}: {name}");

            return new FieldTypeActionData(name, field, convert);
        })];
    }

    public static CellConverter? AddTypeAction(Type type) => type switch
    {
        _ when type == typeof(int) => Integer<int>,
        _ when type == typeof(string) => Text,
        _ when type == typeof(float) => Float,
        _ when type == typeof(short) => Integer<short>,
        _ when type == typeof(long) => Integer<long>,
        _ when type == typeof(byte) => Integer<byte>,
        _ when type == typeof(ushort) => Integer<ushort>,
        _ when type == typeof(double) => Double,
        _ when type == typeof(bool) => Bool,
        _ when type == typeof(Vector2) => (cell, out bad) => Vector(cell, out bad) is { } v ? new Vector2(v.X, v.Y) : null,
        _ when type == typeof(Vector3) => (cell, out bad) => Vector(cell, out bad) is { } v ? new Vector3(v.X, v.Y, v.Z) : null,
        _ when type == typeof(Vector4) => (cell, out bad) => Vector(cell, out bad),
        _ when type == typeof(Color) => (cell, out bad) => ColorParts(cell, out bad) is { } c ? new Color(c.X, c.Y, c.Z, c.W) : null,
        _ when type == typeof(Color32) => (cell, out bad) =>
            ColorParts(cell, out bad) is { } c ? new Color32(Byte(c.X), Byte(c.Y), Byte(c.Z), Byte(c.W)) : null,
        _ when type == typeof(Vector2[]) => (cell, out bad) => Vectors(cell, 2, out bad, n => new Vector2(n)),
        _ when type == typeof(Vector3[]) => (cell, out bad) => Vectors(cell, 3, out bad, n => new Vector3(n)),
        _ when type == typeof(Vector4[]) => (cell, out bad) => Vectors(cell, 4, out bad, n => new Vector4(n)),
        { IsEnum: true } => Member(type),
        { IsArray: true } => ArrayOf(type.GetElementType()!),
        _ => null,
    };

    /// <summary>Writes a text into one field of a record.</summary>
    /// <returns>False when the text makes no sense.</returns>
    public static bool AddJsonNode(FieldInfo field, string text, object record)
    {
        if (AddTypeAction(field.FieldType) is not { } convert)
        {
            Log.Error("정의되지 않은 타입입니다. 타입:" + field.FieldType.FullName);
            return true;
        }

        object? value = convert(text, out bool bad);
        if (value is not null)
            field.SetValue(record, value);
        return !bad;
    }

    private static object? Integer<T>(ReadOnlySpan<char> cell, out bool bad) where T : IBinaryInteger<T>
    {
        bad = !T.TryParse(cell, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value);
        return value;
    }

    private static object? Text(ReadOnlySpan<char> cell, out bool bad)
    {
        bad = false;
        return cell.ToString();
    }

    private static object? Bool(ReadOnlySpan<char> cell, out bool bad)
    {
        bad = !bool.TryParse(cell, out bool value);
        return value;
    }

    // Decimals keep the digits that tables are written with, 7 of a float and 15 of a double.
    private static object? Float(ReadOnlySpan<char> cell, out bool bad)
    {
        float value = Decimal<float>(cell, out bad);
        return cell.Length <= 7 ? value : float.Parse(value.ToString("G7", CultureInfo.InvariantCulture), CultureInfo.InvariantCulture);
    }

    private static object? Double(ReadOnlySpan<char> cell, out bool bad)
    {
        double value = Decimal<double>(cell, out bad);
        return double.Parse(value.ToString("G15", CultureInfo.InvariantCulture), CultureInfo.InvariantCulture);
    }

    private static T Decimal<T>(ReadOnlySpan<char> cell, out bool bad) where T : IFloatingPoint<T>
    {
        bool read = T.TryParse(cell, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && T.IsFinite(value);
        bad = !read;
        return read ? value! : T.Zero;
    }

    /// <summary>A member's exact name. The library's own parser would take numbers and lists as well.</summary>
    private static CellConverter Member(Type type)
    {
        var members = Enum.GetNames(type).ToDictionary(name => name, name => Enum.Parse(type, name));
        var byName = members.GetAlternateLookup<ReadOnlySpan<char>>();
        return (cell, out bad) =>
        {
            bad = !byName.TryGetValue(cell.Trim(), out object? value);
            return value;
        };
    }

    private static CellConverter? ArrayOf(Type type)
    {
        if (AddTypeAction(type) is not { } convert)
            return null;

        return (cell, out bad) =>
        {
            bad = false;
            cell = cell.TrimStart('{').TrimEnd('}');
            if (cell.IsEmpty)
                return null;

            var values = Array.CreateInstance(type, cell.Count(',') + 1);
            int i = 0;
            foreach (var piece in cell.Split(','))
            {
                if (convert(cell[piece], out bool badPiece) is { } value)
                    values.SetValue(value, i);
                bad |= badPiece;
                i++;
            }

            return values;
        };
    }

    /// <summary>Two to four numbers; those not given are 0.</summary>
    private static Vector4? Vector(ReadOnlySpan<char> cell, out bool bad)
    {
        cell = cell.TrimStart('(').TrimEnd(')');
        float[] numbers = Numbers(cell, out bad);
        if (numbers.Length is >= 2 and <= 4)
            return new Vector4(numbers[0], numbers[1], numbers.ElementAtOrDefault(2), numbers.ElementAtOrDefault(3));
        bad = true;
        return null;
    }

    /// <summary>The four parts of a colour as they stand; without a readable first one there is none.</summary>
    private static Vector4? ColorParts(ReadOnlySpan<char> cell, out bool bad)
    {
        cell = cell.Trim('<').Trim('>');
        float[] parts = Numbers(cell, out bad);
        if (parts.Length == 4 && float.TryParse(cell[..cell.IndexOf(',')], NumberStyles.Float, CultureInfo.InvariantCulture, out _))
            return new Vector4(parts);
        bad = true;
        return null;
    }

    private static byte Byte(float part) => (byte)Math.Clamp(part, 0, byte.MaxValue);

    private static T[] Vectors<T>(ReadOnlySpan<char> cell, int size, out bool bad, Func<ReadOnlySpan<float>, T> make)
    {
        bad = false;
        string text = cell.ToString().Replace("(", "").Replace(")", "").TrimStart('{').TrimEnd('}');
        if (text.Length == 0)
            return [];

        float[] numbers = Numbers(text, out bad);
        if (numbers.Length < size)
            return [];
        if (numbers.Length % size != 0)
            throw new FormatException($"{numbers.Length} numbers don't fill vectors of {size}");

        var vectors = new T[numbers.Length / size];
        for (int i = 0; i < vectors.Length; i++)
            vectors[i] = make(numbers.AsSpan(i * size, size));
        return vectors;
    }

    private static float[] Numbers(ReadOnlySpan<char> text, out bool bad)
    {
        bad = false;
        float[] numbers = new float[text.Count(',') + 1];
        int i = 0;
        foreach (var piece in text.Split(','))
        {
            numbers[i++] = Decimal<float>(text[piece], out bool badPiece);
            bad |= badPiece;
        }

        return numbers;
    }
}
