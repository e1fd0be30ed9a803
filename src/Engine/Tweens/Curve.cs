using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;

namespace Brambello.Engine.Tweens;

/// <summary>A value over 0 to 1: an easing by name, or a smooth line through given points.</summary>
public sealed class Curve(Func<float, float> at)
{
    public static readonly Curve
        Linear = new(t => t),
        SineOut = new(t => MathF.Sin(t * MathF.PI / 2)),
        SineInOut = new(t => (1 - MathF.Cos(t * MathF.PI)) / 2),
        QuadIn = new(t => t * t),
        QuadOut = new(t => t * (2 - t)),
        QuadInOut = new(t => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t)),
        CubicIn = new(t => t * t * t),
        ExpoOut = new(t => t >= 1 ? 1 : 1 - MathF.Pow(2, -10 * t)),
        BackOut = new(t => 1 + (t - 1) * (t - 1) * (2.70158f * (t - 1) + 1.70158f));

    /// <summary>The value; outside 0 to 1 that of the nearer end.</summary>
    public float At(float t) => at(Math.Clamp(t, 0, 1));

    /// <summary>A line through points with rising x. It never swings beyond two neighbours.</summary>
    public static Curve Through(params ReadOnlySpan<Vector2> given)
    {
        var points = given.ToArray();
        if (points.Length == 0)
            return Linear;
        float[] slopes = Slopes(points);
        return new(t => Interpolate(points, slopes, t));
    }

    /// <summary>Reads a name such as "backOut", or points as "0,0 0.4,1.2 1,1".</summary>
    public static bool TryParse(string text, [NotNullWhen(true)] out Curve? curve)
    {
        text = text.Trim();
        curve = text switch
        {
            "linear" => Linear,
            "sineOut" => SineOut,
            "sineInOut" => SineInOut,
            "quadIn" => QuadIn,
            "quadOut" => QuadOut,
            "quadInOut" => QuadInOut,
            "cubicIn" => CubicIn,
            "expoOut" => ExpoOut,
            "backOut" => BackOut,
            _ => null,
        };
        if (curve is not null || text == "")
            return curve is not null;

        var points = new List<Vector2>();
        foreach (string part in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (part.Split(',') is not [var x, var y] || !Number(x, out float px) || !Number(y, out float py))
                return false;
            if (points.Count > 0 && px <= points[^1].X)
                return false;
            points.Add(new(px, py));
        }

        curve = Through([.. points]);
        return true;
    }

    private static bool Number(string text, out float number) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);

    private static float[] Slopes(Vector2[] points)
    {
        float[] slopes = new float[points.Length];
        if (points.Length == 2)
            Array.Fill(slopes, Slope(points, 0));
        for (int i = 1; i < points.Length - 1; i++)
        {
            var (before, after) = (Slope(points, i - 1), Slope(points, i));
            slopes[i] = before * after <= 0 ? 0 : 2 * before * after / (before + after);
        }

        return slopes;
    }

    private static float Slope(Vector2[] points, int i) => (points[i + 1].Y - points[i].Y) / (points[i + 1].X - points[i].X);

    private static float Interpolate(Vector2[] points, float[] slopes, float x)
    {
        if (x <= points[0].X)
            return points[0].Y;
        if (x >= points[^1].X)
            return points[^1].Y;

        int i = 0;
        while (x > points[i + 1].X)
            i++;
        float width = points[i + 1].X - points[i].X;
        float t = (x - points[i].X) / width, t2 = t * t, t3 = t2 * t;
        return points[i].Y * (2 * t3 - 3 * t2 + 1) + slopes[i] * width * (t3 - 2 * t2 + t)
            + points[i + 1].Y * (3 * t2 - 2 * t3) + slopes[i + 1] * width * (t3 - t2);
    }
}
