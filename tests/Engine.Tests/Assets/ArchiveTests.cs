using System.Text;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;

namespace Brambello.Engine.Tests.Assets;

public sealed class ArchiveTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("archive").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Gives_back_what_was_packed_in_any_letter_case_but_only_as_its_kind()
    {
        byte[] noise = new byte[100_000];
        new Random(1).NextBytes(noise);
        using var archive = Save("tables",
            ("Assets/Datas/tables/Stage.csv", AssetKind.Text, Encoding.UTF8.GetBytes(new string('a', 50_000) + "é")),
            ("assets/datas/sounds/pop.ogg", AssetKind.Sound, noise),
            ("assets/datas/empty.txt", AssetKind.Text, []));

        Assert.Equal("tables", archive.Name);
        Assert.Equal(["assets/datas/empty.txt", "assets/datas/sounds/pop.ogg", "assets/datas/tables/stage.csv"], archive.Entries.Select(entry => entry.Path));
        Assert.Equal("Stage", archive.Find("ASSETS/datas/tables/stage.CSV")?.Name);
        Assert.Equal(new string('a', 50_000) + "é", archive.LoadText("Assets/Datas/tables/stage.csv", AssetKind.Text));
        Assert.Equal(noise, archive.LoadBytes("assets/datas/sounds/pop.ogg", AssetKind.Sound));
        Assert.Equal("", archive.LoadText("assets/datas/empty.txt", AssetKind.Text));
        Assert.Null(archive.LoadBytes("assets/datas/tables/stage.csv", AssetKind.Sound));
        Assert.Null(archive.LoadText("assets/datas/tables/stage", AssetKind.Text));
        Assert.True(new FileInfo(Path.Combine(folder, "tables")).Length < 101_000, "text is deflated");
    }

    [Fact]
    public void The_order_of_adding_leaves_no_trace_in_the_file()
    {
        (string, AssetKind, byte[])[] files = [("b.txt", AssetKind.Text, [1, 2]), ("a.txt", AssetKind.Text, [3]), ("c.txt", AssetKind.Font, [4])];
        Save("one", files).Dispose();
        Save("two", [.. files.Reverse()]).Dispose();

        Assert.Equal(File.ReadAllBytes(Path.Combine(folder, "one")), File.ReadAllBytes(Path.Combine(folder, "two")));
    }

    [Fact]
    public void Many_threads_read_at_once()
    {
        using var archive = Save("levels",
            [.. Enumerable.Range(0, 50).Select(i => ($"{i}.json", AssetKind.Text, Encoding.UTF8.GetBytes(string.Concat(Enumerable.Repeat($"{i} ", 5_000)))))]);

        Parallel.For(0, 1_000, i => Assert.StartsWith($"{i % 50} {i % 50} ", archive.LoadText($"{i % 50}.json", AssetKind.Text)));
    }

    [Fact]
    public void A_damaged_file_is_refused_when_it_is_opened()
    {
        Save("whole", ("a.txt", AssetKind.Text, new byte[100]), ("b.txt", AssetKind.Text, [1])).Dispose();
        byte[] whole = File.ReadAllBytes(Path.Combine(folder, "whole"));
        string file = Path.Combine(folder, "damaged");
        for (int length = 0; length < whole.Length; length++)
        {
            File.WriteAllBytes(file, whole[..length]);
            Assert.Throws<InvalidDataException>(() => Archive.Open(file));
        }

        File.WriteAllText(file, "Not an archive at all, but long enough to hold a header.");
        Assert.Throws<InvalidDataException>(() => Archive.Open(file));
    }

    [Theory]
    [InlineData(10)]
    [InlineData(1_000_000)]
    public void A_damaged_length_takes_no_memory(int realLength)
    {
        byte[] content = new byte[realLength];
        new Random(1).NextBytes(content);
        Save("long", ("a", AssetKind.Text, content)).Dispose();
        string file = Path.Combine(folder, "long");
        byte[] bytes = File.ReadAllBytes(file);
        // The index ends with the entry's length, its offset and its packed length.
        BitConverter.TryWriteBytes(bytes.AsSpan(^16), 500_000_000);
        File.WriteAllBytes(file, bytes);

        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<InvalidDataException>(() =>
        {
            using var archive = Archive.Open(file);
            archive.LoadBytes("a", AssetKind.Text);
        });
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1_000_000);
    }

    [Fact]
    public void An_atlas_comes_back_with_its_sprites_and_pixels()
    {
        byte[] page = [.. Enumerable.Range(0, 4 * 2 * 4).Select(i => (byte)i)];
        var texture = new Texture("ui", 4, 2, use => use(page));
        var atlas = new Atlas("ui", texture,
        [
            new Sprite("button", texture, 1, 0, 2, 1) { Border = new Sides(1, 2, 3, 4), Padding = new Sides(5, 6, 7, 8), PixelSize = 0.5f },
            new Sprite("star", texture, 3, 1, 1, 1),
        ]);
        var file = new MemoryStream();
        AtlasFile.Write(file, atlas);
        using var archive = Save("images", ("ui.atlas", AssetKind.Atlas, file.ToArray()));

        var read = AtlasFile.Read("ui", () => archive.OpenRead(archive.Find("ui.atlas")!));

        Assert.Equal(atlas.Sprites, read.Sprites.Select(sprite => sprite with { Texture = texture }));
        Assert.All(read.Sprites, sprite => Assert.Same(read.Texture, sprite.Texture));
        byte[] pixels = [];
        read.Texture.Read(span => pixels = span.ToArray());
        Assert.Equal(page, pixels);
    }

    private Archive Save(string name, params (string Path, AssetKind Kind, byte[] Bytes)[] files)
    {
        var writer = new ArchiveWriter();
        foreach (var (path, kind, bytes) in files)
            Assert.True(writer.Add(path, kind, bytes));
        writer.Save(Path.Combine(folder, name));
        return Archive.Open(Path.Combine(folder, name));
    }
}
