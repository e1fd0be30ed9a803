namespace Brambello.Engine.Text;

/// <summary>Whether a line may end between two characters.</summary>
internal enum LineBreak : byte
{
    Never,

    /// <summary>Only where the line has no better place: it would part a Japanese phrase, or leave a Chinese character alone.</summary>
    AtNeed,

    Allowed,
}

/// <summary>Where a line may end: at spaces, between Japanese phrases and between Chinese characters. Korean words stay whole.</summary>
internal static class LineBreaks
{
    private const string NeverFirst = "!%),.:;?]}¢°·’”‐–—…‥、。〃々〉》」』】〕〗〙〛〜゠・ーヽヾゝゞ"
        + "ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ！％），．：；？］｝～｡｣､･";
    private const string NeverLast = "([{£¥‘“〈《「『【〔〖〘〚（［｛｢￥";

    /// <summary>French writes a space before these, and they still belong to their word.</summary>
    private const string SetOffBySpace = "!?:;%»";

    public static bool IsSpace(int rune) => rune is ' ' or '\t' or 0x200B or 0x3000;

    /// <summary>Only Japanese has these, so one of them tells the language of a text.</summary>
    public static bool IsKana(int rune) => IsHiragana(rune) || IsKatakana(rune);

    /// <summary>Judges the place in the middle of four characters; those beyond the ends of the text are 0.</summary>
    public static LineBreak Between(int earlier, int before, int after, int later, bool isJapanese)
    {
        if (IsSpace(after))
            return LineBreak.Never;
        if (IsSpace(before))
            return Has(SetOffBySpace, after) ? LineBreak.Never : LineBreak.Allowed;
        if (!(IsIdeographic(before) || IsIdeographic(after)) || Has(NeverFirst, after) || Has(NeverLast, before))
            return LineBreak.Never;

        bool isAtPunctuation = Has(NeverLast, after) || (Has(NeverFirst, before) && !IsKana(before));
        bool isGood = isAtPunctuation || (isJapanese ? EndsPhrase(before, after) : IsHan(earlier) && IsHan(later));
        return isGood ? LineBreak.Allowed : LineBreak.AtNeed;
    }

    /// <summary>Endings and particles are written in hiragana, and the next word mostly isn't. お and ご belong to the word after them.</summary>
    private static bool EndsPhrase(int before, int after) => IsHiragana(before)
        ? before == 'を' || (!IsHiragana(after) && before is not ('お' or 'ご'))
        : (IsKatakana(before) && IsHan(after)) || (IsHan(before) && IsKatakana(after));

    private static bool IsHiragana(int rune) => rune is >= 0x3041 and <= 0x309F;

    private static bool IsKatakana(int rune) => rune is >= 0x30A1 and <= 0x30FF and not '・';

    private static bool IsHan(int rune) => rune is >= 0x3400 and <= 0x9FFF or >= 0xF900 and <= 0xFAFF or >= 0x20000 and <= 0x3FFFF;

    private static bool IsIdeographic(int rune) =>
        IsHan(rune) || rune is >= 0x3001 and <= 0x30FF or >= 0x31F0 and <= 0x31FF or >= 0xFF01 and <= 0xFF9F;

    private static bool Has(string set, int rune) => rune <= char.MaxValue && set.Contains((char)rune);
}
