using System.Text.Json;
using Brambello.ContentBuilder.Art;
using Brambello.ContentBuilder.Packing;
using Brambello.ContentBuilder.Sounds;
using Brambello.ContentBuilder.Stages;
using Brambello.ContentBuilder.Tables;
using Brambello.ContentBuilder.Themes;
using Brambello.Engine.Assets;

namespace Brambello.ContentBuilder;

/// <summary>The content folder, and what is made of each kind of file in it.</summary>
public sealed class Content(string folder)
{
    public string Version
    {
        get
        {
            using var package = JsonDocument.Parse(File.ReadAllBytes(PathOf("package.json")));
            return package.RootElement.GetProperty("version").GetString()!;
        }
    }

    /// <summary>Slow ones first, so that all cores have work until the end.</summary>
    public IReadOnlyList<Job> Jobs()
    {
        string[] packages = [PathOf("package-lock.json")];

        return
        [
            .. Atlases(packages),
            .. Each("sounds", ".txt", SoundBuilder.Build),
            .. Each("fonts", ".txt", new FontBuilder(PathOf("node_modules")).Build, packages),
            .. Each("templates", ".xml", TemplatePacker.Build),
            .. Each("settings", ".json", BuildSettings),
            .. Each("tables", ".csv", TableBuilder.Build),
            .. Each("server", ".csv", TableBuilder.BuildForServer),
            .. Each("server", ".txt", PageBuilder.Build),
            .. Texts(),
            .. Stages(),
            .. new ThemeBuilder(folder).Jobs([.. packages, .. SourceFile.Find(PathOf("art/shared"), ".xml").Select(static source => source.File)]),
        ];
    }

    private string PathOf(string name) => Path.Combine(folder, name);

    private IEnumerable<Job> Each(string kind, string extension, Build build, params string[] otherInputs) =>
        SourceFile.Find(PathOf(kind), extension).Select(source => new Job(source, build) { OtherInputs = otherInputs });

    /// <summary>
    /// All pictures share the descriptions in the folder "shared". Those in "clips" are films, in "models" models,
    /// in "banners" files for the server, in other folders textures.
    /// </summary>
    private IEnumerable<Job> Atlases(string[] packages)
    {
        var files = SourceFile.Find(PathOf("art"), ".xml").ToLookup(source => source.Path.StartsWith("shared/", StringComparison.Ordinal));
        string[] inputs = [.. packages, .. files[true].Select(source => source.File)];
        return files[false].Select(source => new Job(source, BuilderOf(source)) { OtherInputs = inputs });

        static Build BuilderOf(SourceFile source) => source.Path.Split('/') switch
        {
            [_] => AtlasBuilder.Build,
            ["clips", ..] => FilmBuilder.Build,
            ["banners", ..] => BannerBuilder.Build,
            ["models", ..] => ModelBuilder.Build,
            _ => TextureBuilder.Build,
        };
    }

    /// <summary>Each stage makes its levels; the tables have a row of every stage.</summary>
    private IEnumerable<Job> Stages()
    {
        var files = SourceFile.Find(PathOf("stages"), ".txt").ToLookup(static source => source.Path == "common");
        if (files[true].FirstOrDefault() is not { } common)
            return [];

        SourceFile[] stages = [.. files[false]];
        string[] tables = [.. ((string[])["block", "block_match", "block_mix_hint", "block_explode_range"]).Select(name => PathOf($"tables/{name}.csv"))];
        var builder = new StageBuilder(common.File, stages, PathOf("tables"));
        return stages.Select(stage => new Job(stage, builder.BuildLevels) { OtherInputs = [common.File, .. tables] })
            .Append(new Job(common, builder.BuildTables)
            {
                OtherInputs = [.. tables, .. stages.Select(static stage => stage.File), PlayedStages.Beside(common.File)],
            });
    }

    /// <summary>The text tables are made of the files of all features together.</summary>
    private IEnumerable<Job> Texts()
    {
        SourceFile[] features = [.. SourceFile.Find(PathOf("texts"), ".csv")];
        if (features.Length == 0)
            return [];
        return [new Job(features[0], new TextBuilder(features).Build) { OtherInputs = [.. features.Select(static feature => feature.File)] }];
    }

    /// <summary>Settings are always built in.</summary>
    private static void BuildSettings(SourceFile source, Output output, Problems problems)
    {
        byte[] json = File.ReadAllBytes(source.File);
        try
        {
            JsonDocument.Parse(json).Dispose();
            output.Add(source.Path + ".json", builtIn: true, AssetKind.Settings, json);
        }
        catch (JsonException error)
        {
            problems.Add(source.File, (int)(error.LineNumber ?? -1) + 1, error.Message);
        }
    }
}
