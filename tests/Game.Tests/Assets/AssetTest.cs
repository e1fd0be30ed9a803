using System.Diagnostics;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Sound;
using Brambello.Game.Assets;

namespace Brambello.Game.Tests.Assets;

/// <summary>A run whose package and data lie in a folder of their own, with archives that the test writes.</summary>
public abstract class AssetTest : IDisposable
{
    private Run run = null!;

    protected AssetTest() => Begin();

    protected string Folder { get; } = Directory.CreateTempSubdirectory("brambello").FullName;
    protected string Package => Folder + "/package";
    protected string Data => Folder + "/data";
    protected SceneWorld SceneWorld { get; private set; } = null!;

    protected static IEnumerable<string> Errors => Log.Entries.Where(static e => e.Level == LogLevel.Error).Select(static e => e.Text);

    protected static AssetBundleManager Bundles => AssetBundleManager.Instance;

    /// <summary>Writes an archive in the package, with files of the given texts.</summary>
    protected void Pack(string name, params ReadOnlySpan<(string Path, string Text)> files) => Write($"{Package}/assetbundles/{name}", "assets/datas/", files);

    /// <summary>The resources that are built into the game.</summary>
    protected void OpenBuiltIn(params ReadOnlySpan<(string Path, string Text)> files)
    {
        Write(Package + "/resources", "", files);
        SceneWorld.Assets.OpenBuiltIn(Archive.Open(Package + "/resources"));
    }

    protected static void Write(string file, string root, ReadOnlySpan<(string Path, string Text)> files)
    {
        var archive = new ArchiveWriter();
        foreach (var (path, text) in files)
        {
            var (kind, bytes) = text switch
            {
                "picture" => (AssetKind.Texture, Picture("whole")),
                ['p', 'i', 'c', 't', 'u', 'r', 'e', 's', ' ', .. var names] => (AssetKind.Atlas, Picture(names.Split(' '))),
                ['s', 'o', 'u', 'n', 'd', ' ', .. var seconds] =>
                    (AssetKind.Sound, Adpcm.Pack(100, 1, new short[(int)(100 * float.Parse(seconds, CultureInfo.InvariantCulture))])),
                ['<', ..] => (AssetKind.Template, Encoding.UTF8.GetBytes(text)),
                _ => (AssetKind.Text, Encoding.UTF8.GetBytes(text)),
            };
            archive.Add(root + path, kind, bytes);
        }

        archive.Save(file);
    }

    protected void Seconds(double seconds)
    {
        for (int i = 0; i < Math.Round(seconds * 60); i++)
            SceneWorld.Frame(1 / 60.0);
    }

    /// <summary>Plays frames until it holds. What other threads do takes real time, and a lot of it on a busy machine.</summary>
    protected void Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        var waited = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(waited.Elapsed.TotalMinutes < 1, $"It did not happen within a minute: {what}");
            SceneWorld.Frame(1 / 60.0);
            Thread.Sleep(1);
        }
    }

    /// <summary>Starts the game again on the same machine.</summary>
    protected void Restart()
    {
        End();
        Begin();
    }

    public virtual void Dispose()
    {
        End();
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    private void Begin()
    {
        run = new Run().Enter();
        Run.Set<TimeProvider>(new SetClock());
        Run.Set(new FileRoots { PackageAssets = Package, Persistent = Data });
        SceneWorld = new();
    }

    private void End()
    {
        foreach (var archive in SceneWorld.Assets.Archives)
            archive.Dispose();
        run.Dispose();
    }

    private static byte[] Picture(params string[] names)
    {
        var page = new Texture("page", 1, 1, static use => use([1, 2, 3, 4]));
        var file = new MemoryStream();
        AtlasFile.Write(file, new Atlas("page", page, [.. names.Select(name => new Sprite(name, page, 0, 0, 1, 1))]));
        return file.ToArray();
    }
}
