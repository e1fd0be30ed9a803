using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Tests.Widgets;

public sealed class SpriteTests : WidgetTest
{
    private sealed class Burning : AtlasSprite
    {
        public byte Burn;

        public override Look Look => new(Burn: Burn);
    }

    public static TheoryData<Filling, Flip, float, int, float, Vector4> Boxes => new()
    {
        { Filling.Simple, Flip.Nothing, 0.5f, 60, 140, new(-62, -36, 58, 54) },
        { Filling.Simple, Flip.Horizontally, 0.5f, 60, 140, new(-58, -36, 62, 54) },
        { Filling.Simple, Flip.Nothing, 0, 60, 140, new(8, 24, 128, 114) },
        { Filling.Sliced, Flip.Nothing, 0.5f, 60, 140, new(-66, -52, 64, 58) },
        { Filling.Simple, Flip.Nothing, 0.5f, 61, 142, new(-63, -36, 57, 54) },
    };

    [Theory]
    [MemberData(nameof(Boxes))]
    public void A_trimmed_picture_stands_where_the_whole_one_would(Filling type, Flip flip, float pivot, int pictureWidth, float width, Vector4 box)
    {
        var page = Atlas.Texture;
        var sprite = SceneWorld.AddRoot("sprite").Add<ImageSprite>();
        sprite.Sprite = new("s", page, 0, 0, pictureWidth, 30) { Padding = new(4, 6, 2, 8) };
        (sprite.Size, sprite.Type, sprite.Flip, sprite.Pivot) = (new(width, 120), type, flip, new(pivot, pivot));

        Assert.True(Vector4.Distance(box, sprite.DrawingBox) < 1e-3, sprite.DrawingBox.ToString());
        sprite.MakePixelPerfect();
        if (type == Filling.Simple)
            Assert.Equal(new Vector2(pictureWidth == 60 ? 70 : 72, 40), sprite.Size);
    }

    [Fact]
    public void A_panel_cuts_its_draw_calls_where_the_look_changes()
    {
        var panel = AddPanel("panel", 5);
        var sprites = Enumerable.Range(0, 5).Select(i => AddSprite<Burning>(panel.Node, $"s{i}")).ToList();
        Frames(1);
        Assert.Single(panel.DrawCalls);

        sprites[2].Burn = 102;
        Frames(1);
        Assert.Equal([3000, 3001, 3002], panel.DrawCalls.Select(c => c.Order.Queue));
        Assert.Equal(102, panel.DrawCalls[1].Look.Burn);
        Assert.Equal(1, SceneWorld.DrawList.Runs.Length);

        sprites[2].Burn = 0;
        Frames(1);
        Assert.Single(panel.DrawCalls);
    }

    [Fact]
    public void Fading_a_widget_fades_what_is_below_it()
    {
        var panel = AddPanel("panel", 0);
        var box = AddSprite(panel.Node, "box");
        var inner = AddSprite(box.Node.AddChild("scroll").Add<Panel>().Node, "inner");
        box.Alpha = 0.5f;
        panel.Alpha = 0.5f;
        Frames(1);
        Assert.Equal(0.25f, inner.FinalAlpha, 3);
        box.Alpha = 0;
        Frames(1);
        Assert.Equal(0, SceneWorld.DrawList.QuadCount);
    }

    [Theory]
    [InlineData(FillWay.Horizontal, 0.25f, false, 0.25f)]
    [InlineData(FillWay.Vertical, 0.5f, true, 0.5f)]
    [InlineData(FillWay.Radial, 0.3f, false, 0.3f)]
    [InlineData(FillWay.Radial, 0.9f, true, 0.9f)]
    public void A_filled_picture_covers_its_share(FillWay way, float amount, bool inverted, float share)
    {
        var panel = AddPanel("panel", 0);
        var sprite = AddSprite(panel.Node, "filled", 100, 100);
        (sprite.Type, sprite.FillWay, sprite.FillAmount, sprite.FillInverted) = (Filling.Filled, way, amount, inverted);
        Frames(1);
        // A pie's share of a square is not that of its angle, but never far from it.
        Assert.InRange(CoveredArea() / 10000, share - 0.03f, share + 0.03f);
    }

    private float CoveredArea()
    {
        float area = 0;
        var v = SceneWorld.DrawList.Vertices;
        for (int i = 0; i < v.Length; i += 4)
            area += Triangle(v[i], v[i + 1], v[i + 2]) + Triangle(v[i], v[i + 2], v[i + 3]);
        return area;

        static float Triangle(Vertex a, Vertex b, Vertex c)
        {
            var (p, q) = (b.Position - a.Position, c.Position - a.Position);
            return Math.Abs(p.X * q.Y - p.Y * q.X) / 2;
        }
    }
}
