using System.Numerics;
using Brambello.Engine.Cameras;
using Brambello.Engine.Hosting;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Tools.Developer;

namespace Brambello.Game.Tests.Tools;

public sealed class DeveloperSceneTests : WholeGameTest
{
    public DeveloperSceneTests() : base("DeveloperScene") => Play("until btn_login\nwait 0.1");

    [Fact]
    public void Shakes_are_started_by_keys_and_kept_changed_and_dropped_by_the_panel()
    {
        var shakes = SceneWorld.Find<CameraShaker>()!.Shakes;
        Play("key leftshift");
        Assert.Equal(10, Assert.Single(shakes).Roughness);
        Play("wait 1");
        Assert.Empty(shakes);

        ClickRow(16);
        ClickRow(19);
        ClickRow(9, x: 149);
        Assert.Equal((ShakeState.Sustained, 5), (Assert.Single(shakes).State, shakes[0].MagnitudeFactor));
        ClickRow(17);
        Play("wait 1");
        Assert.Equal(ShakeState.Inactive, Assert.Single(shakes).State);
        ClickRow(16);
        Play("wait 1");
        Assert.Empty(shakes);
        Assert.DoesNotContain(Log.Entries, static entry => entry.Level != LogLevel.Info);
    }

    [Theory]
    [InlineData(Key.W, Key.S, 0, 0, 0)]
    [InlineData(Key.W, Key.D, 0, 0.1414f, 0.1414f)]
    [InlineData(Key.S, Key.None, 38, 0, -0.2f)]
    public void Keys_move_the_camera_level_with_the_ground(Key one, Key other, float pitch, float x, float z)
    {
        var mover = SceneWorld.Find<WASDMovement>()!.Node;
        mover.LocalAngles = new(pitch, 0, 0);
        var before = mover.Position;
        SceneWorld.Input.KeyDown(one);
        SceneWorld.Input.KeyDown(other);
        Frame();
        Assert.InRange(Vector3.Distance(new(x, 0, z), mover.Position - before), 0, 0.001f);
    }

    [Fact]
    public void A_click_locks_the_cursor_and_escape_frees_it()
    {
        Play("tap btn_cursor\ntap 540,960");
        Assert.True(HostSettings.Instance.LocksCursor);
        SceneWorld.Input.Press(Input.Mouse, default);
        SceneWorld.Input.Release(Input.Mouse, default);
        Play("key escape");
        Assert.False(HostSettings.Instance.LocksCursor);
    }

    [Fact]
    public void The_frame_rate_settles_on_the_real_one()
    {
        var counter = SceneWorld.AddRoot("counter");
        var label = counter.AddChild("label").Add<Label>();
        counter.Add<UI_FPSCount>();
        for (int i = 0; i < 2; i++)
            SceneWorld.Frame(0.02);
        Assert.Equal("FPS\n263", label.Text);
        for (int i = 2; i < 50; i++)
            SceneWorld.Frame(0.02);
        Assert.Equal("FPS\n50", label.Text);
    }

    [Fact]
    public void The_tester_login_refuses_wide_spaces_and_an_empty_PIN()
    {
        Assert.Null(UIWindowTesterLogin.PlayerPIN);
        Play("tap btn_login\nwait 0.5\ntap mInput\ntype 12\nkey enter");
        var input = SceneWorld.Find<UIWindowTesterLogin>()!.mInput;
        input.Value = "1\u30002";
        Assert.Equal("12", input.Value);
        input.Value = " ";
        Play("tap btn_submit\ngone UIWindowTesterLogin");
        Assert.Equal("12", UIWindowTesterLogin.PlayerPIN);
        Assert.Equal("PIN: 12", SceneWorld.Find("mTable")!.GetAllBelow<Label>()[^1].Text);
    }

    /// <summary>Clicks into the left column of the shake panel.</summary>
    private void ClickRow(int row, float x = 100)
    {
        var pixel = new Vector2(x, 48 + row * 19);
        SceneWorld.Input.Press(Input.Mouse, pixel);
        SceneWorld.Input.Release(Input.Mouse, pixel);
        Play("wait 0.1");
    }
}
