using Brambello.Engine.Animation;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Sound;
using Brambello.Engine.Templates;
using Brambello.Engine.Text;
using Brambello.Engine.Video;
using Brambello.Game.Assets;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Assets;

/// <summary>The content that the game comes with.</summary>
public sealed class PackedContentTests : IDisposable
{
    private readonly Run run = new Run().Enter();
    private readonly SceneWorld world = new();

    public void Dispose()
    {
        foreach (var archive in world.Assets.Archives)
            archive.Dispose();
        run.Dispose();
    }

    [Fact]
    public void Every_file_can_be_loaded_by_its_path()
    {
        var roots = Run.Of<FileRoots>();
        world.Assets.OpenBuiltIn(Archive.Open(roots.BuiltIn));
        foreach (string file in Directory.EnumerateFiles(roots.PackageAssets + "/assetbundles"))
            if (Path.GetFileName(file) is var name and not "version.txt")
                AssetBundleManager.Instance.LoadFileAssetBundle(name);

        var missing = from archive in world.Assets.Archives
                      from entry in archive.Entries
                      let path = entry.Path.Replace("assets/datas/", "")
                      where Load(entry.Kind, path, archive != world.Assets.BuiltIn) is null
                      select $"{archive.Name}: {entry.Path}";
        Assert.Empty(missing);
        Assert.True(world.Assets.Archives.Count > 3);
    }

    [Fact]
    public void Every_clip_that_a_tutorial_names_can_be_played()
    {
        AssetBundleManager.Instance.LoadFileAssetBundle("tables");
        GameTableManager.Instance.LoadTutorialTable();
        var clips = GameTableManager.Instance.FindTable<TutorialPageTable>()!.Where(static page => page.type == 1)
            .SelectMany(static page => page.fileName ?? []).ToList();
        Assert.NotEmpty(clips);
        foreach (string clip in clips)
            Assert.True(VideoClip.Open($"{Run.Of<FileRoots>().PackageAssets}/videoclips/{clip}") is { Length: > 0 }, clip);
    }

    private static object? Load(AssetKind kind, string path, bool bundle) => kind switch
    {
        AssetKind.Text or AssetKind.Settings => ResourcesManager.Load<byte[]>(path, bundle),
        AssetKind.Atlas => ResourcesManager.Load<Atlas>(path, bundle),
        AssetKind.Model => ResourcesManager.Load<Model>(path, bundle),
        AssetKind.Texture => ResourcesManager.Load<Texture>(path, bundle),
        AssetKind.Template => ResourcesManager.Load<Template>(path, bundle),
        AssetKind.Animator => ResourcesManager.Load<AnimatorAsset>(path, bundle),
        AssetKind.Sound => ResourcesManager.Load<Clip>(path, bundle),
        AssetKind.Video => ResourcesManager.Load<VideoClip>(path, bundle),
        AssetKind.Font => ResourcesManager.Load<Font>(path, bundle),
        _ => null,
    };
}
