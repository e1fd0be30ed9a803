using System.Collections;
using Brambello.Game.Core.Language;

namespace Brambello.Game.Tables;

public sealed partial class GameTableManager
{
    /// <summary>Texts from this id on are built into the game.</summary>
    public const int FirstSystemText = 100000000;

    private static string LanguageCode => LocailManager.Instance.LanguageTypeToCountryCode();

    /// <summary>Returns the text in the player's language, empty when there is none.</summary>
    public static string GetText(int index) => index >= FirstSystemText
        ? Instance.FindData<ResourceTextTable>(index, out var built) ? built.text : ""
        : Instance.FindData<TextTable>(index, out var text) ? text.text : "";

    public void LoadBuiltInTextTable() => AddTableFromResources<ResourceTextTable>($"text_system_{LanguageCode}.csv");

    /// <summary>Loads the built-in texts of a language that the player has just chosen. The others come with the next patch.</summary>
    public void LoadReourceLocailTable()
    {
        ClearTextTable<ResourceTextTable>();
        LoadBuiltInTextTable();
    }

    public IEnumerable LoadLocailTable()
    {
        string code = LanguageCode;
        foreach (object? frame in AddTableSync<ResourceFontTable>("font.csv"))
            yield return frame;
        foreach (object? frame in AddTableSync<TextTable>($"text_{code}.csv"))
            yield return frame;
        foreach (object? frame in AddTableSync<TextTable>($"text_server_{code}.csv"))
            yield return frame;
        yield return null;
    }

    public void LoadLocalilFontTable() => AddTable<ResourceFontTable>("font.csv");

    /// <summary>Whether a name holds a banned word, in whatever case.</summary>
    public bool ContainsFilter(string sentence, out string word)
    {
        foreach (FilterTable row in Rows<FilterTable>())
        {
            if (row.text.Length == 0 || !sentence.Trim().Contains(row.text, StringComparison.OrdinalIgnoreCase))
                continue;
            word = row.text;
            return true;
        }

        word = "";
        return false;
    }

    /// <summary>Hides banned words, as they are spelled in the table.</summary>
    public string ChangeFilter(string sentence, char mask)
    {
        foreach (FilterTable row in Rows<FilterTable>())
            if (row.text.Length > 0)
                sentence = sentence.Replace(row.text, new string(mask, row.text.Length));
        return sentence;
    }

    public static bool CheckingSpecialText(string text) => text.Contains('\u3000');

    public static bool CheckingEmoji(string text) => text.Any(char.IsSurrogate);
}
