using System.Text;
using System.Text.RegularExpressions;
using Brambello.Engine.Assets;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;

namespace Brambello.Game.Tests.Flow;

/// <summary>The way to the lobby when a server has newer content than the game: its stage button says "Level".</summary>
public sealed class ServerTests : WholeGameTest
{
    private const string Manifest = "/assetbundles/version.txt", Tables = "/assetbundles/tables";

    private readonly string online;
    private readonly TestServer server;

    public ServerTests() : base("FirstScene")
    {
        online = Folder + "/online";
        Publish();
        server = new(Clock, online);
        server.Attach();
        Play("until mLoginButton");
    }

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    private static string Package => Run.Of<FileRoots>().PackageAssets;

    private string Button => SceneWorld.Find("stage_word")!.Get<Label>()!.Text;

    /// <summary>The texts with another word on the lobby's button.</summary>
    private static byte[] Renamed(byte[] texts) =>
        Encoding.UTF8.GetBytes(Regex.Replace(Encoding.UTF8.GetString(texts), "(?m)^2080000,.*$", "2080000,Brand new"));

    private void Publish()
    {
        using var old = Archive.Open(Package + Tables);
        var tables = new ArchiveWriter();
        foreach (var entry in old.Entries)
            if (entry.Path.EndsWith("/text_en.csv"))
                tables.Add(entry.Path, entry.Kind, Renamed(old.Read(entry)));
            else
                tables.Add(entry.Path, old, entry);
        tables.Save(online + Tables);

        var manifest = BundleManifest.Read(File.ReadAllBytes(Package + Manifest))!;
        byte[] packed = File.ReadAllBytes(online + Tables);
        manifest.mBundleVersion = "9.0.0";
        var changed = manifest.mBuildHash.Single(static entry => entry.name == "tables");
        (changed.hashCode, changed.size) = (ContentHash.Of(packed), (ulong)packed.Length);
        File.WriteAllBytes(online + Manifest, manifest.Write());
        Directory.CreateDirectory(online + "/videoclips");
        File.Copy(Package + "/videoclips/version.txt", online + "/videoclips/version.txt");
    }

    [Fact]
    public void It_is_downloaded_after_the_login()
    {
        Play("tap mLoginButton\nuntil mPatchLabel");
        string text = "";
        while (text.Length == 0 || !text.EndsWith(')'))
        {
            Frame();
            text = SceneWorld.Find("mPatchLabel")!.Get<Label>()!.Text;
        }

        Assert.Equal(GameTableManager.GetText(100000126) + "(1/1)", text);
        Play("until btn_stage");
        Assert.Equal("Brand new", Button);
    }

    [Fact]
    public void A_broken_download_is_told_and_tried_again()
    {
        byte[] whole = File.ReadAllBytes(online + Tables);
        File.WriteAllBytes(online + Tables, [.. whole[..^1], 0x55]);
        Play("tap mLoginButton\nuntil UINetworkErrorPopup\nwait 0.5");
        Assert.Equal(GameTableManager.GetText(100000147), SceneWorld.Find("UINetworkErrorPopup/mDescription")!.Get<Label>()!.Text);
        Assert.Empty(Directory.EnumerateFiles(Folder + "/data/caches", "tables", SearchOption.AllDirectories));
        File.WriteAllBytes(online + Tables, whole);
        Play("tap mButtonName\nuntil btn_stage");
        Assert.Equal("Brand new", Button);
    }
}
