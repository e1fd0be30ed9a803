using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Tests.Drawing;

public sealed class RendererTests : WorldTest
{
    private static readonly Texture quarters = Pictures.Quarters();

    private readonly Camera camera;

    public RendererTests() => camera = SceneWorld.AddRoot("camera").Add<Camera>();

    private SpriteRenderer Sprite(float x = 0, float y = 0, Sprite? sprite = null)
    {
        var renderer = SceneWorld.AddRoot("sprite").Add<SpriteRenderer>();
        renderer.Sprite = sprite ?? Pictures.Whole(quarters, 10);
        renderer.Node.Position = new(x, y, 0);
        return renderer;
    }

    private PictureFile Paint()
    {
        Frames(1);
        return new(SceneWorld.DrawList, SceneWorld.Screen.Visible, 1080);
    }

    private static char ColorAt(PictureFile picture, float x, float y) => picture.At(x, y) switch
    {
        { X: > 0.9f, Y: > 0.9f, Z: > 0.9f } => 'w',
        { X: > 0.9f, Y: < 0.1f } => 'r',
        { Y: > 0.9f } => 'g',
        { Z: > 0.9f } => 'b',
        _ => '.',
    };

    /// <summary>The colours left of, right of, and below a point.</summary>
    private static string Around(PictureFile picture, float x, float y, float step = 20) =>
        string.Concat(ColorAt(picture, x - step, y + step), ColorAt(picture, x + step, y + step),
            ColorAt(picture, x - step, y - step), ColorAt(picture, x + step, y - step));

    [Fact]
    public void Order_is_layer_then_order_then_queue()
    {
        Texture Add(SortingLayer layer, int order, int queue = DrawOrder.FirstQueue)
        {
            var texture = Pictures.Quarters();
            var sprite = Sprite(sprite: Pictures.Whole(texture));
            (sprite.SortingLayer, sprite.SortingOrder, sprite.Material.RenderQueue) = (layer, order, queue);
            return texture;
        }

        var cover = Add(SortingLayer.Default, 143);
        var top = Add(SortingLayer.Top, 1);
        var lateQueue = Add(SortingLayer.Default, 40, 3001);
        var piece = Add(SortingLayer.Default, 40);
        var board = Add(SortingLayer.Default, -1000);
        var middle = Add(SortingLayer.Middle, 900);
        Frames(1);
        Assert.Equal([board, piece, lateQueue, cover, middle, top], SceneWorld.DrawList.Runs.ToArray().Select(r => r.Texture));
    }

    [Fact]
    public void Sprites_flip_turn_and_tell_their_bounds()
    {
        var plain = Sprite(-300);
        Sprite(-100).FlipX = true;
        Sprite(100).FlipY = true;
        Sprite(300).Node.LocalAngles = new(0, 0, 90);
        var picture = Paint();
        Assert.Equal(["rgbw", "grwb", "bwrg", "gwrb"], new[] { -300, -100, 100, 300 }.Select(x => Around(picture, x, 0)));
        Assert.Equal(new(new(-340, -40, 0), new(-260, 40, 0)), plain.WorldBounds);
    }

    [Fact]
    public void A_tiled_sprite_repeats_and_cuts_its_picture()
    {
        var tiled = Sprite();
        (tiled.Tiled, tiled.Size) = (true, new(200, 40));
        var picture = Paint();
        Assert.Equal("bwbwb..", string.Concat(new[] { -80, -40, 0, 40, 80, 120, -120 }.Select(x => ColorAt(picture, x, 0))));
        Assert.Equal(3, SceneWorld.DrawList.QuadCount);

        tiled.Tiled = false;
        tiled.Material.TextureOffset = new(0.5f, 0);
        Assert.Equal("grwb", Around(Paint(), 0, 0));
    }

    [Fact]
    public void A_mesh_draws_its_quads_with_v_upwards()
    {
        var mesh = SceneWorld.AddRoot("board").Add<MeshRenderer>();
        mesh.Texture = quarters;
        Vector2[] corners = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
        mesh.Mesh = new(corners, Uv: corners);
        mesh.Node.LocalScale = new(100);
        Assert.Equal("rgbw", Around(Paint(), 50, 50));
    }

