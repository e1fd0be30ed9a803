using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Tests.Widgets;

public sealed class ScrollTests : WidgetTest
{
    /// <summary>A view 300 high over rows of 100 units, each with a button as wide as the view.</summary>
    private ScrollView AddScroll(int rows)
    {
        var window = AddPanel("window", 0);
        AddButton(window.Node, "behind", new(0, -200), 400, 100);
        var panel = window.Node.AddChild("scroll").Add<Panel>();
        (panel.Clipping, panel.BaseClip) = (Clipping.Soft, new(0, 0, 400, 300));
        var view = panel.Node.Add<ScrollView>();
        for (int i = 0; i < rows; i++)
            AddButton(panel.Node, $"row{i}", new(0, 100 - 100 * i), 400, 100).Node.Add<ScrollForwarder>();
        return view;
    }

    [Fact]
    public void Only_the_visible_half_of_a_row_takes_touches()
    {
        AddScroll(4).MoveContent(new(0, 50)); // row 3 shows its upper half above -150
        Tap(new(0, -120));
        Tap(new(0, -180));
        Assert.Equal(["row3", "behind"], Steps);
    }

    [Fact]
    public void A_drag_on_a_row_scrolls_and_clicks_nothing()
    {
        var view = AddScroll(10);
        SceneWorld.Input.Press(Input.Mouse, SceneWorld.Screen.ToPixels(new(0, 0)));
        Frames(1);
        SceneWorld.Input.Move(Input.Mouse, SceneWorld.Screen.ToPixels(new(0, 120)));
        Frames(1);
        Assert.Equal(120, view.Node.LocalPosition.Y, 0.01f);
        Assert.Equal(-120, view.Panel!.ClipOffset.Y, 0.01f);
        SceneWorld.Input.Release(Input.Mouse, SceneWorld.Screen.ToPixels(new(0, 120)));
        Seconds(5);
        Assert.Empty(Steps);
        Assert.True(view.Node.LocalPosition.Y > 130, "a flick carries on");
    }

    [Fact]
    public void A_press_that_slips_a_little_is_a_click()
    {
        AddScroll(3);
        Drag(new(0, 0), new(15, 0));
        Assert.Equal(["row1"], Steps);
    }

    [Fact]
    public void A_short_drag_gives_no_great_push()
    {
        var view = AddScroll(10);
        Drag(new(0, 0), new(0, 17));
        Seconds(5);
        Assert.InRange(view.Node.LocalPosition.Y, 17, 50);
    }

    [Fact]
    public void Content_pulled_too_far_springs_back()
    {
        var view = AddScroll(10);
        int stopped = 0;
        view.StoppedMoving.Add(_ => stopped++);
        Drag(new(0, 0), new(0, -300));
        Assert.True(view.Node.LocalPosition.Y < 0);
        Seconds(3);
        Assert.Equal(0, view.Node.LocalPosition.Y, 0.5f);
        Assert.Equal(1, stopped);
        view.SetDragAmount(0, 1);
        Assert.Equal(700, view.Node.LocalPosition.Y, 0.5f);
    }

    [Fact]
    public void A_broken_click_handler_stops_no_other_button()
    {
        var panel = AddPanel("panel", 0);
        AddButton(panel.Node, "broken").Clicked.Add(_ => throw new InvalidOperationException("click"));
        AddButton(panel.Node, "whole", new(200, 0));
        Tap(new(0, 0));
        Tap(new(200, 0));
        Assert.Equal(["broken", "whole"], Steps);
        Assert.Single(Log.Entries, e => e.Text == "click");
    }

    [Fact]
    public void A_press_that_is_open_when_touches_are_locked_never_clicks()
    {
        var button = AddButton(AddPanel("panel", 0).Node, "button");
        var pixel = SceneWorld.Screen.ToPixels(default);

        SceneWorld.Input.Press(Input.Mouse, pixel);
        Frames(1);
        Assert.Equal(ButtonState.Pressed, button.State);

        SceneWorld.Touches.Locked = true;
        Frames(1);
        SceneWorld.Input.Release(Input.Mouse, pixel);
        Frames(1);
        SceneWorld.Touches.Locked = false;
        Frames(1);
        Assert.Empty(Steps);

        Tap(default);
        Assert.Equal(["button"], Steps);
    }
}
