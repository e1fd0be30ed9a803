using System.Text;
using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Account;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Flow;
using Brambello.Game.Tests.Net;
using Brambello.LocalServer;
using Brambello.LocalServer.Storage;
using Brambello.LocalServer.Web;

namespace Brambello.Game.Tests.Assets;

public sealed class PatchTests : AssetTest
{
    /// <summary>The offset at which the contents of an archive begin.</summary>
    private const int FirstContent = 12;

    private sealed class Player : Component;

    private readonly Store store = new(Store.InMemory);
    private readonly LoopbackPort port = new();
    private readonly WebHost server;

    public PatchTests()
    {
        server = new(new GameServer(store, TestServer.Content(Online), new SetClock()), port);
        Publish(Package, "1.2.3", ("tables", "old"), ("fonts", "old"), ("boards", "old"));
        PublishClips(Package, "1.0.0", 1, ("intro", "first"), ("outro", "first"));
        PublishClips(Online, "1.0.0", 1);
    }

    private string Online => Folder + "/online";

    public override void Dispose()
    {
        server.Dispose();
        port.Dispose();
        store.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_patch_downloads_what_changed_and_the_next_start_needs_no_server()
    {
        Publish(Online, "1.2.4", ("tables", "old"), ("fonts", "old"), ("boards", "new"), ("events", "new"));
        PublishClips(Online, "1.0.1", 2, ("outro", "second"), ("more clips#", "second"));
        File.Delete(Online + "/assetbundles/tables");

        LogIn();
        Assert.Equal(0, Patch());

        Assert.Equal("old old new new", Texts("tables", "fonts", "boards", "events"));
        Assert.Equal("first second second", Clips("intro", "outro", "more clips#"));
        Assert.Equal(Size("boards") + Size("events") + 12, Downloaded);
        Assert.Contains("================== [outro][0]", Log.Entries.Select(static entry => entry.Text));

        Restart();
        Assert.Equal(0, Patch());
        Assert.Equal("old old new new", Texts("tables", "fonts", "boards", "events"));
        Assert.Equal("first second second", Clips("intro", "outro", "more clips#"));
        Assert.Equal(0ul, Downloaded);
    }

    [Fact]
    public void Offline_an_incomplete_patch_leaves_the_package_in_use_and_online_it_goes_on_where_it_was()
    {
        Publish(Online, "1.2.4", ("tables", "old"), ("boards", "new"), ("events", "new"));
        LogIn();
        Patch();
        Directory.Delete(Folder + "/data/caches/1.2.4/" + HashOf("events"), recursive: true);

        Restart();
        Assert.Equal(0, Patch());
        Assert.Equal("old old old -", Texts("tables", "fonts", "boards", "events"));

        File.Delete(Online + "/assetbundles/boards");
        Restart();
        LogIn();
        Assert.Equal(0, Patch());
        Assert.Equal("old old new new", Texts("tables", "fonts", "boards", "events"));
        Assert.Equal(Size("events"), Downloaded);
    }

    [Fact]
    public void Archives_that_a_new_version_did_not_change_come_from_the_old_ones_folder()
    {
        Publish(Online, "1.2.4", ("boards", "new"));
        LogIn();
        Patch();
        Publish(Online, "1.2.5", ("boards", "new"), ("events", "new"));
        File.Delete(Online + "/assetbundles/boards");

        Restart();
        LogIn();
        Assert.Equal(0, Patch());
        Assert.Equal("new new", Texts("boards", "events"));

        Restart();
        Assert.Equal(0, Patch());
        Assert.Equal("new new", Texts("boards", "events"));
    }

    [Fact]
    public void A_broken_download_is_fetched_again()
    {
        Publish(Online, "1.2.4", ("boards", "new"));
        PublishClips(Online, "1.0.1", 2, ("outro", "second"));
        byte[] whole = File.ReadAllBytes(Online + "/assetbundles/boards");
        File.WriteAllBytes(Online + "/assetbundles/boards", whole[..^1]);
        File.WriteAllText(Online + "/videoclips/outro", "secund");

        LogIn();
        var patch = Begin();
        Until(() => Log.Entries.Any(static e => e.Text.Contains("not the one that was announced")));
        File.WriteAllBytes(Online + "/assetbundles/boards", whole);
        Until(() => Directory.Exists(Data + "/caches/1.2.4/" + HashOf("boards")) && File.Exists(Data + "/caches/1.2.4/" + HashOf("boards") + "/boards"));
        File.WriteAllText(Online + "/videoclips/outro", "second");
        Until(() => patch.Ended);

        Assert.Equal("new", Texts("boards"));
        Assert.Equal("second", Clips("outro"));
    }

    [Fact]
    public void Content_that_goes_out_during_a_patch_is_taken_by_the_retry()
    {
        Publish(Online, "1.2.4", ("boards", "new"));
        PublishClips(Online, "1.0.1", 2, ("outro", "second"));
        File.WriteAllText(Online + "/assetbundles/boards", "newer");
        LogIn();
        var patch = Begin();
        Until(() => Log.Entries.Any(static e => e.Text.Contains("not the one that was announced")));
        File.WriteAllText(Online + "/videoclips/outro", "third");
        Publish(Online, "1.2.5", ("boards", "newer"));
        Until(() => File.Exists($"{Data}/caches/1.2.5/{HashOf("boards")}/boards"));
        PublishClips(Online, "1.0.2", 3, ("outro", "third"));
        Until(() => patch.Ended);

        Assert.Equal(("newer", "third"), (Texts("boards"), Clips("outro")));
    }

    [Fact]
    public void A_damaged_file_in_the_cache_is_found_by_its_hash_and_fetched_again()
    {
        Publish(Online, "1.2.4", ("boards", "new"));
        PublishClips(Online, "1.0.1", 2, ("outro", "second"));
        LogIn();
        Patch();
        Restart();
        string cached = $"{Data}/caches/1.2.4/{HashOf("boards")}/boards";
        byte[] whole = File.ReadAllBytes(cached);
        byte[] damaged = [.. whole];
        damaged[FirstContent]++;
        File.WriteAllBytes(cached, damaged);
        File.WriteAllText(Data + "/video/outro", "sekond");

        LogIn();
        Assert.Equal(0, Patch());
        Assert.Equal(("new", "second"), (Texts("boards"), Clips("outro")));
        Assert.Equal(whole, File.ReadAllBytes(cached));
    }

    [Fact]
    public void A_damaged_archive_in_the_cache_is_replaced_or_counts_as_missing()
    {
        Publish(Online, "1.2.4", ("boards", "new"));
        LogIn();
        Patch();
        string cached = $"{Data}/caches/1.2.4/{HashOf("boards")}/boards";

        Restart();
        File.WriteAllText(cached, "rubbish");
        LogIn();
        Assert.Equal(0, Patch());
        Assert.Equal("new", Texts("boards"));

        Restart();
        File.WriteAllText(cached, "rubbish");
        Assert.NotEqual(0, Patch());
        Assert.Equal(0, Patch());
        Assert.Equal("old", Texts("boards"));
    }

    [Fact]
    public void Names_from_a_server_never_lead_out_of_their_folder()
    {
        File.WriteAllText(Directory.CreateDirectory(Data).FullName + "/save", "precious");
        Publish(Online, "..", ("boards", "new"));
        PublishClips(Online, "../..", 2, ("outro", "second"));

        foreach (string manifest in (string[])["assetbundles", "videoclips"])
            Replace($"{Online}/{manifest}/version.txt", "\"mBuildHash\":[", """
                "mBuildHash":[null,{"name":"../evil","hashCode":"00000000000000000000000000000000","version":9},
                {"name":"boards","hashCode":"../../../x","version":9},
                """);

        LogIn();
        Assert.Equal(0, Patch());
        Assert.Contains(Log.Entries, static e => e.Text.Contains("can't be a content version"));
        Assert.Equal("old", Texts("boards"));
        Assert.Equal("precious", File.ReadAllText(Data + "/save"));
        Assert.Empty(Directory.EnumerateFileSystemEntries(Folder, "*evil*", SearchOption.AllDirectories));
        Assert.Equal(["data", "online", "package"], Directory.EnumerateFileSystemEntries(Folder).Select(Path.GetFileName).Order());
    }

    [Fact]
    public void A_newer_game_forgets_what_older_patches_brought()
    {
        Publish(Online, "1.2.4", ("boards", "new"));
        PublishClips(Online, "1.0.0", 2, ("outro", "second"));
        LogIn();
        Patch();
        Publish(Package, "1.2.4.1", ("boards", "newest"));
        PublishClips(Package, "1.1.0", 1, ("outro", "newest"));

        Restart();
        Assert.Equal(0, Patch());
        Assert.Equal("newest", Texts("boards"));
        Assert.Equal("newest", Clips("outro"));
        Assert.False(Directory.Exists(Data + "/caches/1.2.4"));
        Assert.Empty(Directory.EnumerateFiles(Data + "/video"));
    }

    [Fact]
    public void A_manifest_that_another_program_holds_counts_as_none()
    {
        Publish(Online, "1.2.4", ("boards", "new"));
        LogIn();
        Patch();

        Restart();
        LogIn();
        using (File.Open(Data + "/assetcached.txt", FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.Equal(0, Patch());
        Assert.Equal("new", Texts("boards"));
    }

    [Fact]
    public void Without_any_archives_the_patch_fails()
    {
        Directory.Delete(Package, recursive: true);
        Assert.Equal(100000076, Patch());
    }

    private static ulong Downloaded => Bundles.BundleVolume;

    private void LogIn()
    {
        GameAccountManager.Instance.mLoginSession = true;
        var configuration = new GameConfiguration();
        var served = new Game.Core.Version { version = AppInfo.Instance.Version, resource = port.Address };
        configuration.SetDomainAndVesionCheck(new() { resource = port.Address, versions = [served] });
        GameSceneManager.Instance.Configuration = configuration;
    }

    /// <summary>Plays a whole patch, and returns its error or 0.</summary>
    private int Patch()
    {
        int error = 0;
        var patch = Begin(e => error = e);
        Until(() => patch.Ended);
        return error;
    }

    private Routine Begin(Action<int>? onFailure = null)
    {
        return SceneWorld.AddRoot("player").Add<Player>().Start(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.For(Bundles.PatchChecksumProcess());
            if (Bundles.BundleVolume > 0)
            {
                yield return Wait.For(Bundles.PatchAssetDownloadProcess(null));
                yield return Wait.For(Bundles.PatchVideoDownloadProcess(null));
            }

            yield return Wait.For(Bundles.PatchAssetPreloadProcess(null, onFailure));
        }
    }

    /// <summary>Returns the texts in the archives of these names, "-" for one that isn't open.</summary>
    private static string Texts(params string[] names) => string.Join(' ', names.Select(name =>
        ResourcesManager.Load<byte[]>(name + "/text.txt", true) is { } text ? Encoding.UTF8.GetString(text) : "-"));

    private static string Clips(params string[] names) => string.Join(' ', names.Select(name => File.ReadAllText(Bundles.GetVideoURLFromCache(name))));

    private ulong Size(string archive) => (ulong)new FileInfo($"{Online}/assetbundles/{archive}").Length;

    private string HashOf(string archive)
    {
        var manifest = BundleManifest.Read(File.ReadAllBytes(Online + "/assetbundles/version.txt"))!;
        return manifest.mBuildHash.Single(entry => entry.name == archive).hashCode;
    }

    private static void Publish(string folder, string version, params (string Name, string Text)[] archives)
    {
        foreach (var (name, text) in archives)
            Write($"{folder}/assetbundles/{name}", $"assets/datas/{name}/", [("text.txt", text)]);
        WriteManifest(folder + "/assetbundles", version, 1, archives.Select(archive => archive.Name));
    }

    private static void PublishClips(string folder, string version, uint clipVersion, params (string Name, string Text)[] clips)
    {
        Directory.CreateDirectory(folder + "/videoclips");
        foreach (var (name, text) in clips)
            File.WriteAllText($"{folder}/videoclips/{name}", text);
        WriteManifest(folder + "/videoclips", version, clipVersion, clips.Select(clip => clip.Name));
    }

    private static void WriteManifest(string folder, string version, uint fileVersion, IEnumerable<string> names)
    {
        var entries = names.Select(name => (name, File.ReadAllBytes($"{folder}/{name}")))
            .Select(file => new BundleHash { name = file.name, hashCode = ContentHash.Of(file.Item2), size = (ulong)file.Item2.Length, version = fileVersion });
        File.WriteAllBytes(folder + "/version.txt", new BundleManifest { mBundleVersion = version, mBuildHash = [.. entries] }.Write());
    }

    private static void Replace(string file, string old, string text) => File.WriteAllText(file, File.ReadAllText(file).Replace(old, text));
}
