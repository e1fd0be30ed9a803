namespace Brambello.Engine.Text;

/// <summary>Where a line may end: at spaces, and between Japanese and Chinese characters. Korean words stay whole.</summary>
internal static class LineBreaks
{
    private const string NeverFirst = "!%),.:;?]}¢°·’”‐–—…‥、。〃々〉》」』】〕〗〙〛〜゠・ーヽヾゝゞ"
        + "ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ！％），．：；？］｝～｡｣､･";
    private const string NeverLast = "([{£¥‘“〈《「『【〔〖〘〚（［｛｢￥";

    /// <summary>French writes a space before these, and they still belong to their word.</summary>
    private const string SetOffBySpace = "!?:;%»";

    public static bool IsSpace(int rune) => rune is ' ' or '\t' or 0x200B or 0x3000;

    public static bool Between(int before, int after)
    {
        if (IsSpace(after)) return false;
        if (IsSpace(before)) return !Has(SetOffBySpace, after);
        return (IsIdeographic(before) || IsIdeographic(after)) && !Has(NeverFirst, after) && !Has(NeverLast, before);
    }

    private static bool IsIdeographic(int rune) =>
        rune is >= 0x3001 and <= 0x30FF or >= 0x31F0 and <= 0x31FF or >= 0x3400 and <= 0x9FFF
            or >= 0xF900 and <= 0xFAFF or >= 0xFF01 and <= 0xFF9F or >= 0x20000 and <= 0x3FFFF;

    private static bool Has(string set, int rune) => rune <= char.MaxValue && set.Contains((char)rune);
}
