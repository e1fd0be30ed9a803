using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Tests.Ui;

public sealed class ScreenFitTests : GameTest
{
    /// <summary>What half of the extra room makes of parts that were authored at 0 with a size of 300 x 300.</summary>
    [Theory]
    [InlineData(1080, 1920, 0, 0)]
    [InlineData(1440, 2560, 0, 0)]
    [InlineData(1080, 2160, 0, 120)]
    [InlineData(1536, 2048, 180, 0)]
    public void Parts_of_a_window_follow_the_shape_of_the_screen(int width, int height, float side, float up)
    {
        SceneWorld.Screen.Resize(width, height);
        var root = SceneWorld.AddRoot("window");
        root.Active = false;
        var stretch = root.Add<UIRatioScreenStretch>();
        var parts = new Dictionary<string, Node>();
        foreach (string way in new[] { "scroll", "scrollHalf", "scrollBottom", "bottom", "width", "left", "right" })
        {
            var node = parts[way] = root.AddChild(way);
            if (way.StartsWith("scroll"))
                node.Add<Panel>().BaseClip = new(0, 0, 300, 300);
            else
                node.Add<Area>().Size = new(300, 300);
            Assert.True(stretch.Add(way, node));
        }

        root.Active = true;
        stretch.PlayStrech(); // a second time changes nothing

        Assert.Equal((new(0, 0, 300 + 2 * side, 300 + 2 * up), 0), Clip("scroll"));
        Assert.Equal((new(0, 0, 300 + 2 * side, 300 + up), -up / 2), Clip("scrollHalf"));
        Assert.Equal((new(0, 0, 300 + 2 * side, 300), -up), Clip("scrollBottom"));
        Assert.Equal(new(300 + 2 * side, 300 + up), parts["bottom"].Get<Widget>()!.Size);
        Assert.Equal(new(300 + 2 * side, 300), parts["width"].Get<Widget>()!.Size);
        Assert.Equal((-side, side), (parts["left"].LocalPosition.X, parts["right"].LocalPosition.X));

        (Vector4, float) Clip(string way) => (parts[way].Get<Panel>()!.BaseClip, parts[way].LocalPosition.Y);
    }

    [Theory]
    [InlineData(400, 0.5f, 0)]
    [InlineData(100, 1, 50)]
    public void Widgets_shrink_and_move_into_an_area_but_never_grow(float size, float scale, float x)
    {
        var area = SceneWorld.AddRoot("area").Add<Area>();
        area.Size = new(200, 200);
        var block = SceneWorld.AddRoot("block").Add<UIAdjustSize>();
        block.Node.Position = new(90, 0, 0);
        block.Node.AddChild("content").Add<Area>().Size = new(size, size);
        block.mObjTargetSize = area.Node;
        block.Refresh();
        Assert.Equal((new Vector3(scale), x), (block.Node.LocalScale, block.Node.Position.X));
    }
}
