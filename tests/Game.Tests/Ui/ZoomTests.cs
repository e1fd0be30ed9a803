using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Tests.Ui;

/// <summary>A view of 400 x 400 over a map of 2000 x 2000 that can be zoomed.</summary>
public sealed class ZoomTests : GameTest
{
    private readonly ScrollView view;
    private readonly Node map;
    private readonly UIDragScrollViewCustom drag;

    public ZoomTests()
    {
        Define("map", """
            <panel>
              <scroll size="400,400">
                <group name="map" size="2000,2000" block="true"><UIDragScrollViewCustom mScaleRoot="map" mPinchMultiplier="0.01"/></group>
                <SpringPanelCustom/>
              </scroll>
            </panel>
            """);
        OpenAssets();
        SceneWorld.AddRoot("camera").Add<Camera>();

        view = SceneWorld.Builder.Build("map")!.GetBelow<ScrollView>()!;
        drag = view.Node.GetBelow<UIDragScrollViewCustom>()!;
        map = drag.Node;

        Frames(1);
        Assert.Empty(Problems);
    }

    private void Touch(Action<int, Vector2> what, int finger, float x, float y) => what(finger, SceneWorld.Screen.ToPixels(new(x, y)));

    [Theory]
    [InlineData(3, 3, false)]
    [InlineData(4, 3, true)]
    public void A_drag_keeps_to_the_direction_it_began_in(float x, float y, bool horizontal)
    {
        drag.mIsOnlyOneWayScroll = true;
        Touch(SceneWorld.Input.Press, Input.Mouse, 0, 0);
        Frames(1);
        Touch(SceneWorld.Input.Move, Input.Mouse, x * 10, y * 10);
        Frames(1);
        Touch(SceneWorld.Input.Move, Input.Mouse, 100, 100);
        Frames(1);
        Assert.Equal(horizontal ? new(100, 0, 0) : new Vector3(0, 100, 0), view.Node.LocalPosition);
        Touch(SceneWorld.Input.Release, Input.Mouse, 100, 100);
        Frames(1);
        Assert.Equal(Movement.Vertical, view.Movement);
    }

    [Fact]
    public void The_wheel_zooms_around_the_middle_of_the_view()
    {
        view.MoveContent(new(-300, 100));
        var middle = map.ToLocal(default);
        Touch(SceneWorld.Input.Move, Input.Mouse, 0, 0);
        SceneWorld.Input.Scroll(2);
        Frames(1);
        Assert.Equal(1.1f, map.LocalScale.X, 0.001f);
        Assert.True(Vector3.Distance(middle, map.ToLocal(default)) < 0.01f);
    }

    [Fact]
    public void Two_fingers_zoom_within_limits_and_scroll_nothing()
    {
        Touch(SceneWorld.Input.Press, 0, -50, 0);
        Touch(SceneWorld.Input.Press, 1, 50, 0);
        Frames(1);

        Touch(SceneWorld.Input.Move, 0, -60, 0);
        Touch(SceneWorld.Input.Move, 1, 60, 0);
        Frames(1);
        Touch(SceneWorld.Input.Move, 0, -70, 0);
        Touch(SceneWorld.Input.Move, 1, 70, 0);
        Frames(1);
        Assert.Equal(1.2f, map.LocalScale.X, 0.001f);

        Touch(SceneWorld.Input.Move, 0, -190, 0);
        Touch(SceneWorld.Input.Move, 1, 190, 0);
        Frames(1);
        Assert.Equal((1.5f, Vector3.Zero), (map.LocalScale.X, view.Node.LocalPosition));
    }

    [Fact]
    public void The_panel_moves_in_whole_units_and_arrives()
    {
        var places = new List<float>();
        int finished = 0;
        PanelSpring.Begin(view.Node, new(0, 100.5f, 0), 8).Finished = () => finished++;
        for (int i = 0; i < 120; i++)
        {
            Frames(1);
            places.Add(view.Node.LocalPosition.Y);
        }

        Assert.Equal((100.5f, 1), (places[^1], finished));
        Assert.All(places.TakeWhile(y => y != 100.5f), y => Assert.Equal(MathF.Round(y), y));
        Assert.Equal(-100.5f, view.Panel!.ClipOffset.Y);
    }
}
