using Brambello.Engine.Hosting;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Tools;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Tools;

public sealed class GalleryTests() : WholeGameTest("FirstScene")
{
    [Fact]
    public void Every_window_has_a_sample()
    {
        Gallery.Open(SceneWorld);
        Play("until Gallery");
        var registry = UIManager.Instance.mResource;
        var windows = registry.All.Keys.Where(name => SceneWorld.Builder.Classes.Find(name) is { } type && registry.GetTemplateData(type) is not null).ToList();
        Assert.NotEmpty(windows);
        Assert.Empty(windows.Except(SceneWorld.Find<Gallery>()!.Samples.Keys));
    }

    [Fact]
    public void Every_sample_opens_without_an_error()
    {
        Gallery.Open(SceneWorld);
        Play("until Gallery");
        foreach (string name in SceneWorld.Find<Gallery>()!.Samples.Keys)
        {
            Play($"show {name}");
            var errors = Log.Entries.Where(static entry => entry.Level == LogLevel.Error).ToList();
            Assert.True(errors.Count == 0, $"{name}: {string.Join('\n', errors)}");
        }
    }
}
