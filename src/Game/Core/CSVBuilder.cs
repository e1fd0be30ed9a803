using System.Globalization;
using System.Numerics;
using Brambello.Engine.Drawing;

namespace Brambello.Game.Core;

/// <summary>Writes values as fields of a CSV line. The game doesn't use most of it yet.</summary>
public static class CSVBuilder
{
    /// <summary>The values' texts with commas between; quoting is the caller's business.</summary>
    public static string GetCsvLine(params object?[] values) =>
        string.Join(',', values.Select(value => Convert.ToString(value, CultureInfo.InvariantCulture)));

    public static string GetString(string? text) => $"\"{text?.Replace("\"", "\"\"")}\"";

    public static string GetVector2(Vector2 v) => string.Create(CultureInfo.InvariantCulture, $"\"({v.X}, {v.Y})\"");

    public static string GetVector3(Vector3 v) => string.Create(CultureInfo.InvariantCulture, $"\"({v.X}, {v.Y}, {v.Z})\"");

    public static string GetQuaternion(Quaternion q) => string.Create(CultureInfo.InvariantCulture, $"\"({q.X}, {q.Y}, {q.Z}, {q.W})\"");

    public static string GetColor(Color c) => string.Create(CultureInfo.InvariantCulture, $"\"<{c.R}, {c.G}, {c.B}, {c.A}>\"");

    public static string GetVector2List(List<Vector2> list) => $"\"{{{string.Join(',', list.Select(GetVector2)).Replace("\"", "")}}}\"";
}
