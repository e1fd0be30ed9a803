/*
 * Checks a theme against the content folder: its models must be pictures in art/models, and the
 * rewards of its decorations must be possible to draw and have a picture. The constructor reads
 * the picture names and both tables once; Mistakes then yields what is wrong lazily, models first,
 * each with the element to blame. Files names the same inputs, so a new input belongs in both
 * places.
 */
using System.Xml.Linq;
using Brambello.ContentBuilder.Art;

namespace Brambello.ContentBuilder.Themes;

/// <summary>Finds what a theme names and the rest of the content lacks: models, rewards and their pictures.</summary>
internal sealed class ThemeReferences(string content)
{
    private readonly HashSet<string> models = [.. ModelFiles(content).SelectMany(static file => XElement.Load(file).Elements("picture")).SelectMany(NamesOf)];
    private readonly List<Dictionary<string, string>> gacha = Rows(Table(content, "gacha")), items = Rows(Table(content, "item"));

    /// <summary>All files that the result depends on.</summary>
    public static IEnumerable<string> Files(string content) =>
        [.. ModelFiles(content), Table(content, "gacha"), Table(content, "item"), .. FilesIn(RewardPictures(content))];

    public IEnumerable<ArtException> Mistakes(Theme theme)
    {
        foreach (var (source, model) in NamedModels(theme))
            if (!models.Contains(model))
                yield return new(source, $"no file in art/models has a picture '{model}'");
        foreach (var step in theme.Steps.OfType<Decoration>())
            if (RewardMistake(step.Gacha) is { } mistake)
                yield return new(step.Source, mistake);
    }

    /// <summary>
    /// Shore and toy names come from the methods that also write the templates, so the check
    /// follows any change of naming there.
    /// </summary>
    private static IEnumerable<(XElement Source, string Model)> NamedModels(Theme theme) =>
    [
        .. theme.Source.Descendants("model").Select(static model => (model, model.Attribute("image")?.Value ?? "")),
        .. theme.Grounds.Select(static ground => (ground.Source, ThemeTemplates.ShoreOf(ground))),
        .. theme.Steps.OfType<Animal>().Select(static animal => (animal.Source, ThemeTemplates.ToyOf(animal))),
        .. theme.Steps.OfType<Animal>().Select(static animal => (animal.Source, $"toy_food_{animal.Eats}")),
    ];

    /// <summary>
    /// Stops at the first mistake of the group; null means that none was found.
    /// </summary>
    private string? RewardMistake(int group)
    {
        // A row counts only with a whole probability of at least 1, so "0", "0.5" and an empty
        // cell drop out.
        var rewards = gacha.FindAll(row => row["type"] == $"{group}" && int.TryParse(row["probability"], out int weight) && weight >= 1);
        if (rewards.Count == 0)
            return $"gacha.csv has nothing to draw in the group {group}";

        foreach (var reward in rewards)
        {
            // A missing item is the draw's mistake, and told with the tables.
            if (items.Find(item => item["index"] == reward["itemId"]) is not { } item)
            {
                continue;
            }

            string icon = item["icon"];
            if (!File.Exists(Path.Combine(RewardPictures(content), $"{icon}.xml")))
                return $"the reward {reward["itemId"]} has no picture art/images/map/{icon}.xml";
        }

        return null;
    }

    /// <summary>
    /// Without "each" the "-" stands in as a single word, so a plain name comes out once. With name
    /// "toy_{each}" and each "cat:3 dog" the result is toy_cat and toy_dog, as a word counts only
    /// up to its colon.
    /// </summary>
    private static IEnumerable<string> NamesOf(XElement picture) => (picture.Attribute("each")?.Value ?? "-")
        .Split(' ', StringSplitOptions.RemoveEmptyEntries)
        .Select(word => picture.Attribute("name")?.Value.Replace("{each}", word.Split(':')[0]) ?? "");

    /// <summary>Neither of the two tables has a comma inside a cell.</summary>
    private static List<Dictionary<string, string>> Rows(string table)
    {
        string[][] lines = [.. File.ReadLines(table).Where(static line => line.Length > 0).Select(static line => line.Split(','))];
        // The first line that isn't empty gives the keys. Zip stops at the shorter side, so a row
        // with too few cells lacks its last keys, and reading one of them throws.
        return [.. lines.Skip(1).Select(cells => lines[0].Zip(cells).ToDictionary())];
    }

    private static IEnumerable<string> ModelFiles(string content) => FilesIn(Path.Combine(content, "art/models"));

    private static string RewardPictures(string content) => Path.Combine(content, "art/images/map");

    private static string Table(string content, string name) => Path.Combine(content, $"tables/{name}.csv");

    private static IEnumerable<string> FilesIn(string folder) => Directory.EnumerateFiles(folder, "*.xml").Order(StringComparer.Ordinal);
}
