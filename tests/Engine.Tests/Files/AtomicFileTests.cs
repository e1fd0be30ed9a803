using Brambello.Engine.Files;

namespace Brambello.Engine.Tests.Files;

public sealed class AtomicFileTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_failed_write_leaves_the_old_file()
    {
        string path = folder + "/a/b/save";
        AtomicFile.WriteText(path, "old");
        Directory.CreateDirectory(path + ".new");
        Assert.ThrowsAny<SystemException>(() => AtomicFile.WriteText(path, "new"));
        Assert.Equal("old", File.ReadAllText(path));
    }

    [Fact]
    public void A_failed_replacement_leaves_nothing_behind()
    {
        Directory.CreateDirectory(folder + "/save/taken");
        Assert.ThrowsAny<SystemException>(() => AtomicFile.WriteText(folder + "/save", "new"));
        Assert.Equal(["save"], Directory.GetFileSystemEntries(folder).Select(Path.GetFileName));
    }

    [Fact]
    public void A_folder_that_all_users_share_is_not_closed_to_them()
    {
        if (OperatingSystem.IsWindows())
            return;

        var shared = File.GetUnixFileMode(folder) | UnixFileMode.StickyBit | UnixFileMode.OtherWrite;
        File.SetUnixFileMode(folder, shared);
        Assert.Throws<IOException>(() => PrivateFolder.Create(folder));
        Assert.Equal(shared, File.GetUnixFileMode(folder));

        File.SetUnixFileMode(folder, shared & ~UnixFileMode.OtherWrite);
        PrivateFolder.Create(folder); // a player's own
    }

    [Theory]
    [InlineData("pinfo.json", true)]
    [InlineData("..", false)]
    [InlineData("../x", false)]
    [InlineData("a\\b", false)]
    [InlineData("c:x", false)]
    [InlineData("", false)]
    public void Only_plain_names_stay_in_their_folder(string name, bool plain) => Assert.Equal(plain, FileRoots.IsPlainName(name));
}
