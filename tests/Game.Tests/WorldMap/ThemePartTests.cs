using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Game.Tests.Flow;
using Brambello.Game.WorldMap.Themes;

namespace Brambello.Game.Tests.WorldMap;

public sealed class ThemePartTests : WholeGameTest
{
    public ThemePartTests() : base("FirstScene") => Play("until mLoginButton");

    private Node Build(string xml) => SceneWorld.Builder.Build(SceneWorld.Templates.Read("sample", xml) ?? throw new InvalidDataException());

    private UIThemeWindowGlow Glow(int trackWidth) => Build($"""
        <group name="title">
          <UIThemeWindowGlow/>
          <group name="mWindowGlowBG" size="{trackWidth},50"/><group name="mWindowGlow" size="100,50"/>
        </group>
        """).Get<UIThemeWindowGlow>()!;

    [Theory]
    [InlineData(200, 30, 30, 1)]
    [InlineData(200, 70, 30, -1)]
    [InlineData(200, 180, -20, 1)]
    [InlineData(200, 300, 0, -1)]
    [InlineData(100, 300, 0, 1)]
    [InlineData(60, 300, 0, 1)]
    public void A_glow_turns_at_the_ends_and_its_twin_moves_with_it(int trackWidth, float move, float x, float direction)
    {
        var (glow, twin) = (Glow(trackWidth), Glow(trackWidth));
        glow.UpdateGlow(move);
        twin.UpdateGlow(move);
        Assert.Equal((x, x, direction), (glow.WindowGlow!.LocalPosition.X, twin.WindowGlow!.LocalPosition.X, glow.CurInfo.dir));
    }

    [Fact]
    public void A_toy_answers_whoever_comes_near_with_its_clip_and_an_effect_at_that_place()
    {
        var toy = Build("""
            <group>
              <TriggerVolume Radius="2"/><WorldEventListener mAni="body" OnTrigger="OnAniPlay,OnVFX(1)"/>
              <group name="body" animator="arrive"><Animator Enabled="false"/></group>
              <group name="mVFXArray[]"/><group name="mVFXArray[]"/>
            </group>
            """);
        var visitor = Build("""<group at="9,0,0"><TriggerVolume/></group>""");
        var (body, unused, effect) = (toy.ChildAt(0), toy.ChildAt(1), toy.ChildAt(2));
        for (int visit = 0; visit < 2; visit++)
        {
            visitor.Position = new(9, 0, 0);
            Play("wait 1");
            Assert.Equal((Vector3.One, visit > 0), (body.LocalScale, effect.Shown));

            visitor.Position = new(1, 0, visit);
            Play("wait 0.1");
            Assert.Equal((false, true, visitor.Position), (unused.Shown, effect.Shown, effect.Position));
            Assert.True(body.LocalScale.X < 1);
        }
    }
}
