using System.Text;
using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Game.Core.Language;
using Brambello.Game.Sandbox;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables;

/// <summary>The game's real tables: every cell reads, in every language.</summary>
public sealed class ContentTests : RealTablesTest
{
    private static IEnumerable<ArchiveEntry> Files(Archive archive) =>
        archive.Entries.Where(static entry => entry.Kind == AssetKind.Text && entry.Path.Contains("tables/"));

    private static IEnumerable<LanguageType> Languages => Enum.GetValues<LanguageType>().DistinctBy(LocailManager.Instance.TargetLanguageTypeToCountryCode);

    private static void Speak(LanguageType language) => LocailManager.Instance.ChangeLanguage(language, isSetPrefs: false);

    [Fact]
    public void Every_file_loads_without_a_complaint()
    {
        foreach (var language in Languages)
        {
            Speak(language);
            Load();
        }

        SandboxScenes.LoadTables();
        Assert.Empty(Log.Entries);
        Assert.Equal(Files(BuiltIn).Concat(Files(Bundle)).Select(static file => file.Path).Order(), FilesRead.Order());
    }

    [Fact]
    public void Every_column_is_a_field()
    {
        var records = typeof(GameTableManager).Assembly.GetTypes().Where(type => type.Namespace == typeof(GameTableManager).Namespace)
            .Select(type => string.Join(',', type.GetFields().Select(field => field.Name).Order())).ToHashSet();
        foreach (var archive in (Archive[])[BuiltIn, Bundle])
            foreach (var file in Files(archive))
            {
                string[] lines = Encoding.UTF8.GetString(archive.Read(file)).TrimStart('\ufeff').ReplaceLineEndings("\n").TrimEnd().Split('\n');
                Check(records.Contains(string.Join(',', lines[0].Split(',').Order())), $"{file.Path}: no record has these columns");
            }

        Assert.Empty(Faults);
    }

    [Fact]
    public void Texts_of_all_languages_hold_the_same_ids_and_placeholders()
    {
        Speak(LanguageType.English);
        Load();
        var english = Texts();
        foreach (var language in Languages)
        {
            Speak(language);
            Tables.LoadReourceLocailTable();
            Load();
            var texts = Texts();
            foreach (int id in english.Keys.Except(texts.Keys))
                Check(false, $"{language}: text {id} is missing");
            foreach (int id in texts.Keys.Except(english.Keys))
                Check(false, $"{language}: text {id} is not in English");
            foreach (var (id, text) in texts.IntersectBy(english.Keys, row => row.Key))
            {
                Check(text.Length > 0, $"{language}: text {id} is empty");
                for (int i = 0; i < 6; i++)
                    Check(text.Contains($"{{{i}}}") == english[id].Contains($"{{{i}}}"), $"{language}: text {id} and {{{i}}}");
            }
        }

        Assert.Empty(Faults);
    }

    private static SortedDictionary<int, string> Texts() => new(Rows<TextTable>().Select(row => (row.index, row.text))
        .Concat(Rows<ResourceTextTable>().Select(row => (row.index, row.text))).ToDictionary());
}
