using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Tests.Ui;

public sealed class EffectOrderTests : GameTest
{
    private readonly Texture page = new("page", 8, 8, static _ => { });

    public EffectOrderTests() => SceneWorld.AddRoot("camera").Add<Camera>();

    private Panel AddPanel(int order)
    {
        var panel = SceneWorld.AddRoot("panel").Add<Panel>();
        (panel.SortingLayer, panel.SortingOrder) = (SortingLayer.Middle, order);
        return panel;
    }

    [Fact]
    public void A_group_stands_between_its_background_and_foreground()
    {
        var (back, front) = (AddPanel(10), AddPanel(11));
        var background = back.Node.AddChild("background").Add<ImageSprite>();
        background.Sprite = new("picture", page, 0, 0, 8, 8);

        var group = SceneWorld.AddRoot("boss").Add<UIRenderer>();
        var parts = new[] { 5, 7, 6 }.Select(order =>
        {
            var part = group.Node.AddChild("part").Add<SpriteRenderer>();
            part.SortingOrder = order;
            part.Node.Add<UIRendererChecker>();
            return part;
        }).ToArray();

        Frames(1);
        group.Init(background, front);
        Assert.Equal([12, 14, 13], parts.Select(p => p.SortingOrder));
        Assert.Equal((15, SortingLayer.Middle), (front.SortingOrder, parts[0].SortingLayer));

        back.SortingOrder = 20;
        Frames(1);
        Assert.Equal([22, 24, 23], parts.Select(p => p.SortingOrder));
        Assert.Equal(25, front.SortingOrder);
    }

    [Fact]
    public void Particles_are_clipped_to_a_soft_panel()
    {
        var panel = AddPanel(1);
        (panel.Clipping, panel.BaseClip, panel.Node.Position) = (Clipping.Soft, new(0, 0, 200, 100), new(50, 0, 0));
        panel.Node.Add<UIParticleSystemClipper>();
        Frames(1);
        var late = panel.Node.AddChild("late").Add<ParticleRenderer>();
        Assert.Null(late.SharedMaterial.Area);
        Seconds(0.6);
        Assert.Equal(new Vector4(-50, -50, 150, 50), late.SharedMaterial.Area);
    }

    [Fact]
    public void An_open_panel_needs_no_clipper_and_an_empty_effect_hides()
    {
        var panel = AddPanel(1);
        panel.Node.Add<UIParticleSystemClipper>();
        var empty = panel.Node.AddChild("empty").Add<UIEffectEmitterWidget>();
        Frames(1);
        Assert.Contains("Don't need to clip", Assert.Single(Errors));
        Assert.False(empty.Node.Active);
    }
}
