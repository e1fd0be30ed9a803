using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Tests.Ui;

public sealed class SpriteVariantTests : GameTest
{
    private readonly Atlas atlas;
    private readonly Panel panel;

    public SpriteVariantTests()
    {
        var page = new Texture("page", 64, 64, static _ => { });
        atlas = new("atlas", page, [new("first", page, 0, 0, 10, 10), new("second", page, 10, 0, 10, 10)]);
        SceneWorld.Assets.Add(atlas);
        SceneWorld.AddRoot("camera").Add<Camera>();
        panel = SceneWorld.AddRoot("panel").Add<Panel>();
    }

    private T Add<T>(string sprite = "first") where T : AtlasSprite, new()
    {
        var widget = panel.Node.AddChild(typeof(T).Name).Add<T>();
        (widget.Atlas, widget.SpriteName, widget.Size) = (atlas, sprite, new(100, 60));
        return widget;
    }

    [Fact]
    public void A_pivot_sprite_hangs_on_any_point_and_shows_some_picture()
    {
        var sprite = Add<UISpritePivot>("");
        foreach (var (pivot, corner) in new[] { (new Vector2(0, 0), new Vector3(0, 0, 0)),
            (new(1, 1), new(-100, -60, 0)), (new(0.5f, 0.5f), new(-50, -30, 0)) })
        {
            sprite.mPivotCustom = pivot;
            Assert.Equal(corner, sprite.WorldCorners.BottomLeft);
        }

        Assert.Equal(("first", "first"), (sprite.ShownSprite?.Name, sprite.SpriteName));
    }

    [Fact]
    public void A_burning_sprite_is_drawn_apart_until_it_is_out()
    {
        Add<AtlasSprite>();
        var burning = Add<UISpriteBurn>();
        Add<AtlasSprite>();
        Frames(1);
        Assert.Single(panel.DrawCalls);
        TweenBurn.Begin(burning.Node, 0, 2);
        Frames(1);
        Assert.Equal([0, 102, 0], panel.DrawCalls.Select(call => (int)call.Look.Burn));
        TweenBurn.Begin(burning.Node, 0.5f, 0);
        Assert.True(burning.IsBurn);
        Seconds(0.6);
        Assert.False(burning.IsBurn);
        Assert.Single(panel.DrawCalls);
    }

    [Fact]
    public void Grey_wins_over_bright()
    {
        var sprite = Add<UISpriteGray>();
        sprite.Bright(true);
        Assert.Equal(Tone.Bright, sprite.Look.Tone);
        sprite.GrayScale(true);
        Assert.Equal(Tone.Grey, sprite.Look.Tone);
    }

    [Fact]
    public void A_template_writes_the_kind_into_the_element()
    {
        Define("row", """<panel><sprite image="first"><UISpriteGray isGray="true"/></sprite><scroll size="9,9"><UIScrollViewCustom/></scroll></panel>""");
        OpenAssets();
        var row = SceneWorld.Builder.Build("row")!;
        var sprite = Assert.Single(row.GetAllBelow<AtlasSprite>());
        Assert.Equal(("first", Tone.Grey), (sprite.SpriteName, sprite.Look.Tone));
        Assert.IsType<UIScrollViewCustom>(Assert.Single(row.GetAllBelow<ScrollView>()));
        Assert.Empty(Problems);
    }
}
