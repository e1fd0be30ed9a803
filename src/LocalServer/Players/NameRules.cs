using System.Globalization;
using System.Text;

namespace Brambello.LocalServer.Players;

/// <summary>What holds for every name that others read, of a player or a guild.</summary>
internal static class NameRules
{
    /// <summary>Fillers, blanks and variation selectors. By their category they are letters, marks or symbols.</summary>
    private static readonly (int First, int Last)[] emptyCharacters =
    [
        (0x034f, 0x034f), (0x115f, 0x1160), (0x17b4, 0x17b5), (0x180b, 0x180f), (0x2800, 0x2800), (0x3164, 0x3164), (0xfe00, 0xfe0f), (0xffa0, 0xffa0),
        (0xe0100, 0xe01ef),
    ];

    /// <summary>With a character that shows nothing a name could pass for another's, and with a direction mark it would turn the text around it.</summary>
    public static bool ShowsWhole(string name) => name.EnumerateRunes().All(IsShown);

    private static bool IsShown(Rune character) =>
        Rune.GetUnicodeCategory(character) is not (UnicodeCategory.Control or UnicodeCategory.Format
            or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator)
        && !Array.Exists(emptyCharacters, range => range.First <= character.Value && character.Value <= range.Last);
}
