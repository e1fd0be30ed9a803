using System.Runtime.InteropServices;
using System.Text;

namespace Brambello.Engine.Text;

/// <summary>Splits a text into characters. Its markup becomes their colours and links.</summary>
internal static class LetterReader
{
    /// <summary>Links are printed in this packed blue.</summary>
    private const uint LinkColor = 0xd9731a;

    private const int ZeroWidthSpace = 0x200B;

    public static void Read(string text, Font font, bool readsColors, bool readsLinks, List<Letter> into)
    {
        into.Clear();
        var tints = new TintStack();
        string? link = null;
        for (int index = 0, length; index < text.Length; index += length)
        {
            var rest = text.AsSpan(index);
            length = readsLinks ? ReadLink(rest, ref link) : 0;
            if (length == 0 && readsColors)
                length = tints.Read(rest);
            if (length > 0)
                continue;

            Rune.DecodeFromUtf16(rest, out var rune, out length);
            if (rune.Value == '\r')
                continue;

            into.Add(new()
            {
                Rune = rune.Value,
                Index = index,
                Link = link,
                Glyph = GlyphOf(rune.Value, font),
                Tint = tints.Current ?? (link is null ? null : LinkColor),
            });
        }

        MarkBreaks(into);
    }

    /// <summary>Returns how many characters the start or the end of a link takes here, or 0 if there is neither.</summary>
    private static int ReadLink(ReadOnlySpan<char> text, ref string? link)
    {
        const string Start = "[url=", End = "[/url]";
        if (text.StartsWith(End))
        {
            link = null;
            return End.Length;
        }

        int close = text.StartsWith(Start) ? text.IndexOf(']') : -1;
        if (close < 0)
            return 0;
        link = text[Start.Length..close].ToString();
        return close + 1;
    }

    private static Font.Glyph GlyphOf(int rune, Font font) => rune switch
    {
        '\n' or ZeroWidthSpace => default,
        '\t' => font.Find(' '),
        _ => font.Find(rune),
    };

    private static void MarkBreaks(List<Letter> letters)
    {
        bool isJapanese = letters.Exists(static letter => LineBreaks.IsKana(letter.Rune));
        var all = CollectionsMarshal.AsSpan(letters);
        for (int i = 1; i < all.Length; i++)
            all[i].BreakBefore = LineBreaks.Between(RuneAt(i - 2), RuneAt(i - 1), RuneAt(i), RuneAt(i + 1), isJapanese);

        int RuneAt(int letter) => letter >= 0 && letter < letters.Count ? letters[letter].Rune : 0;
    }
}
