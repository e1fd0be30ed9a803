using System.Collections;
using System.Globalization;
using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Tweens;
using Brambello.Engine.Walking;

namespace Brambello.Engine.Templates;

/// <summary>Reads the values of attributes and arguments.</summary>
public static class ValueReader
{
    public static bool TryRead(Type type, string text, out object? value)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        text = text.Trim();
        value = null;

        if (type == typeof(string))
            value = text;
        else if (type == typeof(bool))
            value = text is "true" or "1" ? true : text is "false" or "0" ? false : null;
        else if (type.IsEnum)
            value = Enum.TryParse(type, text, ignoreCase: true, out object? member) && Enum.IsDefined(type, member) ? member : null;
        else if (type == typeof(Color))
            value = Color.TryParse(text, out var color) ? color : null;
        else if (type == typeof(Curve))
            value = Curve.TryParse(text, out var curve) ? curve : null;
        else if (type == typeof(WalkGrid))
            value = WalkGrid.TryParse(text, out var grid) ? grid : null;
        else if (type == typeof(FloatRange))
            value = FloatRange.TryParse(text, out var range) ? range : null;
        else if (type == typeof(Vector2))
            value = Numbers(text) is [var x, var y] ? new Vector2(x, y) : null;
        else if (type == typeof(Vector3))
            value = Numbers(text) switch
            {
                [var x, var y, var z] => new Vector3(x, y, z),
                [var x, var y] => new Vector3(x, y, 0),
                _ => null,
            };
        else if (type == typeof(Vector4))
            value = Numbers(text) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : null;
        else if (type.IsPrimitive)
            value = Number(type, text);
        else if (type.IsArray)
            value = List(type.GetElementType()!, text);
        else if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) && List(type.GetGenericArguments()[0], text) is { } items)
            value = Activator.CreateInstance(type, items);

        return value is not null;
    }

    private static object? Number(Type type, string text)
    {
        if (text.Contains(','))
            return null; // or "0,5" would be 5
        try
        {
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            return null;
        }
    }

    private static float[] Numbers(string text)
    {
        string[] parts = text.Split(',');
        float[] numbers = new float[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return [];
        return numbers;
    }

    /// <summary>Commas part the entries. Points have commas of their own, so blanks part them.</summary>
    private static Array? List(Type itemType, string text)
    {
        bool isPoint = itemType == typeof(Vector2) || itemType == typeof(Vector3);
        string[] parts = isPoint ? text.Split(' ', StringSplitOptions.RemoveEmptyEntries) : text.Length == 0 ? [] : text.Split(',');
        var items = Array.CreateInstance(itemType, parts.Length);
        for (int i = 0; i < parts.Length; i++)
        {
            if (!TryRead(itemType, parts[i], out object? item))
                return null;
            ((IList)items)[i] = item;
        }

        return items;
    }
}
