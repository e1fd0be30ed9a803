using System.Numerics;

namespace Brambello.Engine.Tests.Drawing;

public sealed class OverlayTests : WorldTest
{
    [Fact]
    public void Text_stands_at_its_pixels_whatever_the_window()
    {
        SceneWorld.Screen.Resize(540, 1200);
        SceneWorld.Overlay.Pass.Add(static o => o.Text(new(5, 1170, 540, 24), "60 fps\r\nrelease", new(20, new(1, 0, 1), Bold: true)));
        Frames(1);
        var pixels = SceneWorld.DrawList.Vertices.ToArray().Select(v => SceneWorld.Screen.ToPixels(v.Position)).ToArray();
        Assert.InRange(pixels.Min(p => p.X), 2, 9);
        Assert.InRange(pixels.Max(p => p.Y), 1185, 1198);
        Assert.InRange(pixels.Min(p => p.Y), 1145, 1160);
    }

    [Fact]
    public void A_button_answers_to_a_press_that_begins_and_ends_on_it()
    {
        int presses = 0;
        SceneWorld.Overlay.Pass.Add(o => presses += o.Button(new(10, 10, 100, 40), "...") ? 1 : 0);
        Press(new(20, 20), new(90, 40));
        Assert.Equal(1, presses);
        Press(new(20, 20), new(90, 60));
        Press(new(200, 20), new(90, 40));
        Assert.Equal(1, presses);
        Assert.True(SceneWorld.DrawList.QuadCount >= 4);
    }

    [Fact]
    public void Sliders_and_toggles_answer_only_to_presses_that_begin_on_them()
    {
        var (value, isOn) = (1f, false);
        SceneWorld.Overlay.Pass.Add(o =>
        {
            value = o.Slider(new(100, 10, 200, 20), value, least: 0, most: 4);
            isOn = o.Toggle(new(100, 50, 200, 20), isOn, "on");
        });

        Press(new(110, 20), new(250, 60));
        Assert.Equal((3, false), (value, isOn));
        Press(new(110, 60), new(110, 60));
        Assert.Equal((3, true), (value, isOn));
        Press(new(110, 20), new(900, 20));
        Assert.Equal(4, value);
    }

    private void Press(Vector2 from, Vector2 to)
    {
        SceneWorld.Input.Press(0, from);
        Frames(1);
        SceneWorld.Input.Release(0, to);
        Frames(1);
    }
}
