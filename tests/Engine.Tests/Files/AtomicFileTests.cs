using Brambello.Engine.Files;

namespace Brambello.Engine.Tests.Files;

public sealed class AtomicFileTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void AFailedWriteLeavesTheOldFile()
    {
        string path = folder + "/a/b/save";
        AtomicFile.WriteText(path, "old");
        Directory.CreateDirectory(path + ".new");
        Assert.ThrowsAny<SystemException>(() => AtomicFile.WriteText(path, "new"));
        Assert.Equal("old", File.ReadAllText(path));
    }

    [Fact]
    public void AFailedReplacementLeavesNothingBehind()
    {
        Directory.CreateDirectory(folder + "/save/taken");
        Assert.ThrowsAny<SystemException>(() => AtomicFile.WriteText(folder + "/save", "new"));
        Assert.Equal([folder + "/save"], Directory.GetFileSystemEntries(folder));
    }

    [Theory]
    [InlineData("pinfo.json", true)]
    [InlineData("..", false)]
    [InlineData("../x", false)]
    [InlineData("a\\b", false)]
    [InlineData("c:x", false)]
    [InlineData("", false)]
    public void OnlyPlainNamesStayInTheirFolder(string name, bool plain) => Assert.Equal(plain, FileRoots.IsPlainName(name));
}
