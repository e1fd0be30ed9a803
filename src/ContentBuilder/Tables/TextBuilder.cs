using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;
using Brambello.Game.Core.Language;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Tables;

/// <summary>Writes the game's text tables, three for each language, from the features' files, which hold all languages of an id in one row.</summary>
public sealed class TextBuilder(IReadOnlyList<SourceFile> features)
{
    private const string English = "en";

    /// <summary>The file of the words for the server's replies, which the game keeps in tables of their own.</summary>
    private const string ServerFeature = "server";

    private sealed record Entry(SourceFile Source, int Line, Dictionary<string, string> Words);

    public void Build(SourceFile source, Output output, Problems problems)
    {
        var texts = new SortedDictionary<int, Entry>();
        foreach (var feature in features)
            Read(feature, texts, problems);

        var tables = texts.ToLookup(static text => TableOf(text.Key, text.Value));
        foreach (string language in LocailManager.CountryCodes)
        {
            foreach (string table in (string[])["text", "text_server", "text_system"])
                output.Add($"tables/{table}_{language}.csv", builtIn: table == "text_system", AssetKind.Text, Write(tables[table], language));
        }
    }

    private static string TableOf(int id, Entry entry) =>
        id >= GameTableManager.FirstSystemText ? "text_system" : entry.Source.Path == ServerFeature ? "text_server" : "text";

    private static void Read(SourceFile feature, SortedDictionary<int, Entry> texts, Problems problems)
    {
        var sheet = Sheet.Read(feature.File, problems);
        if (sheet.Columns is not ["id", English, .. var others] || others.Except(LocailManager.CountryCodes).Any() || others.Distinct().Count() < others.Length)
        {
            problems.Add(feature.File, 1, $"the columns are id, en and any of {string.Join(", ", LocailManager.CountryCodes.Except([English]))}");
            return;
        }

        foreach (var row in sheet.Rows)
        {
            var words = sheet.Columns.Zip(row.Cells).Skip(1).Where(static cell => cell.Second.Length > 0).ToDictionary();
            if (!int.TryParse(row.Cells[0], NumberStyles.None, CultureInfo.InvariantCulture, out int id) || id == 0)
                problems.Add(feature.File, row.Line, $"\"{row.Cells[0]}\" is no text id");
            else if (!words.ContainsKey(English))
                problems.Add(feature.File, row.Line, $"text {id} needs its English words");
            else if (sheet.Columns.Skip(1).FirstOrDefault(language => !words.ContainsKey(language)) is { } missing)
                problems.Add(feature.File, row.Line, $"text {id} is missing in {missing}");
            else if (words.Keys.FirstOrDefault(language => !Placeholders(words[language]).SetEquals(Placeholders(words[English]))) is { } differing)
                problems.Add(feature.File, row.Line, $"text {id} has other placeholders in {differing} than in English");
            else if (!texts.TryAdd(id, new(feature, row.Line, words)))
                problems.Add(feature.File, row.Line, $"text {id} stands in {Path.GetFileName(texts[id].Source.File)}, line {texts[id].Line}, already");

            if (words.Values.Any(static text => text.Contains('"') || (text.Contains('|') && text.Contains(','))))
                problems.Add(feature.File, row.Line, "the game can't read a straight double quote, nor a bar beside a comma; quote with “ and ”");
        }
    }

    private static HashSet<string> Placeholders(string text) => [.. Regex.Matches(text, @"\{\d[:}]").Select(static match => match.Value)];

    private static byte[] Write(IEnumerable<KeyValuePair<int, Entry>> texts, string language)
    {
        var table = new StringBuilder("index,text\n");
        foreach (var (id, entry) in texts)
        {
            string text = entry.Words.GetValueOrDefault(language) ?? entry.Words[English];
            table.Append(id).Append(',').Append(text.Contains(',') ? $"\"{text}\"" : text).Append('\n');
        }

        return Encoding.UTF8.GetBytes(table.ToString());
    }
}
