using BenchmarkDotNet.Attributes;
using Brambello.Engine.Assets;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Assets;

namespace Brambello.Bench;

/// <summary>The packaged archives as they are, and a packaged window under a hundred names.</summary>
[InProcess, MemoryDiagnoser]
public class AssetBench
{
    private const string Window = "ui/templates/fades/UIWindowLoading";
    private const int Templates = 100;

    private readonly string folder = Directory.CreateTempSubdirectory("bench").FullName;
    private string content = "";
    private string[] archives = [];

    [GlobalSetup]
    public void FindContent()
    {
        content = ContentFiles.FindFolder();
        archives = [.. Directory.EnumerateFiles(content + "/assetbundles").Select(Path.GetFileName).OfType<string>().Where(name => name != "version.txt")];

        using var resources = Archive.Open(content + "/resources");
        var copies = new ArchiveWriter();
        for (int i = 0; i < Templates; i++)
            copies.Add($"assets/datas/{i}.prefab", AssetKind.Template, resources.LoadBytes(Window, AssetKind.Template));
        Directory.CreateDirectory(folder + "/assetbundles");
        copies.Save(folder + "/assetbundles/copies");
    }

    [GlobalCleanup]
    public void Clean() => Directory.Delete(folder, recursive: true);

    [Benchmark]
    public int OpenAll()
    {
        using var run = new Run().Enter();
        Run.Set(new FileRoots { PackageAssets = content });
        var world = new SceneWorld();
        world.Assets.OpenBuiltIn(Archive.Open(content + "/resources"));
        foreach (string archive in archives)
            AssetBundleManager.Instance.LoadFileAssetBundle(archive);
        return Close(world);
    }

    [Benchmark]
    public int LoadTemplates()
    {
        using var run = new Run().Enter();
        Run.Set(new FileRoots { PackageAssets = folder });
        var world = new SceneWorld();
        AssetBundleManager.Instance.LoadFileAssetBundle("copies");
        int loaded = 0;
        for (int i = 0; i < Templates; i++)
            loaded += ResourcesManager.LoadCache<Template>($"{i}.prefab", true) is null ? 0 : 1;
        Close(world);
        return loaded == Templates ? loaded : throw new InvalidOperationException($"Only {loaded} templates were there.");
    }

    private static int Close(SceneWorld world)
    {
        foreach (var archive in world.Assets.Archives)
            archive.Dispose();
        return world.Assets.Archives.Count;
    }
}
