using System.Text;
using System.Xml;
using System.Xml.Linq;
using Brambello.ContentBuilder.Art;
using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;

namespace Brambello.ContentBuilder.Themes;

/// <summary>Makes the model, the animals' templates and the table rows of each file in "themes", so that these can't drift apart.</summary>
/// <param name="content">The content folder.</param>
public sealed class ThemeBuilder(string content)
{
    private readonly SourceFile[] files = [.. SourceFile.Find(Path.Combine(content, "themes"), ".xml")];

    /// <summary>Each theme makes its templates; the tables have the rows of all.</summary>
    /// <param name="artInputs">What all pictures depend on.</param>
    public IEnumerable<Job> Jobs(IEnumerable<string> artInputs)
    {
        if (files.Length == 0)
            yield break;

        foreach (var file in files)
            yield return new(file, BuildTemplates) { OtherInputs = [.. artInputs, .. GroundArt(file)] };
        yield return new(files[0], BuildTables) { OtherInputs = [.. files.Select(static file => file.File), .. ThemeReferences.Files(content)] };
    }

    public void BuildTemplates(SourceFile source, Output output, Problems problems)
    {
        if (Read(source, problems) is not { } theme)
            return;

        var pictures = GroundArt(source).SelectMany(file => ArtAtlas.Draw(file, problems)).ToList();
        var lands = new List<Land>();
        foreach (var ground in theme.Grounds)
        {
            if (pictures.Find(picture => picture.Name == ground.Image) is { } picture)
                lands.Add(new(ground, new Silhouette(picture.Bitmap)));
            else
                Report(problems, new ArtException(ground.Source, $"art/models/{theme.Name}.xml has no picture '{ground.Image}'"));
        }

        Report(problems, lands.SelectMany(static land => land.Mistakes()));

        Add(theme.TemplatePath, ThemeTemplates.Model(theme, lands));
        foreach (var animal in theme.Steps.OfType<Animal>())
        {
            Add($"characters/{theme.TemplateOf(animal)}", ThemeTemplates.Animal(animal));
            Add($"characters/{theme.PreviewOf(animal)}", ThemeTemplates.AnimalPreview(animal));
        }

        void Add(string path, XElement template) => output.Add($"{path}.prefab", builtIn: true, AssetKind.Template, Encoding.UTF8.GetBytes($"{template}"));
    }

    public void BuildTables(SourceFile source, Output output, Problems problems)
    {
        List<Theme> themes = [.. files.Select(file => Read(file, problems)).OfType<Theme>().OrderBy(static theme => theme.Id)];
        try
        {
            Report(problems, themes.SelectMany(new ThemeReferences(content).Mistakes));
        }
        catch (XmlException error)
        {
            // One of the art files, and not the theme.
            problems.Add(new Uri(error.SourceUri!).LocalPath, error.LineNumber, error.Message);
        }

        foreach (var (before, theme) in themes.Zip(themes.Skip(1)))
        {
            if (theme.Id == before.Id)
                Report(problems, new ArtException(theme.Source, $"the id {theme.Id} is used twice: {before.Name} has it too"));
            else if (theme.Grounds[0].Stage < before.Steps.Last().Stage)
                Report(problems, new ArtException(theme.Grounds[0].Source, $"this stage comes before the last one of {before.Name}"));
        }

        foreach (var (name, text) in ThemeTables.Of(themes))
            output.Add($"tables/{name}.csv", builtIn: false, AssetKind.Text, Encoding.UTF8.GetBytes(text));
    }

    /// <summary>The description of a theme's grounds, if it has one yet.</summary>
    private IEnumerable<string> GroundArt(SourceFile theme) => new[] { Path.Combine(content, $"art/models/{theme.Path}.xml") }.Where(File.Exists);

    private static Theme? Read(SourceFile source, Problems problems)
    {
        try
        {
            return ThemeReader.Read(source.File, source.Path);
        }
        catch (XmlException error)
        {
            problems.Add(source.File, error.LineNumber, error.Message);
        }
        catch (ArtException mistake)
        {
            Report(problems, mistake);
        }

        return null;
    }

    private static void Report(Problems problems, params IEnumerable<ArtException> mistakes)
    {
        foreach (var mistake in mistakes)
            problems.Add(mistake.File, mistake.Line, mistake.Message);
    }
}
