using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Tests.Assets;

public sealed class ArchiveCacheTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("cache").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void An_archive_moves_on_to_the_newest_folder_and_its_old_one_can_be_deleted_once_it_is_closed()
    {
        using var run = new Run().Enter();
        var writer = new ArchiveWriter();
        writer.Add("a.txt", AssetKind.Text, "a"u8);
        var file = new MemoryStream();
        writer.Write(file);
        string hash = ContentHash.Of(file.ToArray());
        Directory.CreateDirectory($"{folder}/old/{hash}");
        File.WriteAllBytes($"{folder}/old/{hash}/tables", file.ToArray());

        var cache = new ArchiveCache();
        Assert.False(cache.Has("tables", hash));
        cache.Use(folder + "/old");
        Assert.True(cache.Has("tables", hash.ToUpperInvariant()));
        Assert.False(cache.Has("levels", hash));
        using var old = Wait(cache.Load(null, "tables", hash, file.Length));
        cache.Use(folder + "/new");
        using var fresh = Wait(cache.Load(null, "tables", hash, file.Length));

        Assert.Equal("a", fresh.LoadText("a.txt", AssetKind.Text));
        Assert.False(cache.Delete(folder + "/old"));
        Assert.True(cache.Has("tables", hash));
        old.Dispose();
        Assert.True(cache.Delete(folder + "/old"));
        fresh.Dispose();
        Assert.True(cache.Delete(folder + "/new"));
        Assert.False(cache.Has("tables", hash));
        Assert.False(cache.Delete(folder + "/new"));
    }

    private static Archive Wait(Background<Archive> work)
    {
        Assert.True(SpinWait.SpinUntil(() => work.IsDone, 10_000));
        return work.Result ?? throw work.Error!;
    }
}
