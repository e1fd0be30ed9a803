using System.Globalization;
using System.Numerics;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Core;

/// <summary>Splits and builds texts. The game doesn't use most of it yet.</summary>
public static class Text
{
    /// <summary>The numbers above 0 of a comma list, null when there is none.</summary>
    public static int[]? Split2Index(string? text) =>
        Numbers<int>(text, NumberStyles.Integer, ',')?.Where(index => index > 0).ToArray() is { Length: > 0 } found ? found : null;

    public static int[]? Split2Int(string? text, params char[] separators) => Numbers<int>(text, NumberStyles.Integer, separators);

    public static float[]? Split2Float(string? text, params char[] separators) =>
        Numbers<float>(text, NumberStyles.Float | NumberStyles.AllowThousands, separators);

    public static string[]? Split2Str(string? text, params char[] separators) =>
        text.IsNullOrEmpty() ? null : text.Split(separators, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Fills the values into the format. Without values, or with a format that is invalid, it returns the format as it is.</summary>
    public static string Format(string format, params object?[] values)
    {
        if (values.Length == 0)
            return format;

        try
        {
            return string.Format(format, values);
        }
        catch (FormatException e)
        {
            Log.Warning($"\"{format}\": {e.Message}");
            return format;
        }
    }

    public static string StringBuild(string? text, params object?[] values) =>
        text + string.Concat(values.Select(value => Convert.ToString(value, CultureInfo.InvariantCulture)));

    /// <summary>Makes the first letter small when more follow.</summary>
    public static string? ToCamelCase(string? text) => text is { Length: > 1 } ? char.ToLowerInvariant(text[0]) + text[1..] : text;

    private static T[]? Numbers<T>(string? text, NumberStyles style, params char[] separators) where T : struct, INumberBase<T>
    {
        if (text.IsNullOrEmpty())
            return null;

        var found = new List<T>();
        foreach (string piece in text.Split(separators))
        {
            if (T.TryParse(piece, style, CultureInfo.InvariantCulture, out var number) && T.IsFinite(number))
                found.Add(number);
        }

        return [.. found];
    }
}
