using System.Globalization;

namespace Brambello.Engine.Text;

/// <summary>Reads the colour tags of a text: each <c>[rrggbb]</c> lasts until its <c>[-]</c>.</summary>
internal struct TintStack
{
    private const int Deepest = 8;

    [System.Runtime.CompilerServices.InlineArray(Deepest)]
    private struct Tints
    {
        private uint first;
    }

    private Tints tints;
    private int depth;

    /// <summary>The packed colour without alpha, or null where the text has its own.</summary>
    public readonly uint? Current => depth == 0 ? null : tints[Math.Min(depth, Deepest) - 1];

    /// <summary>Returns how many characters the tag at the start of the text takes, or 0 if there is none.</summary>
    public int Read(ReadOnlySpan<char> text)
    {
        if (text.StartsWith("[-]"))
        {
            depth = Math.Max(0, depth - 1);
            return 3;
        }

        if (text is not ['[', _, _, _, _, _, _, ']', ..]
            || !uint.TryParse(text[1..7], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint rgb))
            return 0;

        depth++;
        tints[Math.Min(depth, Deepest) - 1] = rgb >> 16 | rgb & 0xff00 | (rgb & 0xff) << 16;
        return 8;
    }
}
