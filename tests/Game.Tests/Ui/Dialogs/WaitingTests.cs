using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Tests.Ui.Dialogs;

/// <summary>What the player sees while the game is busy.</summary>
public sealed class WaitingTests : ContentWindowTest
{
    private const int PleaseWait = 100000095;

    private Node? Animation => SceneWorld.Find("UIIndicator/ani");

    [Fact]
    public void The_indicator_blocks_at_once_shows_itself_later_and_gives_up_in_the_end()
    {
        UIIndicator.SetIndicator(true, false);
        Assert.False(UIIndicator.IsIndicate());

        SceneWorld.Clock.Scale = 0;
        UIIndicator.Instance.StartIndicator(false, 0, PleaseWait);
        Frames(1);
        Assert.NotNull(Touched(500, 900));
        Assert.Null(Animation);
        Seconds(1.1);
        Assert.NotNull(Animation);
        Seconds(6.9);
        Assert.True(UIIndicator.IsIndicate());
        Seconds(0.2);
        Assert.False(UIIndicator.IsIndicate());
        Assert.Null(Touched(500, 900));
        Assert.Empty(Problems);
    }

    [Fact]
    public void Another_start_begins_again()
    {
        UIIndicator.Instance.StartIndicator(true, 2, PleaseWait);
        Assert.NotNull(Animation);
        Seconds(1.5);
        UIIndicator.SetIndicator(true, false);
        Assert.Null(Animation);
        Seconds(1.5);
        Assert.True(UIIndicator.IsIndicate());
        UIIndicator.SetIndicator(false, false);
        Assert.False(UIIndicator.IsIndicate());
    }

    [Fact]
    public void The_stage_begins_when_its_loading_window_is_gone()
    {
        int begun = 0;
        UIWindowSceneLoading.End(() => begun++);
        Seconds(1);
        Assert.Equal(0, begun);

        UIWindowSceneLoading.Show();
        var window = Windows.FindUIWindow<UIWindowSceneLoading>(true)!;
        Seconds(0.5);
        Windows.RemoveUISubTopLayer();
        Assert.NotNull(Touched(0, 0));
        UIWindowSceneLoading.End(() =>
        {
            Assert.False(window.Node.Active);
            begun++;
        });
        Seconds(0.1);
        Assert.Equal(0, begun);
        Seconds(0.3);
        Assert.Equal(1, begun);
        Assert.Empty(Problems);
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_splash_fades_and_lets_the_scene_be_seen()
    {
        var splash = SceneWorld.Builder.Build("UIWindowSplash")!;
        Frames(1);
        Assert.NotNull(Touched(0, 0));
        UIWindowSplash.End();
        Seconds(0.2);
        Assert.InRange(splash.Get<Engine.Widgets.Panel>()!.Alpha, 0.1f, 0.9f);
        Seconds(0.3);
        Assert.True(splash.Destroyed);
        Assert.False(SceneWorld.Find<Camera>()!.ClearsColor);
        UIWindowSplash.End();
        Assert.Empty(Problems);
    }
}