    [Fact]
    public void A_material_is_shared_until_a_renderer_asks_for_its_own()
    {
        var (a, b) = (Sprite(-200), Sprite(200));
        Assert.Same(a.SharedMaterial, b.SharedMaterial);
        a.Material.Shader = Shader.Gray;
        a.Material.SetFloat("_EffectAmount", 1);
        a.Material.SetFloat("_Intensity", 3);
        Assert.Equal(new Look(Tone.Grey), a.Material.Look);
        Assert.Equal(default, b.SharedMaterial.Look);
        a.Material.SetFloat("_EffectAmount", 0);
        Assert.Equal(new Look(Tone.Bright), a.Material.Look);

        Assert.False(b.SharedMaterial.Has("_Intensity") || b.SharedMaterial.Has("_Unknown"));
        b.SharedMaterial.SetColor("_Color", new(1, 1, 1, 0));
        var picture = Paint();
        Assert.Equal("....", Around(picture, 200, 0));
        Assert.NotEqual("....", Around(picture, -200, 0));
    }

    [Fact]
    public void The_area_of_a_material_clips()
    {
        var sprite = Sprite();
        sprite.Material.Shader = Shader.Find("Glimra/Particles Additive Area Clip")!;
        sprite.Material.Set("_Area", new(-100, -100, 0, 100));
        Assert.Equal("r.b.", Around(Paint(), 0, 0));
    }

    [Fact]
    public void The_last_chance_to_change_the_order_is_just_before_drawing()
    {
        var (below, above) = (Sprite(), Sprite());
        above.FlipX = true;
        Assert.Equal("grwb", Around(Paint(), 0, 0));
        below.BeforeDrawing += r => r.SortingOrder = 1;
        Assert.Equal("rgbw", Around(Paint(), 0, 0));
    }

    [Fact]
    public void An_error_keeps_only_its_own_renderer_from_the_picture()
    {
        Sprite(-200).BeforeDrawing += static _ => throw new InvalidOperationException("broken");
        Sprite(200);
        Assert.Equal("....rgbw", Around(Paint(), -200, 0) + Around(Paint(), 200, 0));
        Assert.All(Log.Entries, e => Assert.Equal("broken", e.Text));
    }

    [Fact]
    public void Cameras_draw_their_layers_in_their_order()
    {
        Sprite(-200).Node.Layer = Layers.UI;
        Sprite(200).Node.Layer = Layers.PuzzleTile;
        camera.LayerMask = Layers.Mask(Layers.PuzzleTile);
        var other = SceneWorld.AddRoot("ui").Add<Camera>();
        (other.LayerMask, other.Order, other.ClearsColor) = (Layers.Mask(Layers.UI), 1, false);
        var picture = Paint();
        Assert.Equal("rgbwrgbw", Around(picture, -200, 0) + Around(picture, 200, 0));
        other.ClearsColor = true;
        picture = Paint();
        Assert.Equal("rgbw....", Around(picture, -200, 0) + Around(picture, 200, 0));
        Assert.Equal(-1, Layers.Find("nowhere"));
    }

    [Theory]
    [InlineData(1080, 1920), InlineData(1536, 2048), InlineData(540, 1200)]
    public void A_camera_finds_points_of_the_screen_and_the_world(int width, int height)
    {
        SceneWorld.Screen.Resize(width, height);
        camera.Node.Position = new(100, 50, -10);
        camera.HalfHeight = 480;
        var point = new Vector3(200, -75, 0);
        var pixel = camera.ToPixel(point);
        var ray = camera.RayThrough(pixel);
        var hit = ray.At(ray.DistanceTo(new(Vector3.UnitZ, 0)));
        Assert.True(Vector3.Distance(point, hit) < 0.01f);
        Assert.True(Vector2.Distance(new(width / 2f, height / 2f), camera.ToPixel(new(100, 50, 0))) < 0.01f);
        Assert.True(Vector2.Distance(new(0.5f, 0.5f), camera.ToViewport(new(100, 50, 0))) < 1e-4f);
    }

    [Fact]
    public void A_settled_board_allocates_nothing()
    {
        for (int i = 0; i < 81; i++)
        {
            Sprite(i % 9 * 100, i / 9 * 100).SortingOrder = i % 5;
            if (i % 9 == 0)
                SceneWorld.AddRoot("number").Add<TextRenderer>().Text = "3";
        }

        Assert.Equal(0, SettledAllocation());
    }
}
