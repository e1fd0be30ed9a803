using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Core;
using Brambello.Game.Flow;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Playing;

/// <summary>The packed content in a game without a window, for the present thread.</summary>
internal sealed class PackedGame : IDisposable
{
    private readonly Run run = new Run().Enter();
    private readonly List<Archive> archives = [];

    public PackedGame(string packedFolder)
    {
        SceneWorld = new();
        foreach (string file in Directory.EnumerateFiles(Path.Combine(packedFolder, "assetbundles")).Append(Path.Combine(packedFolder, "resources")))
        {
            if (Path.GetExtension(file) != "")
                continue;
            archives.Add(Archive.Open(file));
            SceneWorld.Assets.Open(archives[^1]);
        }

        TemplateElements.AddTo(SceneWorld.Builder);
        Run.Of<TextAssets>().FromArchives = path => SceneWorld.Assets.Bytes(AssetKind.Text, Path.GetFileNameWithoutExtension(path));
        foreach (object? _ in GameTableManager.Instance.LoadPuzzleTable())
        {
        }

        foreach (object? _ in GameTableManager.Instance.LoadStageTable())
        {
        }

        GameTableManager.Instance.LoadConfigurationTableFromBundle();
        SceneWorld.AddRoot("camera").Add<Camera>();
    }

    public SceneWorld SceneWorld { get; }

    public void Dispose()
    {
        run.Dispose();
        foreach (var archive in archives)
            archive.Dispose();
    }
}
