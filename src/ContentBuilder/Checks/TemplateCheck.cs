using Brambello.Engine.Assets;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.ContentBuilder.Checks;

/// <summary>Builds every template below a hidden object, where all is looked up and bound but no component comes to life.</summary>
internal sealed class TemplateCheck
{
    private readonly SceneWorld world;
    private readonly TemplateSources sources;
    private readonly Problems problems;
    private readonly Node hidden;
    private readonly NameCheck names = new();
    private readonly ClipCheck clips;

    public TemplateCheck(SceneWorld world, TemplateSources sources, Problems problems)
    {
        (this.world, this.sources, this.problems) = (world, sources, problems);
        clips = new(sources, problems);
        hidden = world.AddRoot("hidden");
        hidden.Active = false;
    }

    public void Check(string themeFolder)
    {
        ReportFaultsOf(AssetKind.Animator);
        // Every template would complain that it lacks a broken animator.
        if (world.Assets.Names(AssetKind.Animator).Select(world.Animators.Find).ToList().Contains(null))
            return;

        ReportFaultsOf(AssetKind.Template);
        var templates = world.Assets.Names(AssetKind.Template).Where(static name => !TemplateLibrary.IsStyleSheet(name))
            .Select(world.Templates.Find).OfType<Template>().ToLookup(template => sources.Find(AssetKind.Template, template.Name) is not null);
        // A part is built within its users, which may fill in what it lacks.
        foreach (var written in templates[true].Where(template => !sources.IsPart(template.Name)))
            Build(written);
        ThemeCheck.Check(themeFolder, world.Templates, Build, problems);
        names.Report(world.Templates.Problem);
        clips.Report(world.Templates.Problem);

        // The lines of what was made of the themes are in no file, so it comes last.
        if (!problems.Any)
            foreach (var made in templates[false])
                world.Builder.Build(made, hidden);
    }

    private void ReportFaultsOf(AssetKind kind) =>
        world.Templates.Problem = (name, line, message) => problems.Add(sources.Find(kind, name)?.File ?? name, line, message);

    private void Build(Template template)
    {
        var built = world.Builder.Build(template, hidden);
        names.Look(built);
        clips.Look(built);
    }
}
