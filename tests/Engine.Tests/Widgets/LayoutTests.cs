using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Tests.Widgets;

public sealed class LayoutTests : WidgetTest
{
    [Fact]
    public void A_table_leaves_out_what_was_just_destroyed()
    {
        var table = AddPanel("panel", 0).Node.AddChild("table").Add<Table>();
        var children = new[] { 100, 80, 100 }.Select(w => AddSprite(table.Node, $"w{w}", w)).ToList();
        children[1].Node.Destroy();
        var added = AddSprite(table.Node, "w60", 60);
        table.Reposition();

        Assert.Equal([0f, 100, 200], new[] { children[0], children[2], added }.Select(LeftEdge));
        Assert.Equal(3, table.Node.GetAllBelow<AtlasSprite>().Count);
        Assert.True(children[1].Gone());

        float LeftEdge(Widget w) => MathF.Round(w.WorldCorners.BottomLeft.X - children[0].WorldCorners.BottomLeft.X);
    }

    [Fact]
    public void A_table_stands_on_its_object_as_aligned()
    {
        var table = AddPanel("panel", 0).Node.AddChild("table").Add<Table>();
        (table.Columns, table.Padding, table.Align) = (2, new(10, 20), new(0.5f, 0.5f));
        for (int i = 0; i < 4; i++)
            AddSprite(table.Node, $"{i}", 100, 50);
        table.Reposition();
        var bounds = Layout.BoundsOf(table.Node, table.Node);
        Assert.Equal((new Vector2(-105, -60), new Vector2(105, 60)), (bounds.Min, bounds.Max));
    }

    [Theory]
    [InlineData(-150, 850, -150, 150, 0)]
    [InlineData(60, 160, -100, 100, -60)]
    [InlineData(-250, 100, -150, 150, 50)]
    [InlineData(-200, -120, -150, 150, 50)]
    public void Content_is_brought_inside_its_area(float c0, float c1, float a0, float a1, float expected) =>
        Assert.Equal(expected, Layout.ConstrainOffset(new(c0, 0), new(c1, 0), new(a0, 0), new(a1, 0)).X);

    [Fact]
    public void A_spring_goes_the_same_way_in_one_step_or_in_ten()
    {
        var to = new Vector3(100, 0, 0);
        Assert.Equal(55.07f, PanelSpring.Step(Vector3.Zero, to, 8, 0.1f).X, 0.01f);
        var at = Vector3.Zero;
        for (int i = 0; i < 10; i++)
            at = PanelSpring.Step(at, to, 8, 0.05f);
        Assert.Equal(98.17f, at.X, 0.01f);
    }

    [Theory]
    [InlineData(1080, 1920)]
    [InlineData(1080, 2400)]
    [InlineData(1920, 1080)]
    public void A_background_fills_any_screen_in_its_own_shape(int width, int height)
    {
        var picture = AddSprite(AddPanel("panel", 0).Node, "background", 1080, 2160);
        picture.Node.Add<CoversScreen>();
        SceneWorld.Screen.Resize(width, height);
        Frames(1);
        var corner = picture.WorldCorners.TopRight;
        Assert.True(corner.X > SceneWorld.Screen.Visible.X / 2 && corner.Y > SceneWorld.Screen.Visible.Y / 2);
        Assert.Equal(2, corner.Y / corner.X, 0.001f);
    }

    [Fact]
    public void A_wider_or_taller_screen_shows_more()
    {
        var panel = AddPanel("panel", 0);
        var left = AddSprite(panel.Node, "left");
        left.Node.LocalPosition = new(-500, 0, 0);
        left.Node.Add<Anchor>().Side = Side.Left;
        SceneWorld.Screen.Resize(1536, 2048);
        Frames(1);
        Assert.Equal((new Vector3(-720, -960, 0), new Vector3(720, 960, 0)), (panel.WorldCorners.BottomLeft, panel.WorldCorners.TopRight));
        Assert.Equal(-680, left.Node.Position.X, 0.01f);
        SceneWorld.Screen.Resize(1080, 2160);
        Assert.Equal(new Vector2(1080, 2160), SceneWorld.Screen.Visible);
    }

    [Fact]
    public void Everything_is_drawn_and_touched_in_one_order()
    {
        (string Name, int Order, SortingLayer Layer)[] panels =
        [
            ("board", 143, SortingLayer.Default), ("top", 1, SortingLayer.Top), ("piece", 40, SortingLayer.Default),
            ("mesh", -2, SortingLayer.Default), ("middle", 900, SortingLayer.Middle), ("cover", 121, SortingLayer.Default),
        ];
        var made = panels.Select(p => AddPanel(p.Name, p.Order, p.Layer)).ToDictionary(p => p.Node.Name);
        foreach (var panel in made.Values)
            AddButton(panel.Node, panel.Node.Name + "Button");
        Frames(1);
        Assert.Equal(["mesh", "piece", "cover", "board", "middle", "top"], SceneWorld.Widgets.Panels.Select(p => p.Node.Name));

        Tap(default);
        made["top"].Node.Active = false;
        Seconds(0.5);
        Tap(default);
        made["middle"].Node.Active = made["board"].Node.Active = false;
        Seconds(0.5);
        Tap(default);
        Assert.Equal(["topButton", "middleButton", "coverButton"], Steps);
    }
}
