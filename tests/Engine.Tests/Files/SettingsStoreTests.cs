using System.Text;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Tests.Files;

public sealed class SettingsStoreTests : IDisposable
{
    private readonly Run run = new Run().Enter();
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private string Path => folder + "/player/settings.json";

    public void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        run.Dispose();
    }

    [Fact]
    public void Values_outlive_the_run()
    {
        var store = new SettingsStore(Path);
        store.Set("int", int.MinValue);
        store.Set("float", 0.1f);
        store.Set("whole float", 3f);
        store.Set("text", "\"별\"\n");
        store.Set("gone", 1);
        store.Delete("gone");
        store.SaveChanges();

        var next = new SettingsStore(Path);
        Assert.Equal((int.MinValue, 0.1f, 3f, "\"별\"\n"), (next.GetInt("int"), next.GetFloat("float"), next.GetFloat("whole float"), next.GetText("text")));
        Assert.False(next.Has("gone"));
    }

    [Fact]
    public void A_file_that_an_editor_has_marked_as_Unicode_is_read()
    {
        Directory.CreateDirectory(folder + "/player");
        File.WriteAllText(Path, "{\"a\": 1}", new UTF8Encoding(encoderShouldEmitUTF8Identifier: true));
        Assert.Equal(1, new SettingsStore(Path).GetInt("a"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"a\": 1, \"b\"")]
    [InlineData("[1]")]
    [InlineData("{\"a\": 1, \"b\": {}}")]
    public void A_broken_file_is_set_aside(string text)
    {
        Directory.CreateDirectory(folder + "/player");
        File.WriteAllText(Path, text);
        var store = new SettingsStore(Path);
        Assert.False(store.Has("a"));
        Assert.Equal(text, File.ReadAllText(Path + ".broken"));
        Assert.Contains(Log.Entries, e => e.Level == LogLevel.Warning);
    }

    [Fact]
    public void A_failed_save_is_reported_and_tried_again()
    {
        var store = new SettingsStore(Path);
        store.Set("a", 1);
        File.WriteAllText(folder + "/player", "in the way");
        store.SaveChanges();
        Assert.Contains(Log.Entries, e => e.Exception is IOException);

        File.Delete(folder + "/player");
        store.SaveChanges();
        Assert.Equal(1, new SettingsStore(Path).GetInt("a"));
    }
}
