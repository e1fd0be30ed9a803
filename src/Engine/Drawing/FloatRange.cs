using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Brambello.Engine.Drawing;

/// <summary>Two ends of a range, or of a change over time.</summary>
public readonly record struct FloatRange(float From, float To)
{
    public float At(float part) => From + (To - From) * part;

    public static implicit operator FloatRange(float both) => new(both, both);

    /// <summary>Reads "3", "2,5" or "30&gt;0".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, [NotNullWhen(true)] out FloatRange? value)
    {
        value = null;
        int cut = text.IndexOfAny(',', '>');
        if (!float.TryParse(cut < 0 ? text : text[..cut], NumberStyles.Float, CultureInfo.InvariantCulture, out float from))
            return false;

        float to = from;
        if (cut >= 0 && !float.TryParse(text[(cut + 1)..], NumberStyles.Float, CultureInfo.InvariantCulture, out to))
            return false;
        value = new(from, to);
        return true;
    }
}
