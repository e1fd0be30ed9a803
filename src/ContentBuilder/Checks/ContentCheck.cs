using Brambello.ContentBuilder.Packing;
using Brambello.ContentBuilder.Stages;
using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Core;
using Brambello.Game.Flow;
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Checks;

/// <summary>Lets the game itself read the packed content, and tells what it complains of by the source's file and line.</summary>
public sealed class ContentCheck(string contentFolder)
{
    /// <summary>Templates name the game's classes, so other code calls for another check.</summary>
    public static string Stamp { get; } =
        string.Join(' ', ((Type[])[typeof(ContentCheck), typeof(TemplateElements), typeof(SceneWorld)]).Select(static type => type.Module.ModuleVersionId));

    public void Check(string packedFolder, Problems problems)
    {
        using var run = new Run().Enter();
        var world = new SceneWorld();
        var builtIn = Archive.Open(Path.Combine(packedFolder, Output.BuiltInFile));
        world.Assets.OpenBuiltIn(builtIn);
        foreach (string file in Directory.EnumerateFiles(Path.Combine(packedFolder, Output.ArchiveFolder)).Where(static file => !Path.HasExtension(file)))
            world.Assets.Open(Archive.Open(file));

        try
        {
            Run.Of<TextAssets>().BuiltIn = path => builtIn.LoadBytes(Path.ChangeExtension(path, null), AssetKind.Text);
            Run.Of<TextAssets>().FromArchives = path => world.Assets.Archives
                .Select(archive => archive.LoadBytes("assets/datas/" + path, AssetKind.Text)).FirstOrDefault(static bytes => bytes is not null);
            TemplateElements.AddTo(world.Builder);

            var tables = new TableCheck(Path.Combine(contentFolder, "tables"), problems);
            tables.CheckCells();
            tables.CheckDiceBoard();
            CheckLevels(problems);
            var columns = new ColumnCheck(world.Assets, problems);
            columns.Check(Path.Combine(contentFolder, "tables"));
            columns.Check(Path.Combine(contentFolder, "server"));
            SettingsCheck.Check<GameConfiguration>(Path.Combine(contentFolder, "settings/game_conf.json"), problems);
            SettingsCheck.Check<PuzzleConfiguration>(Path.Combine(contentFolder, "settings/puzzle_conf.json"), problems);
            new LetterCheck(contentFolder, world.Assets, problems).Check();
            CheckTemplates(world, problems);
            tables.CheckWindows(world);
            tables.CheckWidgetSwitches();

            if (!File.Exists(Path.Combine(packedFolder, Output.ServerFile)))
                return;
            using var server = Archive.Open(Path.Combine(packedFolder, Output.ServerFile));
            new ServerCheck(contentFolder, server, problems).Check(tables);
        }
        finally
        {
            foreach (var archive in world.Assets.Archives)
                archive.Dispose();
        }
    }

    private void CheckLevels(Problems problems)
    {
        foreach (var stage in GameTableManager.Instance.FindTable<StageMapTable>() ?? Enumerable.Empty<StageMapTable>())
            foreach (int level in stage.mapId ?? [])
                if (LevelFile.Load(level) is null)
                    problems.Add(Path.Combine(contentFolder, $"stages/{stage.index - Stage.FirstRow:000}.txt"), 0, Log.Entries.Last().Text);
    }

    private void CheckTemplates(SceneWorld world, Problems problems)
    {
        var sources = new TemplateSources(Path.Combine(contentFolder, "templates"));
        foreach (var (file, root) in sources.Roots)
            foreach (var animator in root.DescendantsAndSelf("animator"))
                SwitchCheck.Check(animator, file, problems);
        TemplateIdCheck.Check(sources, problems);
        new TemplateCheck(world, sources, problems).Check(Path.Combine(contentFolder, "themes"));
    }
}
