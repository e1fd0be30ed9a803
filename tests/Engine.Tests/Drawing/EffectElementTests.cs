using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Tests.Drawing;

public sealed class EffectElementTests : WorldTest
{
    [Fact]
    public void An_effect_reads_its_ranges_and_changes()
    {
        SceneWorld.Assets.Add(new("effects", Pictures.Light(), [Pictures.Whole(Pictures.Light())]));
        var template = SceneWorld.Templates.Read("pop", """
            <effect name="pop" image="light" count="12" rate="2" life="0.3,0.6" speed="200,500" angle="0,360" gravity="-900"
                    size="30>0" alpha="1>0.5" glow="true" trail="0" color="ff0000>00ff00" shape="disc" area="10,20" order="7"/>
            """)!;
        var particles = SceneWorld.Builder.Build(template, null).Get<ParticleRenderer>()!;
        Assert.Empty(Log.Entries);
        Assert.Equal((12, 2f, new(0.3f, 0.6f), new(0, 360)), (particles.Count, particles.Rate, particles.Life, particles.Angle));
        Assert.Equal((new(30, 0), new(1, 0.5f), true), (particles.Size, particles.Fade, particles.Glow));
        Assert.Equal((new(1, 0, 0), new Color(0, 1, 0)), (particles.Color, particles.LastColor));
        Assert.Equal(("light", 7), (particles.Image?.Name, particles.SortingOrder));
        Assert.Equal(0, particles.Node.LocalAngles.Z);
    }

    [Fact]
    public void In_a_window_it_keeps_its_place_among_the_widgets_and_fades_with_them()
    {
        SceneWorld.AddRoot("camera").Add<Camera>();
        var (below, light, above) = (Pictures.Quarters(), Pictures.Light(), Pictures.Quarters());
        SceneWorld.Assets.Add(new("a", below, [Pictures.Whole(below) with { Name = "below" }]));
        SceneWorld.Assets.Add(new("b", light, [Pictures.Whole(light)]));
        SceneWorld.Assets.Add(new("c", above, [Pictures.Whole(above) with { Name = "above" }]));

        var template = SceneWorld.Templates.Read("window", """
            <panel layer="Middle" order="3">
              <sprite image="below"/>
              <effect image="light" count="1" life="9" alpha="1"/>
              <sprite image="above"/>
            </panel>
            """)!;
        var panel = SceneWorld.Builder.Build(template, null).Get<Panel>()!;

        Frames(2);
        Assert.Empty(Log.Entries);
        Assert.Equal([below, light, above], SceneWorld.DrawList.Runs.ToArray().Select(r => r.Texture));

        panel.Alpha = 0.5f;
        Frames(1);
        Assert.All(SceneWorld.DrawList.Vertices.ToArray(), v => Assert.Equal(128u, v.Color >> 24));
    }
}
