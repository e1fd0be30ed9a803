using System.Text.RegularExpressions;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Languages;

/// <summary>All texts of the language that is loaded.</summary>
internal static partial class TextCatalogue
{
    public static IEnumerable<(int Id, string Text)> All =>
        Rows<TextTable>().Select(static row => (row.index, row.text)).Concat(Rows<ResourceTextTable>().Select(static row => (row.index, row.text)));

    public static IEnumerable<T> Rows<T>() => GameTableManager.Instance.FindTable<T>()!;

    /// <summary>The text with a number of two digits in each of its places.</summary>
    public static string Filled(string text) => Placeholder().Replace(text, "28");

    /// <inheritdoc cref="Filled(string)"/>
    public static string Filled(int id) => Filled(GameTableManager.GetText(id));

    /// <summary>Where a text stands in another one, with numbers in its places.</summary>
    public static Range? Find(string text, string shown)
    {
        if (!text.Contains('{'))
            return shown.IndexOf(text, StringComparison.Ordinal) is >= 0 and var start ? start..(start + text.Length) : null;

        string[] pieces = Placeholder().Split(text);
        if (!pieces.All(shown.Contains))
            return null;
        var match = Regex.Match(shown, string.Join(@"\d+", pieces.Select(Regex.Escape)));
        return match.Success ? match.Index..(match.Index + match.Length) : null;
    }

    /// <summary>The ids of the texts from which this one may have been made.</summary>
    public static IEnumerable<int> IdsOf(string shown)
    {
        var sources = All.Select(text => (text.Id, Pieces: Placeholder().Split(text.Text)))
            .Where(text => text.Pieces.All(shown.Contains) && text.Pieces.Any(static piece => piece.Length > 0))
            .ToLookup(static text => text.Pieces.Sum(static piece => piece.Length), static text => text.Id);
        return sources.MaxBy(static source => source.Key) ?? Enumerable.Empty<int>();
    }

    [GeneratedRegex(@"\{\d[^}]*\}")]
    private static partial Regex Placeholder();
}
