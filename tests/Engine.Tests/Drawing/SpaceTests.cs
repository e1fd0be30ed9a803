using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Engine.Tests.Drawing;

public sealed class SpaceTests : WorldTest
{
    private readonly Camera camera;

    public SpaceTests()
    {
        camera = SceneWorld.AddRoot("camera").Add<Camera>();
        camera.FieldOfView = 90;
        camera.Node.Position = new(10, 500, 0);
        camera.Node.LocalAngles = new(0, 270, 0);
    }

    [Theory]
    [InlineData(0, 192, 96, 96)]
    [InlineData(5, 384, 192, 192)]
    [InlineData(20, 0, 0, 0)]
    public void A_sign_stands_where_its_point_is_seen_and_shrinks_with_the_distance(float x, float right, float up, float width)
    {
        var sign = InWorld(new(x, 501, 2)).Add<SpriteRenderer>();
        sign.Sprite = Pictures.Whole(Pictures.Quarters());
        sign.Node.LocalScale = new(1 / sign.Size.X);
        sign.Node.Add<FacesCamera>();

        Frames(1);

        var corners = SceneWorld.DrawList.Vertices[^4..];
        Assert.InRange(Vector2.Distance(new(right, up), (corners[0].Position + corners[2].Position) / 2), 0, 0.1);
        Assert.Equal(width, corners[2].Position.X - corners[0].Position.X, 0.1);
    }

    [Fact]
    public void A_touch_finds_the_nearest_box_before_the_camera()
    {
        Node near = Box(new(4, 500, 0)), far = Box(new(0, 500, 0.5f));
        Box(new(14, 500, 0));

        Assert.Same(near, SceneWorld.Touches.Find(default));
        Assert.Same(far, SceneWorld.Touches.Find(camera.ToScreenPoint(new(0, 500, 0.99f))));
        Assert.Null(SceneWorld.Touches.Find(new(0, 300)));
    }

    private Node Box(Vector3 place)
    {
        var area = InWorld(place).Add<TouchArea>();
        (area.Size, area.Thickness) = (new(1), 1);
        return area.Node;
    }

    private Node InWorld(Vector3 place)
    {
        var node = SceneWorld.AddRoot("thing");
        (node.Layer, node.Position) = (Layers.World, place);
        return node;
    }
}
