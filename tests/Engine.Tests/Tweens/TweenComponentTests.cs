using System.Numerics;
using Brambello.Engine.Tweens;

namespace Brambello.Engine.Tests.Tweens;

public sealed class TweenComponentTests : WorldTest
{
    private PositionTween Add(Action<PositionTween>? set = null) => SceneWorld.Build("widget", null, node =>
    {
        var tween = new PositionTween { to = new(100, 0, 0), duration = 0.5f };
        set?.Invoke(tween);
        node.Add(tween);
    }).Get<PositionTween>()!;

    [Fact]
    public void It_plays_when_shown_waits_its_delay_and_tells_its_end_once()
    {
        var tween = Add(t => t.delay = 0.25f);
        tween.Finished.Add(_ => Steps.Add("always"));
        tween.FinishedOnce = () => Steps.Add("replaced");
        tween.FinishedOnce = () => Steps.Add("once");
        Seconds(0.25);
        Assert.Equal(0, tween.value.X);
        Seconds(0.25);
        Assert.Equal(50, tween.value.X, 2);
        Seconds(1);
        Assert.Equal((100, false), (tween.value.X, tween.Enabled));

        tween.PlayBackwards();
        Seconds(0.25);
        Assert.Equal(50, tween.value.X, 2);
        tween.PlayForwards();
        Seconds(0.1);
        Assert.Equal(70, tween.value.X, 2);
        Seconds(1);
        Assert.Equal(["once", "always", "always"], Steps);
    }

    [Theory]
    [InlineData(Repeat.Loop, 20)]
    [InlineData(Repeat.PingPong, 80)]
    public void It_can_repeat(Repeat repeat, float expected)
    {
        var tween = Add(t => t.repeat = repeat);
        Seconds(0.6);
        Assert.Equal(expected, tween.value.X, 2);
    }

    [Fact]
    public void Begin_starts_from_the_present_value_and_without_a_duration_is_there_at_once()
    {
        var node = SceneWorld.AddRoot("widget");
        node.LocalPosition = new(40, 0, 0);
        var tween = PositionTween.Begin(node, 0.5f, new(60, 0, 0));
        Assert.Equal(40, node.LocalPosition.X);
        Seconds(0.25);
        Assert.Equal(50, node.LocalPosition.X, 2);
        Assert.Same(tween, PositionTween.Begin(node, 0, new(7, 8, 9)));
        Assert.Equal((new Vector3(7, 8, 9), false), (node.LocalPosition, tween.Enabled));
    }
}
