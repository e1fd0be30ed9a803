using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Tests.Ui;

public sealed class MotionTests : GameTest
{
    [Fact]
    public void A_flight_waits_then_bows_to_its_goal_and_hides()
    {
        var flight = SceneWorld.AddRoot("star").AddChild("icon").Add<UIMoveDirect>();
        flight.Node.Parent!.LocalScale = new(2, 2, 2);
        (flight.mDurationAppear, flight.mDuration_Move, flight.mCurveWay) = (0.5f, 1, UIMoveDirect.CurveWay.Right);
        (flight.mMinCurveValue, flight.mMaxCurveValue) = (30, 30);
        int ended = 0;
        SceneWorld.Clock.Scale = 0; // it keeps to real time
        flight.StartDirect(new Vector3(100, 0, 0), new(100, 400, 0), () => ended++);
        Seconds(0.45);
        Assert.Equal(new(100, 0, 0), flight.Node.Position);
        Seconds(0.55);
        Assert.True(Vector3.Distance(new(160, 200, 0), flight.Node.Position) < 1, $"{flight.Node.Position}");
        Assert.Equal(0, ended);
        Seconds(0.5);
        Assert.Equal((false, 1, new(100, 400, 0)), (flight.Node.Active, ended, flight.Node.Position));

        flight.StartDirect(SceneWorld.AddRoot("from"), SceneWorld.AddRoot("to"), null);
        Seconds(2);
        Assert.Equal((new(0, 40, 0), 1), (flight.Node.Position, ended));
    }

    [Fact]
    public void A_second_click_shows_the_press_anew()
    {
        var node = SceneWorld.AddRoot("button");
        var button = node.Add<Button>();
        var animator = node.Add<Animator>();
        animator.Asset = new() { Name = "press", States = [new() { Name = "idle" }], Parameters = [new("Pressed", ParameterKind.Bool)] };
        node.Add<UIAnimatedButton>();
        Frames(1);

        button.OnClick();
        Assert.True(animator.GetBool("Pressed"));

        Seconds(0.3);
        button.OnClick();
        Assert.False(animator.GetBool("Pressed"));
        Frames(1);
        Assert.True(animator.GetBool("Pressed"));

        Seconds(0.8);
        Assert.True(animator.GetBool("Pressed"));
        Seconds(0.1);
        Assert.False(animator.GetBool("Pressed"));
    }

    [Fact]
    public void Numbered_pictures_follow_their_index()
    {
        var sprite = SceneWorld.AddRoot("sprite").Add<UISpriteAni>();
        (sprite.SpriteName, sprite.mSpriteBaseName) = ("still", "run_");
        Frames(1);
        Assert.Equal("still", sprite.SpriteName);
        sprite.mSpriteIndex = 7;
        Frames(1);
        Assert.Equal("run_007", sprite.SpriteName);
        var events = sprite.Node.Add<UISpriteAniEvent>();
        (events.mAniSprite, events.mAniStrName) = (sprite, "face");
        events.SpriteChangeEvent(123);
        Assert.Equal("face123", sprite.SpriteName);
    }

    [Fact]
    public void The_colour_tween_takes_the_outline_of_the_nearest_label()
    {
        var button = SceneWorld.AddRoot("button");
        var label = button.AddChild("text").Add<Label>();
        label.EffectColor = Color.Black;
        TweenLabelEffectColor.Begin(button, 1, Color.White);
        Seconds(0.5);
        Assert.Equal(0.5f, label.EffectColor.R, 0.02f);
        TweenLabelEffectColor.Begin(button, 0, new(1, 0, 0));
        Assert.Equal(new(1, 0, 0), label.EffectColor);
    }

    [Fact]
    public void The_colour_tween_puts_out_a_light_that_turns_black()
    {
        var sun = SceneWorld.AddRoot("sun").Add<Sun>();
        TweenLabelEffectColor.Begin(sun.Node, 1, Color.Black);
        Seconds(0.5);
        Assert.Equal((0.5f, true), (MathF.Round(sun.Color.R, 1), sun.Enabled));
        Seconds(0.6);
        Assert.False(sun.Enabled);
        TweenLabelEffectColor.Begin(sun.Node, 0, new(0.02f, 0, 0));
        Assert.True(sun.Enabled);
    }

    [Fact]
    public void A_gauge_on_a_piece_grows_along_one_axis()
    {
        Define("gauge", """
            <group>
              <TileSlideRenderer mMode="Height" mMaxValue="100" foreground="bar"/>
              <group name="bar"><SpriteRenderer Tiled="true" Size="20,50"/></group>
            </group>
            """);
        OpenAssets();
        var gauge = SceneWorld.Builder.Build("gauge")!.Get<TileSlideRenderer>()!;
        gauge.SetValue(0.5f);
        Assert.Equal(new(20, 50), gauge.foreground!.Size);
        gauge.SetValue(2);
        Assert.Equal((new Vector2(20, 100), Vector3.One), (gauge.foreground.Size, gauge.foreground.Node.LocalScale));
    }

    [Fact]
    public void A_group_of_tweens_plays_by_its_number()
    {
        Define("group", """
            <group>
              <TweenSimulator mTweenSquence="in,out"/>
              <group name="in"><TweenSimulatorData mTweener="box"/></group>
              <group name="out"><TweenSimulatorData mTweener="box" mReversePlay="true"/></group>
              <group name="box"><PositionTween Enabled="false" to="100,0,0"/></group>
            </group>
            """);
        OpenAssets();
        var group = SceneWorld.Builder.Build("group")!;
        Assert.Empty(Problems);
        var (player, box) = (group.Get<TweenSimulator>()!, group.Find("box")!);

        player.TweenPlay(1);
        Assert.Equal(100, box.LocalPosition.X);
        Seconds(1);
        Assert.Equal(0, box.LocalPosition.X);

        player.TweenPlay(0);
        player.TweenPlay(2);
        Seconds(0.5);
        Assert.Equal(50, box.LocalPosition.X, 1f);
    }
}
